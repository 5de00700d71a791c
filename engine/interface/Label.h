#pragma once

#include <memory>
#include <string>

#include "engine/interface/Graphic.h"
#include "engine/view/TextLayout.h"

// A text in its rectangle.
class Label : public Graphic {
public:
    // Of labels that name none.
    static constexpr const char* defaultFont = "content/fonts/Rounded-Regular.ttf";

    std::string text;
    std::string font;
    float fontSize = 24;
    FontStyle style = FontStyle::Normal;
    TextAlignment alignment = TextAlignment::Center;
    bool wrap = true;
    // Shrinks the text until it fits, but not below this size; 0 never does.
    float smallestSize = 0;
    float outline = 0;
    Color outlineColor = Color::Black();

    Label() { catchesPointer = false; }
    std::string FontName() const { return font.empty() ? defaultFont : font; }
    void Fields(FieldVisitor& fields) override;
    void Draw(const WidgetBrush& brush) override;
    Vector2 PreferredSize(float width) const override;

private:
    struct Made;
    TextStyle StyleAt(float scale) const;
    float FittingSize(const TextStyle& style, Vector2 box, float scale) const;

    // The text as it was broken into lines last, for the picture and for its size.
    std::shared_ptr<const Made> drawn;
    mutable std::shared_ptr<const Made> measured;
};
