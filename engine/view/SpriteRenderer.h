#pragma once

#include "engine/base/Color.h"
#include "engine/view/Renderer.h"

class Sprite;

// A flat picture in the plane of its object's x and y.
class SpriteRenderer : public Renderer {
public:
    const Sprite* sprite = nullptr;
    Color color = Color::White();
    bool flipX = false;
    bool flipY = false;

    void Fields(FieldVisitor& fields) override;
    bool IsSeenBy(const CameraMath& camera) const override;
    void Draw(Painter& painter, const CameraMath& camera) override;
    Bounds WorldBounds() const override;
    // Corners in the world: top left, top right, bottom right, bottom left of the picture.
    void Corners(Vector3 (&corners)[4]) const;
    // Whether the line meets what the picture shows, or passes it closely; not just its empty parts.
    bool IsMetBy(const Ray& ray) const;

private:
    bool Project(const CameraMath& camera, Vector2 (&points)[4]) const;
};
