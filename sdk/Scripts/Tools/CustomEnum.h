#pragma once

#include <cstddef>
#include <functional>
#include <string>
#include <type_traits>
#include <utility>

#include "sdk/Scripts/Tools/Cast.h"

// Base of enumerations whose members are values of another type, usually texts. A subclass names its members
// as static constants, lists them in two static arrays, `Values` and `Names`, and inherits the constructors.
// An instance converts like the value it holds wherever loose values are converted.
template <class T = std::string>
class CustomEnum {
public:
    T Value{};

    CustomEnum() = default;
    explicit CustomEnum(T value) : Value(std::move(value)) {}

    explicit operator T() const { return Value; }
    operator LooseValue() const {
        if constexpr (std::is_convertible_v<T, LooseValue>) {
            return Value;
        } else {
            return {};
        }
    }

    // "null" for an empty instance.
    std::string ToString() const {
        std::string text = Extensions::Cast<std::string>(*this);
        return text.empty() ? "null" : text;
    }
    std::size_t GetHashCode() const { return std::hash<T>()(Value); }
    bool operator==(const CustomEnum&) const = default;
};
