#pragma once

#include <cstdint>
#include <string>
#include <string_view>

class FieldVisitor;

// The name of an animation state or parameter with the number by which animators know it.
class StringHashed {
public:
    StringHashed() = default;
    StringHashed(std::string_view text) { SetValue(text); }
    StringHashed(const std::string& text) : StringHashed(std::string_view(text)) {}
    StringHashed(const char* text) : StringHashed(std::string_view(text)) {}

    const std::string& Value() const { return value; }
    void SetValue(std::string_view text);
    std::int32_t Hash() const;

    operator const std::string&() const { return value; }
    operator std::int32_t() const { return Hash(); }

    void Fields(FieldVisitor& fields);

private:
    std::string value;
    // Content names the text only: 0 then, until it is first asked for.
    mutable std::int32_t hash = 0;
};
