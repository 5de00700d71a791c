#include "sdk/Scripts/Entities/EntityDefault.h"

#include <array>
#include <string_view>

#include "sdk/Scripts/Tools/CollectionExtensions.h"

JsonObject EntityDefault::Serialize() {
    JsonObject read = JSONData;
    JsonObject record = EntityBase::Serialize();
    constexpr std::array<std::string_view, 6> known = {"eId", "sId", "x", "z", "st", "cm"};
    for (auto [key, value] : read) {
        if (!Extensions::Contains(known, key)) record.Set(key, value);
    }
    JSONData = record;
    return record;
}
