#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <unordered_map>

#include "engine/base/Enumeration.h"
#include "engine/base/Vector2.h"

class Texture;

enum class FontStyle { Normal, Bold, Italic, BoldAndItalic };
template <>
inline constexpr auto enumMembers<FontStyle> =
    Members<FontStyle>({{"Normal", 0}, {"Bold", 1}, {"Italic", 2}, {"BoldAndItalic", 3}});

// A font file, its widths, and the pictures of its characters that were drawn so far. A font
// "Name-Regular.ttf" takes its bold letters from "Name-Bold.ttf" beside it; otherwise they are thickened, as
// italics are slanted.
class Font {
public:
    // Each file is read once. One that can't be read is logged once and draws nothing.
    static std::shared_ptr<Font> Load(const std::string& path);
    ~Font();

    // The path.
    const std::string& Name() const { return name; }

    // Lengths are in parts of the font size, so a text twice the size is exactly twice as wide.
    float Ascent() const { return ascent; }
    float LineHeight() const { return lineHeight; }
    // From one character's start to the next one's, when `next` follows.
    float Advance(char32_t character, char32_t next, FontStyle style);

    struct Glyph {
        std::shared_ptr<Texture> texture;
        // The top left corner seen from the pen on the base line, in pixels; y runs down.
        Vector2 offset;
    };
    // `size` and `outline` in pixels, `shift` a part of a pixel to the right. Blanks have no texture.
    const Glyph& Draw(char32_t character, float size, FontStyle style, float outline = 0, float shift = 0);

private:
    struct Face;

    explicit Font(const std::string& path);
    Face& FaceFor(FontStyle style) const;

    std::string name;
    std::unique_ptr<Face> regular;
    std::unique_ptr<Face> bold;
    float ascent = 0.8f;
    float lineHeight = 1.2f;
    std::unordered_map<std::uint64_t, Glyph> glyphs;
};
