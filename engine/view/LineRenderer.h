#pragma once

#include <vector>

#include "engine/base/Color.h"
#include "engine/view/Renderer.h"

class Sprite;

// A line through points, of a width in units of the world.
class LineRenderer : public Renderer {
public:
    std::vector<Vector3> points;
    bool inWorldSpace = false;
    float width = 0.1f;
    Color color = Color::White();
    // Lies along the whole line, its left side at the first point.
    const Sprite* sprite = nullptr;
    // By how much the picture is shortened. Beyond its right side nothing is drawn, so above 1 only the
    // first part of the line shows, and below 1 only the first part of the picture.
    float pictureScale = 1;

    void Fields(FieldVisitor& fields) override;
    void Draw(Painter& painter, const CameraMath& camera) override;

private:
    void DrawPicture(Painter& painter, const CameraMath& camera) const;
    Vector3 OnScreen(std::size_t index, const CameraMath& camera) const;
};
