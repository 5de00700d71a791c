#include "engine/interface/Label.h"

#include <algorithm>
#include <tuple>

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Painter.h"

std::string Label::defaultFont = "content/fonts/Rounded-Regular.ttf";

struct Label::Made {
    using Key = std::tuple<std::string, std::string, float, FontStyle, TextAlignment, bool, float, float,
                           float, Rect, std::string>;
    Key key;
    TextLayout layout;
};

void Label::Fields(FieldVisitor& fields) {
    Graphic::Fields(fields);
    fields("text", text)("font", font)("fontSize", fontSize)("style", style)("alignment", alignment);
    fields("verticalAlignment", verticalAlignment)("wrap", wrap)("smallestSize", smallestSize);
    fields("outline", outline)("outlineColor", outlineColor)("shadowColor", shadowColor);
}

TextStyle Label::StyleAt(float scale) const {
    return {.font = Font::Load(font.empty() ? defaultFont : font),
            .size = fontSize * scale,
            .style = style,
            .alignment = alignment,
            .color = color,
            .outline = outline * scale,
            .outlineColor = outlineColor,
            .shadowColor = shadowColor,
            .shadowOffset = {0, 2 * scale}};
}

Vector2 Label::PreferredSize(float width) const {
    return TextLayout(text, StyleAt(1), wrap ? width : 0).Size() + Vector2(1, 0);
}

void Label::Draw(Painter& painter, float alpha, float scale) {
    if (text.empty()) return;
    Rect area = Rectangle().GetRect();
    Made::Key key{text,
                  font,
                  fontSize,
                  style,
                  alignment,
                  wrap,
                  smallestSize,
                  outline,
                  scale,
                  area,
                  color.Text() + outlineColor.Text() + shadowColor.Text()};
    if (!made || made->key != key) {
        TextStyle textStyle = StyleAt(scale);
        Vector2 box = area.Size() * scale;
        if (smallestSize > 0) {
            textStyle.size = float(
                TextLayout::BestFit(text, textStyle, box, int(smallestSize * scale), int(fontSize * scale)));
        }
        made = std::make_shared<Made>(
            Made{key, TextLayout(text, textStyle, wrap || alignment != TextAlignment::Left ? box.x : 0)});
    }
    Vector2 size = made->layout.Size() / scale;
    float room = area.height - size.y;
    float top = verticalAlignment == LayoutAlignment::Start ? 0
                : verticalAlignment == LayoutAlignment::End ? room
                                                            : room / 2;
    Vector2 corner = ToPainter(area.x, area.y + area.height - top);
    Vector2 right = (ToPainter(area.x + 1, area.y + area.height - top) - corner) / scale;
    Vector2 down = (ToPainter(area.x, area.y + area.height - top - 1) - corner) / scale;
    bool isPlain = std::abs(right.x - 1) < 1e-3f && std::abs(right.y) < 1e-3f && std::abs(down.y - 1) < 1e-3f;
    if (isPlain) {
        made->layout.Draw(painter, {std::round(corner.x), std::round(corner.y)}, alpha);
    } else {
        made->layout.Draw(painter, corner, right, down, alpha);
    }
}
