#pragma once

#include <vector>

#include "engine/base/Ray.h"

class BoxCollider;

// Finds the boxes that a line through the world meets. Layers are a mask: bit i stands for layer i.
namespace Colliders {

// The nearest one; none when nothing is hit within the distance.
BoxCollider* Raycast(const Ray& ray, float distance, int layers = -1);
// All, the nearest first.
std::vector<BoxCollider*> RaycastAll(const Ray& ray, float distance, int layers = -1);

// For colliders that come and go.
void Add(BoxCollider* collider);
void Remove(BoxCollider* collider);

}  // namespace Colliders
