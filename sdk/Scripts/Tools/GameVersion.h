#pragma once

#include <compare>
#include <cstddef>
#include <string>
#include <string_view>

class FieldVisitor;

// A version of the game, such as 1.12. The all-zero value stands for no version.
class GameVersion {
public:
    int Major = 0;
    int Minor = 0;

    GameVersion() = default;
    GameVersion(int major, int minor) : Major(major), Minor(minor) {}
    // "1.12" or "1,12"; a missing minor part is 0, further parts don't count. Throws when a part isn't a
    // whole number.
    explicit GameVersion(std::string_view text);

    // The version of the running build.
    static GameVersion Current();

    bool IsDefined() const { return Major + Minor > 0; }
    std::string ToString() const;
    std::size_t GetHashCode() const { return std::size_t(Major) * 31 + std::size_t(Minor); }

    auto operator<=>(const GameVersion&) const = default;
    bool operator==(const GameVersion&) const = default;
    // As a decimal number: 1.12 equals 1.12f.
    bool operator==(float number) const;

    void Fields(FieldVisitor& fields);

private:
    // Set by the first call of Current that finds a version.
    static GameVersion _current;
};
