#pragma once

#include <string>

#include "engine/base/Color.h"
#include "engine/view/Renderer.h"
#include "engine/view/TextLayout.h"

// A text in the plane of its object's x and y, centred on it.
class WorldText : public Renderer {
public:
    std::string text;
    // None is the one of labels.
    std::string font;
    // Of a line, in units of the world.
    float size = 0.3f;
    FontStyle style = FontStyle::Bold;
    TextAlignment alignment = TextAlignment::Center;
    Color color = Color::White();
    float outline = 0;
    Color outlineColor = Color::Black();

    void Fields(FieldVisitor& fields) override;
    void Draw(Painter& painter, const CameraMath& camera) override;
};
