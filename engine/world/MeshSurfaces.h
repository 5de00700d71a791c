#pragma once

#include <array>
#include <optional>
#include <vector>

#include "engine/base/Ray.h"

// The meshes that stand in the scenes now, for tools that lay something on them.
class MeshSurfaces {
public:
    // Of these layers: bit i stands for layer i.
    explicit MeshSurfaces(int layers);

    // Where the ray first meets one of them, from whichever side.
    std::optional<Vector3> Hit(const Ray& ray, float distance) const;

private:
    std::vector<std::array<Vector3, 3>> triangles;
};
