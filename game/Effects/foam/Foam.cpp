#include "game/Effects/foam/Foam.h"

#include <algorithm>

#include "engine/scene/SceneObject.h"
#include "engine/view/SpriteRenderer.h"

void Foam::Start() {
    sprite = GetComponent<SpriteRenderer>();
    start_pos_y = GetObject()->LocalPosition().y;
    start_scale_y = GetObject()->LocalScale().y;
    start_scale_x = GetObject()->LocalScale().x;
}

void Foam::SetAlpha(float value) {
    sprite->color = Color::White().WithAlpha(std::clamp(value, 0.0f, 0.6f));
}
