#include "engine/interface/ModelPicture.h"

#include <algorithm>
#include <tuple>

#include "engine/scene/SceneObject.h"
#include "engine/view/Painter.h"
#include "engine/view/Sprite.h"
#include "engine/view/SpriteRenderer.h"

std::vector<SpriteRenderer*> ModelPicture::Sprites() const {
    std::vector<SpriteRenderer*> sprites = GetObject()->GetComponentsInChildren<SpriteRenderer>();
    std::erase_if(sprites, [](const SpriteRenderer* one) { return !one->sprite || !one->IsEnabled(); });
    std::ranges::stable_sort(sprites, {}, [](const SpriteRenderer* one) {
        return std::tuple(one->sortingLayer, one->sortingOrder);
    });
    return sprites;
}

void ModelPicture::FitInto(Vector2 room) {
    Vector2 low(Maths::Infinity, Maths::Infinity), high(-Maths::Infinity, -Maths::Infinity);
    for (const SpriteRenderer* one : Sprites()) {
        Vector3 corners[4];
        one->Corners(corners);
        for (const Vector3& corner : corners) {
            Vector3 local = GetObject()->ToLocal(corner);
            low = Vector2::Min(low, {local.x, local.y});
            high = Vector2::Max(high, {local.x, local.y});
        }
    }
    if (high.x <= low.x || high.y <= low.y) return;
    float scale = std::min(room.x / (high.x - low.x), room.y / (high.y - low.y));
    GetObject()->SetLocalScale({scale, scale, 1});
    GetObject()->SetLocalPosition({-(low.x + high.x) / 2 * scale, -room.y / 2 - low.y * scale, 0});
}

void ModelPicture::Draw(const WidgetBrush& brush) {
    for (const SpriteRenderer* one : Sprites()) {
        Vector3 corners[4];
        one->Corners(corners);
        Vector2 points[4];
        for (int i = 0; i < 4; ++i) {
            Vector3 local = GetObject()->ToLocal(corners[i]);
            points[i] = brush.frame.ToScreen({local.x, local.y});
        }
        Color tint = one->color * color;
        brush.painter.Quad(one->sprite->GetTexture(), points, tint.WithAlpha(tint.a * brush.alpha),
                           one->sprite->Part());
    }
}
