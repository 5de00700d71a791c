#pragma once

#include "engine/base/Rect.h"

class Sprite;

namespace SpriteTools {

// Where the sprite lies on its texture, as shares from the lower left, and smaller by so many pixels on each
// side. Without a sprite it has no size.
Rect UVs(const Sprite* sprite, Vector2 pixelOffset = {});

}  // namespace SpriteTools
