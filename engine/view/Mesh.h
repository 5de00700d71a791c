#pragma once

#include <string>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Vector2.h"
#include "engine/base/Vector3.h"

class FieldVisitor;

// A surface made of triangles, shared by all who show it. Texture coordinates run from the bottom left.
struct Mesh {
    std::vector<Vector3> vertices;
    // Each empty, or one for each vertex.
    std::vector<Vector2> uv;
    std::vector<Color> colors;
    // Three indices a triangle; each part may have a material and texture of its own.
    std::vector<std::vector<int>> parts;

    void Fields(FieldVisitor& fields);
    std::string FindFault() const;
};
