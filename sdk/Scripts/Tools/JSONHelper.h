#pragma once

#include <string>
#include <string_view>
#include <type_traits>

#include "sdk/Scripts/Tools/Cast.h"
#include "sdk/Scripts/Tools/JsonArray.h"
#include "sdk/Scripts/Tools/JsonObject.h"

// Typed reads of saved records, which never trust the kind of a stored value.
namespace JSONHelper {

// The key's value as a T; the fallback when the object is absent, the key is missing or the value doesn't
// convert.
template <class T>
T Get(const JsonObject& object, std::string_view key, T fallback = LooseCast::Absent<T>()) {
    if (const LooseValue* value = object.Find(key)) LooseCast::To(*value, fallback);
    return fallback;
}

inline std::string Get(const JsonObject& object, std::string_view key, const char* fallback) {
    return Get<std::string>(object, key, fallback);
}

// Get(json, "n", &count): reads into the variable and leaves it as it is where the other form answers the
// fallback.
template <class Pointer>
requires(std::is_pointer_v<Pointer> &&
         !std::is_const_v<std::remove_pointer_t<Pointer>>) void Get(const JsonObject& object,
                                                                    std::string_view key, Pointer variable) {
    if (const LooseValue* value = object.Find(key)) LooseCast::To(*value, *variable);
}

// As Get, but ends in a new record, object or array instead of none.
template <class T>
T GetForced(const JsonObject& object, std::string_view key) {
    const LooseValue* value = object.Find(key);
    return Extensions::CastNew<T>(value ? *value : LooseValue());
}

}  // namespace JSONHelper
