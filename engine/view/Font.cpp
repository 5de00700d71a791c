#include "engine/view/Font.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_OUTLINE_H
#include FT_STROKER_H

#include <algorithm>
#include <cmath>
#include <map>

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/view/Texture.h"

namespace {

FT_Library Library() {
    static FT_Library library = [] {
        FT_Library made = nullptr;
        FT_Init_FreeType(&made);
        return made;
    }();
    return library;
}

bool IsBold(FontStyle style) {
    return style == FontStyle::Bold || style == FontStyle::BoldAndItalic;
}

bool IsItalic(FontStyle style) {
    return style == FontStyle::Italic || style == FontStyle::BoldAndItalic;
}

}  // namespace

struct Font::Face {
    FT_Face face = nullptr;
    std::unordered_map<char32_t, float> advances;

    explicit Face(const std::string& path) {
        if (FT_New_Face(Library(), path.c_str(), 0, &face) != 0) face = nullptr;
    }
    ~Face() {
        if (face) FT_Done_Face(face);
    }

    float Advance(char32_t character) {
        auto [found, isNew] = advances.try_emplace(character, 0.0f);
        if (isNew && FT_Load_Char(face, character, FT_LOAD_NO_SCALE) == 0)
            found->second = float(face->glyph->metrics.horiAdvance) / face->units_per_EM;
        return found->second;
    }

    float Kerning(char32_t left, char32_t right) const {
        FT_Vector kerning{};
        if (right && FT_HAS_KERNING(face))
            FT_Get_Kerning(face, FT_Get_Char_Index(face, left), FT_Get_Char_Index(face, right),
                           FT_KERNING_UNSCALED, &kerning);
        return float(kerning.x) / face->units_per_EM;
    }
};

Font::Font(const std::string& path) : name(path), regular(std::make_unique<Face>(path)) {
    FT_Face face = regular->face;
    if (!face || !FT_IS_SCALABLE(face)) {
        Log::Error("Can't read the font " + path);
        regular.reset();
        return;
    }
    ascent = float(face->ascender) / face->units_per_EM;
    lineHeight = float(face->height) / face->units_per_EM;
    std::string boldPath = Text::Replace(path, "-Regular.", "-Bold.");
    if (boldPath != path) bold = std::make_unique<Face>(boldPath);
    if (bold && !bold->face) bold.reset();
}

Font::~Font() = default;

std::shared_ptr<Font> Font::Load(const std::string& path) {
    static std::map<std::string, std::shared_ptr<Font>> loaded;
    std::shared_ptr<Font>& font = loaded[path];
    if (!font) font.reset(new Font(path));
    return font;
}

Font::Face& Font::FaceFor(FontStyle style) const {
    return IsBold(style) && bold ? *bold : *regular;
}

float Font::Advance(char32_t character, char32_t next, FontStyle style) {
    if (!regular) return 0.5f;
    Face& face = FaceFor(style);
    return face.Advance(character) + face.Kerning(character, next);
}

const Font::Glyph& Font::Draw(char32_t character, float size, FontStyle style, float outline, float shift) {
    // Quarters of a pixel are as fine as the eye can tell.
    auto quarters = [](float value) {
        return std::uint64_t(std::lround(std::clamp(value, 0.0f, 1000.0f) * 4));
    };
    std::uint64_t key = std::uint64_t(character) | quarters(size) << 21 | quarters(outline) << 33 |
                        quarters(shift) << 45 | std::uint64_t(style) << 57;
    auto [found, isNew] = glyphs.try_emplace(key);
    if (!isNew || !regular) return found->second;

    FT_Face face = FaceFor(style).face;
    FT_Set_Char_Size(face, 0, FT_F26Dot6(quarters(size) * 16), 72, 72);
    if (FT_Load_Char(face, character, FT_LOAD_TARGET_LIGHT | FT_LOAD_NO_BITMAP) != 0) return found->second;
    FT_Outline& shape = face->glyph->outline;
    if (IsBold(style) && !bold) FT_Outline_Embolden(&shape, FT_Pos(size * 64 / 24));
    if (IsItalic(style)) {
        FT_Matrix slant{0x10000, 0x3800, 0, 0x10000};
        FT_Outline_Transform(&shape, &slant);
    }
    FT_Outline_Translate(&shape, FT_Pos(quarters(shift) * 16), 0);

    FT_Glyph glyph = nullptr;
    if (FT_Get_Glyph(face->glyph, &glyph) != 0) return found->second;
    if (outline > 0) {
        FT_Stroker stroker;
        FT_Stroker_New(Library(), &stroker);
        FT_Stroker_Set(stroker, FT_Fixed(quarters(outline) * 16), FT_STROKER_LINECAP_ROUND,
                       FT_STROKER_LINEJOIN_ROUND, 0);
        FT_Glyph_StrokeBorder(&glyph, stroker, 0, 1);
        FT_Stroker_Done(stroker);
    }
    if (FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, nullptr, 1) == 0) {
        auto image = reinterpret_cast<FT_BitmapGlyph>(glyph);
        const FT_Bitmap& bitmap = image->bitmap;
        if (bitmap.width > 0 && bitmap.rows > 0) {
            // An empty border keeps edges soft when a text is drawn turned or scaled.
            Picture picture(int(bitmap.width) + 2, int(bitmap.rows) + 2);
            for (int y = 0; y < int(bitmap.rows); y++)
                for (int x = 0; x < int(bitmap.width); x++)
                    picture.At(x + 1, y + 1) = {255, 255, 255, bitmap.buffer[y * bitmap.pitch + x]};
            found->second = {Texture::Make(std::move(picture), name),
                             {float(image->left - 1), float(-image->top - 1)}};
        }
    }
    FT_Done_Glyph(glyph);
    return found->second;
}
