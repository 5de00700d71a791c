#include "sdk/Scripts/Drawing/SpriteTools.h"

#include "engine/view/Sprite.h"
#include "engine/view/Texture.h"

Rect SpriteTools::UVs(const Sprite* sprite, Vector2 pixelOffset) {
    if (!sprite) return {};
    Rect part = sprite->Part();
    Vector2 size = sprite->GetTexture()->Size();
    Vector2 margin(pixelOffset.x / size.x, pixelOffset.y / size.y);
    return {part.x + margin.x, 1 - part.y - part.height + margin.y, part.width - 2 * margin.x,
            part.height - 2 * margin.y};
}
