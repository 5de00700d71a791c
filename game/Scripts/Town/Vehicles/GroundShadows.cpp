#include "game/Scripts/Town/Vehicles/GroundShadows.h"

#include "engine/base/Maths.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/SpriteRenderer.h"

namespace {

// For each unit of height.
constexpr float fade = 0.25f;

}  // namespace

void GroundShadows::Remember() {
    ground.clear();
    for (const Ref<SpriteRenderer>& picture : pictures) ground.push_back(picture->GetObject()->Position().y);
}

void GroundShadows::Follow(float height) {
    for (std::size_t i = 0; i < ground.size(); ++i) {
        SceneObject* shadow = pictures[i]->GetObject();
        Vector3 place = shadow->Position();
        shadow->SetPosition({place.x, ground[i], place.z});
        pictures[i]->color = Color::White().WithAlpha(1 - Maths::ClampToOne((height - ground[i]) * fade));
    }
}
