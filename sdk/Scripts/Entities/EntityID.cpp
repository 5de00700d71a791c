#include "sdk/Scripts/Entities/EntityID.h"

std::string EntityID::AsText(std::uint16_t value) {
    return "Packed ID: " + std::to_string(value) + ". ID: " + std::to_string(GetID(value)) +
           ". IsDefault: " + (GetDefault(value) ? "true" : "false");
}

std::string EntityID::AsBinary(std::uint16_t value) {
    std::string digits;
    for (; value > 0; value /= 2) digits.insert(digits.begin(), char('0' + value % 2));
    return digits.empty() ? "0" : digits;
}
