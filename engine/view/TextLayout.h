#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Vector2.h"
#include "engine/view/Font.h"

class Painter;

enum class TextAlignment { Left, Center, Right };
template <>
inline constexpr auto enumMembers<TextAlignment> =
    Members<TextAlignment>({{"Left", 0}, {"Center", 1}, {"Right", 2}});

// Lengths in pixels.
struct TextStyle {
    std::shared_ptr<Font> font;
    float size = 24;
    FontStyle style = FontStyle::Normal;
    TextAlignment alignment = TextAlignment::Left;
    Color color = Color::White();
    // None when 0.
    float outline = 0;
    Color outlineColor = Color::Black();
};

// A text broken into lines, ready to be measured and drawn. "<color=#rrggbb>" up to "</color>" colours a
// part.
class TextLayout {
public:
    // Breaks lines that are longer than `width`, between words where it can; a width of 0 breaks none.
    TextLayout(std::string_view text, const TextStyle& style, float width = 0);

    // Without the outline.
    Vector2 Size() const { return size; }
    int LineCount() const { return int(lineWidths.size()); }
    // A line ends in the middle of a word that is longer than the width.
    bool IsWordBroken() const { return isWordBroken; }
    // Lines are aligned within the width given, or within the longest line.
    void Draw(Painter& painter, Vector2 topLeft, float opacity = 1) const;
    // Turned or scaled: `right` and `down` are where one pixel of the text's own x and y leads on the screen.
    void Draw(Painter& painter, Vector2 topLeft, Vector2 right, Vector2 down, float opacity = 1) const;

    // The largest whole size, within the limits, in which the text fits the box with its words whole; else
    // the smallest.
    static int BestFit(std::string_view text, TextStyle style, Vector2 box, int smallest, int largest);

private:
    struct Character {
        char32_t code;
        int line;
        // Of the pen, from the line's start.
        float x;
        Color color;
    };

    void DrawPass(Painter& painter, Vector2 topLeft, Vector2 right, Vector2 down, float outline,
                  const Color* color, float opacity) const;

    TextStyle style;
    std::vector<Character> characters;
    std::vector<float> lineWidths;
    float alignWidth = 0;
    Vector2 size;
    bool isWordBroken = false;
};
