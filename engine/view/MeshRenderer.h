#pragma once

#include <memory>

#include "engine/base/Color.h"
#include "engine/view/Mesh.h"
#include "engine/view/Renderer.h"

class Sprite;

// Shows a mesh. Its triangles are drawn in their own order, or from far to near when that matters.
class MeshRenderer : public Renderer {
public:
    std::shared_ptr<Mesh> mesh;
    // One for each part of the mesh; the last one serves all that follow.
    std::vector<const Sprite*> textures;
    // By which each part's texture is shifted, in texture coordinates; parts without one stay as they are.
    std::vector<Vector2> textureOffsets;
    Color color = Color::White();
    bool sortTriangles = false;

    void Fields(FieldVisitor& fields) override;
    Bounds WorldBounds() const override;
    void Draw(Painter& painter, const CameraMath& camera) override;
};
