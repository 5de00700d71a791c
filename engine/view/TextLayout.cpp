#include "engine/view/TextLayout.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Text.h"
#include "engine/view/Painter.h"
#include "engine/view/Texture.h"

namespace {

struct Coloured {
    char32_t code;
    Color color;
};

std::vector<Coloured> ReadColours(std::string_view text, const Color& usual) {
    constexpr std::string_view open = "<color=", close = "</color>";
    std::vector<Coloured> result;
    std::vector<Color> colors{usual};
    for (std::size_t position = 0; position < text.size();) {
        std::string_view rest = text.substr(position);
        if (rest.starts_with(open)) {
            std::size_t end = rest.find('>');
            auto color =
                end == rest.npos ? std::nullopt : Color::Parse(rest.substr(open.size(), end - open.size()));
            if (color) {
                colors.push_back(*color);
                position += end + 1;
                continue;
            }
        }
        if (rest.starts_with(close) && colors.size() > 1) {
            colors.pop_back();
            position += close.size();
            continue;
        }
        char32_t code = Text::NextCharacter(text, position);
        if (code != U'\r') result.push_back({code, colors.back()});
    }
    return result;
}

}  // namespace

TextLayout::TextLayout(std::string_view text, const TextStyle& style, float width) : style(style) {
    std::vector<Coloured> source = ReadColours(text, style.color);
    characters.reserve(source.size());
    float pen = 0;
    // Where the line may break: the character that would begin the next line, and the width up to the last
    // word.
    std::size_t lineStart = 0, breakAt = 0;
    float visible = 0, visibleAtBreak = 0;
    lineWidths.push_back(0);
    for (std::size_t i = 0; i < source.size(); i++) {
        char32_t code = source[i].code;
        if (code == U'\n') {
            lineWidths.back() = visible;
            lineWidths.push_back(0);
            pen = visible = 0;
            lineStart = breakAt = characters.size();
            continue;
        }
        char32_t next = i + 1 < source.size() ? source[i + 1].code : 0;
        float end = pen + style.font->Advance(code, next, style.style) * style.size;
        bool blank = code == U' ' || code == U'\t';
        // The tolerance keeps a box that was measured for this very text from breaking it.
        if (width > 0 && end > width + 0.01f && !blank && characters.size() > lineStart) {
            bool betweenWords = breakAt > lineStart;
            isWordBroken |= !betweenWords;
            std::size_t first = betweenWords ? breakAt : characters.size();
            lineWidths.back() = betweenWords ? visibleAtBreak : visible;
            float start = first < characters.size() ? characters[first].x : pen;
            for (std::size_t moved = first; moved < characters.size(); moved++) {
                characters[moved].x -= start;
                characters[moved].line++;
            }
            lineWidths.push_back(0);
            pen -= start;
            end -= start;
            lineStart = breakAt = first;
        }
        characters.push_back({code, int(lineWidths.size()) - 1, pen, source[i].color});
        pen = end;
        if (!blank) visible = end;
        if (blank || code == U'-') {
            breakAt = characters.size();
            visibleAtBreak = visible;
        }
    }
    lineWidths.back() = visible;
    float longest = *std::max_element(lineWidths.begin(), lineWidths.end());
    alignWidth = width > 0 ? width : longest;
    size = {longest, style.font->LineHeight() * style.size * float(lineWidths.size())};
}

void TextLayout::Draw(Painter& painter, Vector2 topLeft, float opacity) const {
    Draw(painter, {std::round(topLeft.x), std::round(topLeft.y)}, {1, 0}, {0, 1}, opacity);
}

void TextLayout::Draw(Painter& painter, Vector2 topLeft, Vector2 right, Vector2 down, float opacity) const {
    if (style.outline > 0)
        DrawPass(painter, topLeft, right, down, style.outline, &style.outlineColor, opacity);
    DrawPass(painter, topLeft, right, down, 0, nullptr, opacity);
}

void TextLayout::DrawPass(Painter& painter, Vector2 topLeft, Vector2 right, Vector2 down, float outline,
                          const Color* color, float opacity) const {
    float lineHeight = style.font->LineHeight() * style.size;
    float free = style.alignment == TextAlignment::Left    ? 0
                 : style.alignment == TextAlignment::Right ? 1
                                                           : 0.5f;
    for (const Character& character : characters) {
        float x = character.x + (alignWidth - lineWidths[std::size_t(character.line)]) * free;
        float y = std::round(style.font->Ascent() * style.size + lineHeight * float(character.line));
        // Large letters look the same wherever they begin; small ones need the exact part of a pixel.
        if (style.size > 32) x = std::round(x);
        x = std::round(x * 4) / 4;
        float whole = std::floor(x);
        const Font::Glyph& glyph =
            style.font->Draw(character.code, style.size, style.style, outline, x - whole);
        if (!glyph.texture) continue;
        Vector2 corner(whole + glyph.offset.x, y + glyph.offset.y);
        Vector2 start = topLeft + right * corner.x + down * corner.y;
        Vector2 size = glyph.texture->Size();
        Vector2 across = right * size.x, along = down * size.y;
        Color shade = color ? *color : character.color;
        // A part's own colour must not make its outline stronger than the part itself.
        if (color) shade.a *= character.color.a;
        shade.a *= opacity;
        painter.Quad(glyph.texture, {start, start + across, start + across + along, start + along}, shade);
    }
}

int TextLayout::BestFit(std::string_view text, TextStyle style, Vector2 box, int smallest, int largest) {
    while (smallest < largest) {
        int middle = (smallest + largest + 1) / 2;
        style.size = float(middle);
        TextLayout layout(text, style, box.x);
        Vector2 needed = layout.Size();
        bool fits = !layout.IsWordBroken() && needed.x <= box.x + 0.01f && needed.y <= box.y + 0.01f;
        if (fits)
            smallest = middle;
        else
            largest = middle - 1;
    }
    return smallest;
}
