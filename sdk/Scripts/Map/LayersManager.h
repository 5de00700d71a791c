#pragma once

#include "engine/scene/SceneObject.h"

// The layers on which the camera looks for what was touched. Content gives objects these numbers.
namespace LayersManager {

inline constexpr int clickableLayer = 8;
inline constexpr int clickerLayer = 9;
inline constexpr int areaLayer = 10;
inline constexpr int clickable = 1 << clickableLayer;
inline constexpr int clicker = 1 << clickerLayer;
inline constexpr int area = 1 << areaLayer;

inline bool IsInLayerMask(const SceneObject* object, int mask) {
    return object && (mask & (1 << (object->layer % 32))) > 0;
}

}  // namespace LayersManager
