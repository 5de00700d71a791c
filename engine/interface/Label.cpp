#include "engine/interface/Label.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Fields.h"

// A layout and all that it was made of.
struct Label::Made {
    std::string text;
    std::string font;
    float fontSize;
    bool wrap;
    float smallestSize;
    Vector2 box;
    float scale;
    TextStyle style;
    TextLayout layout;

    bool Suits(const Label& label, Vector2 wantedBox, float wantedScale) const {
        return text == label.text && fontSize == label.fontSize && style.style == label.style &&
               wrap == label.wrap && scale == wantedScale && box == wantedBox && font == label.font &&
               style.alignment == label.alignment && smallestSize == label.smallestSize &&
               style.color == label.color && style.outline == label.outline * scale &&
               style.outlineColor == label.outlineColor;
    }
};

void Label::Fields(FieldVisitor& fields) {
    Graphic::Fields(fields);
    fields("text", text)("font", font)("fontSize", fontSize)("style", style)("alignment", alignment);
    fields("wrap", wrap)("smallestSize", smallestSize)("outline", outline)("outlineColor", outlineColor);
}

TextStyle Label::StyleAt(float scale) const {
    return {.font = Font::Load(FontName()),
            .size = fontSize * scale,
            .style = style,
            .alignment = alignment,
            .color = color,
            .outline = outline * scale,
            .outlineColor = outlineColor};
}

Vector2 Label::PreferredSize(float width) const {
    Vector2 box(wrap ? width : 0, 0);
    if (!measured || !measured->Suits(*this, box, 1)) {
        TextStyle wanted = StyleAt(1);
        measured = std::make_shared<Made>(
            Made{text, font, fontSize, wrap, smallestSize, box, 1, wanted, TextLayout(text, wanted, box.x)});
    }
    // Letters that end at a fraction of a unit must not be broken into another line.
    Vector2 size = measured->layout.Size();
    return {std::ceil(size.x), std::ceil(size.y)};
}

float Label::FittingSize(const TextStyle& wanted, Vector2 box, float scale) const {
    int smallest = int(smallestSize * scale), largest = int(wanted.size);
    if (wrap) return float(TextLayout::BestFit(text, wanted, box, smallest, largest));
    Vector2 needed = TextLayout(text, wanted).Size();
    float fit = std::min(needed.x > 0 ? box.x / needed.x : 1, needed.y > 0 ? box.y / needed.y : 1);
    return fit >= 1 ? wanted.size : std::max(std::floor(wanted.size * fit), float(smallest));
}

void Label::Draw(const WidgetBrush& brush) {
    if (text.empty() || color.a <= 0) return;
    Vector2 box = brush.area.Size() * brush.scale;
    if (!drawn || !drawn->Suits(*this, box, brush.scale)) {
        TextStyle wanted = StyleAt(brush.scale);
        if (smallestSize > 0) wanted.size = FittingSize(wanted, box, brush.scale);
        drawn = std::make_shared<Made>(Made{text, font, fontSize, wrap, smallestSize, box, brush.scale,
                                            wanted, TextLayout(text, wanted, wrap ? box.x : 0)});
    }
    Vector2 size = drawn->layout.Size();
    // A text that is broken into lines is aligned within the whole width already.
    if (wrap) size.x = box.x;
    Vector2 room = box - size;
    Vector2 offset(alignment == TextAlignment::Left    ? 0
                   : alignment == TextAlignment::Right ? room.x
                                                       : room.x / 2,
                   room.y / 2);
    Rect place(brush.area.x + offset.x / brush.scale,
               brush.area.y + brush.area.height - (offset.y + size.y) / brush.scale, size.x / brush.scale,
               size.y / brush.scale);
    if (!brush.Sees(place)) return;
    Vector2 corner = brush.frame.ToScreen({place.x, place.y + place.height});
    Vector2 right = brush.frame.right / brush.scale, down = -brush.frame.up / brush.scale;
    bool isPlain = brush.frame.IsUpright() && std::abs(right.x - 1) < 1e-3f && std::abs(down.y - 1) < 1e-3f;
    if (isPlain) {
        drawn->layout.Draw(brush.painter, corner, brush.alpha);
    } else {
        drawn->layout.Draw(brush.painter, corner, right, down, brush.alpha);
    }
}
