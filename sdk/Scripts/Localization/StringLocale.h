#pragma once

#include <string>

class FieldVisitor;

// A key of the language tables that reads as its text in the chosen language.
class StringLocale {
public:
    std::string tag;

    StringLocale() = default;
    StringLocale(std::string tag) : tag(std::move(tag)) {}

    bool IsAssigned() const { return !tag.empty(); }
    // Empty without a key.
    std::string ToString() const;
    operator std::string() const { return ToString(); }
    void Fields(FieldVisitor& fields);
    // A key that no language has.
    std::string FindFault() const;
};
