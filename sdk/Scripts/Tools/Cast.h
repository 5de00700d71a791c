#pragma once

#include <limits>
#include <memory>
#include <string>
#include <type_traits>
#include <typeinfo>
#include <utility>
#include <vector>

#include "sdk/Scripts/Tools/LooseValue.h"

// The conversions behind Extensions::Cast; each answers whether it succeeded.
namespace LooseCast {

bool ToBoolean(const LooseValue& value, bool& result);
bool ToInteger(const LooseValue& value, std::int64_t lowest, std::uint64_t highest, std::int64_t& result);
bool ToNumber(const LooseValue& value, double& result);
bool ToFloat(const LooseValue& value, float& result);
bool ToText(const LooseValue& value, std::string& result);
bool ToEnumeration(const LooseValue& value, const EnumType& type, std::int64_t& result);
bool ToObject(const LooseValue& value, JsonObject& result);
bool ToArray(const LooseValue& value, JsonArray& result);
void WarnUnableToConvert(const LooseValue& value, const std::type_info& target);

template <class T>
inline constexpr bool isRecord = false;
template <class T>
inline constexpr bool isRecord<std::shared_ptr<T>> = true;
template <class T>
inline constexpr bool isReference = std::is_pointer_v<T>;
template <class T>
inline constexpr bool isReference<Ref<T>> = true;

// "None" where the type has one, otherwise its zero.
template <class T>
T Absent() {
    if constexpr (std::is_same_v<T, JsonObject> || std::is_same_v<T, JsonArray>) {
        return T(nullptr);
    } else {
        return T();
    }
}

// Leaves the result as it is when the value doesn't convert.
template <class T>
bool To(const LooseValue& value, T& result) {
    if constexpr (std::is_same_v<T, LooseValue>) {
        result = value;
        return true;
    } else if constexpr (std::is_same_v<T, bool>) {
        return ToBoolean(value, result);
    } else if constexpr (std::is_integral_v<T>) {
        std::int64_t number;
        if (!ToInteger(value, std::int64_t(std::numeric_limits<T>::min()), std::numeric_limits<T>::max(),
                       number)) {
            return false;
        }
        result = T(number);
        return true;
    } else if constexpr (std::is_enum_v<T>) {
        std::int64_t number;
        if (!ToEnumeration(value, EnumTypeOf<T>(), number)) return false;
        result = T(number);
        return true;
    } else if constexpr (std::is_same_v<T, double>) {
        return ToNumber(value, result);
    } else if constexpr (std::is_same_v<T, float>) {
        return ToFloat(value, result);
    } else if constexpr (std::is_same_v<T, std::string>) {
        return ToText(value, result);
    } else if constexpr (std::is_same_v<T, JsonObject>) {
        return ToObject(value, result);
    } else if constexpr (std::is_same_v<T, JsonArray>) {
        return ToArray(value, result);
    } else if constexpr (isReference<T>) {
        T object = dynamic_cast<std::remove_reference_t<decltype(*result)>*>(value.AsEngineObject());
        if (!object) return false;
        result = object;
        return true;
    } else {
        static_assert(isRecord<T>, "A loose value never holds this type");
        T record = value.AsRecord<typename T::element_type>();
        if (!record) return false;
        result = std::move(record);
        return true;
    }
}

// Whether the value is a T already. Whole numbers count as any width that holds them.
template <class T>
bool Is(const LooseValue& value) {
    using Kind = LooseValue::Kind;
    Kind kind = value.GetKind();
    if constexpr (std::is_same_v<T, LooseValue>) {
        return true;
    } else if constexpr (std::is_same_v<T, bool>) {
        return kind == Kind::Boolean;
    } else if constexpr (std::is_integral_v<T>) {
        T number;
        return (kind == Kind::Integer || kind == Kind::Unsigned) && To(value, number);
    } else if constexpr (std::is_enum_v<T>) {
        return value.AsEnumeration() == &EnumTypeOf<T>();
    } else if constexpr (std::is_same_v<T, double>) {
        return kind == Kind::Double;
    } else if constexpr (std::is_same_v<T, float>) {
        return kind == Kind::Float;
    } else if constexpr (std::is_same_v<T, std::string>) {
        return value.IsText();
    } else {
        T record = Absent<T>();
        return To(value, record);
    }
}

}  // namespace LooseCast

// A type chosen when the program runs, for the second form of Cast: castType<int>.
struct CastType {
    bool (*convert)(const LooseValue& value, LooseValue& result);
};

template <class T>
inline constexpr CastType castType{[](const LooseValue& value, LooseValue& result) {
    T converted = LooseCast::Absent<T>();
    bool isName = std::is_enum_v<T> && value.IsText();
    if (isName || !LooseCast::To(value, converted)) return false;
    result = converted;
    return true;
}};

namespace Extensions {

// The value as a T: itself, converted, or the fallback when it is null or doesn't convert.
template <class T>
T Cast(const LooseValue& value, T fallback = LooseCast::Absent<T>()) {
    LooseCast::To(value, fallback);
    return fallback;
}

// The same, but never takes a text for the name of an enumeration's member.
LooseValue Cast(const LooseValue& value, const CastType& type, const LooseValue& fallback = {});

// As Cast, but ends in a new record instead of a fallback, and warns when the value has no conversion at all.
// Only an enumeration's own values become that enumeration.
template <class T>
T CastNew(const LooseValue& value) {
    T result{};
    if constexpr (LooseCast::isRecord<T>) result = std::make_shared<typename T::element_type>();
    bool mayConvert = !std::is_enum_v<T> || LooseCast::Is<T>(value);
    bool converted = mayConvert && LooseCast::To(value, result);
    if (!converted && !value.IsNull() && !value.IsConvertible())
        LooseCast::WarnUnableToConvert(value, typeid(T));
    return result;
}

// Appends a value that must be a T already; throws std::bad_cast when it isn't.
template <class T>
void AddCast(std::vector<T>& list, const LooseValue& value) {
    constexpr bool canBeNone = !std::is_arithmetic_v<T> && !std::is_enum_v<T>;
    if (!(canBeNone && value.IsNull()) && !LooseCast::Is<T>(value)) throw std::bad_cast();
    list.push_back(Cast<T>(value));
}

}  // namespace Extensions
