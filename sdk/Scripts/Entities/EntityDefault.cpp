#include "sdk/Scripts/Entities/EntityDefault.h"

#include <algorithm>
#include <string_view>

JsonObject EntityDefault::Serialize() {
    JsonObject read = JSONData;
    JsonObject record = EntityBase::Serialize();
    constexpr std::string_view known[] = {"eId", "sId", "x", "z", "st", "cm"};
    for (auto [key, value] : read) {
        if (std::ranges::find(known, key) == std::end(known)) record.Set(key, value);
    }
    JSONData = record;
    return record;
}
