#pragma once

#include <vector>

#include "engine/scene/Component.h"
#include "engine/view/Painter.h"

// Gives the image on the same object a shape of its own instead of the rectangle.
class MeshEffect : public Component {
public:
    // Triangles, seen from the widget's pivot. The image adds its colour.
    struct Mesh {
        std::vector<PaintVertex> vertices;
        std::vector<int> triangles;
    };

    void OnEnabled() override;
    void OnDisabled() override;
    // Nothing in the mesh leaves the image as it is.
    virtual void ModifyMesh(Mesh& mesh) const = 0;
};
