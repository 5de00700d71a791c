#pragma once

#include <vector>

#include "engine/base/Color.h"
#include "engine/view/Renderer.h"

// A line through points, of a width in units of the world.
class LineRenderer : public Renderer {
public:
    std::vector<Vector3> points;
    bool inWorldSpace = false;
    float width = 0.1f;
    Color color = Color::White();

    void Fields(FieldVisitor& fields) override;
    void Draw(Painter& painter, const CameraMath& camera) override;
};
