#pragma once

#include <memory>
#include <string>

#include "engine/interface/Graphic.h"
#include "engine/interface/Layout.h"
#include "engine/view/TextLayout.h"

// A text in its rectangle.
class Label : public Graphic, public ILayoutElement {
public:
    // The font of labels that name none.
    static std::string defaultFont;

    std::string text;
    std::string font;
    float fontSize = 24;
    FontStyle style = FontStyle::Normal;
    TextAlignment alignment = TextAlignment::Center;
    LayoutAlignment verticalAlignment = LayoutAlignment::Center;
    bool wrap = true;
    // Shrinks the text until it fits, but not below this size; 0 never does.
    float smallestSize = 0;
    float outline = 0;
    Color outlineColor = Color::Black();
    Color shadowColor;

    Label() { raycastTarget = false; }
    void Fields(FieldVisitor& fields) override;
    void Draw(Painter& painter, float alpha, float scale) override;
    Vector2 PreferredSize(float width) const override;

private:
    TextStyle StyleAt(float scale) const;
    // The text as it was broken into lines last, and for what.
    struct Made;
    std::shared_ptr<Made> made;
};
