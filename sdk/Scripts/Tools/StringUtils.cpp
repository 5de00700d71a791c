#include "sdk/Scripts/Tools/StringUtils.h"

#include <fmt/format.h>

#include "engine/device/Digest.h"
#include "sdk/Scripts/Tools/Clocks.h"

std::string StringUtils::formatPrice(int amount) {
    if (amount < 1'000) return std::to_string(amount);
    if (amount < 1'000'000) return fmt::format("{} {:03}", amount / 1'000, amount % 1'000);
    return fmt::format("{} {:03} {:03}", amount / 1'000'000, amount / 1'000 % 1'000, amount % 1'000);
}

std::string StringUtils::Md5Sum(std::string_view text, std::string_view salt) {
    return Digest::Md5(std::string(text) + std::string(salt));
}

std::string StringUtils::time() {
    return std::to_string(std::int64_t(Clocks::Now()));
}

std::string StringUtils::EscapeURL(std::string_view text) {
    constexpr std::string_view special = "@&;:<>=?\"'/\\!#%+$,{}|^[]`";
    std::string escaped;
    for (char byte : text) {
        if (byte == ' ') {
            escaped += "%20";
        } else if (byte < 32 || byte > 126 || special.find(byte) != std::string_view::npos) {
            escaped += fmt::format("%{:02x}", std::uint8_t(byte));
        } else {
            escaped += byte;
        }
    }
    return escaped;
}
