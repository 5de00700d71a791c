#include "sdk/Scripts/Bubbles/BubbleGroup.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/world/BoxCollider.h"
#include "engine/world/Colliders.h"
#include "sdk/Scripts/Bubbles/Bubbles.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Map/LayersManager.h"
#include "sdk/Scripts/Tools/VectorExtensions.h"

void BubbleGroup::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("bubbles", bubbles);
}

// By now the camera has moved.
void BubbleGroup::UpdateLate() {
    if (auto camera = GameCamera::instance()) UpdateScale(camera->zoom());
}

void BubbleGroup::UpdateScale(float zoom) {
    float size = std::max(zoom, 0.0f) * 1.4f + 0.8f;
    SceneObject* parent = GetObject()->GetParent();
    Vector3 sign = parent ? Extensions::Sign(parent->Scale()) : Vector3(1, 1, 1);
    Vector3 scale = sign * size;
    if (GetObject()->LocalScale() != scale) GetObject()->SetLocalScale(scale);
}

void BubbleGroup::Hide(float time) {
    Bubbles::Hide(this, time);
}

void BubbleGroup::HideUnlessPressed() {
    BoxCollider* hit = Colliders::Raycast(GameCamera::instance()->PointerRay(), GameCamera::nearReach,
                                          LayersManager::clickable);
    bool isPressed = hit && std::ranges::any_of(bubbles, [hit](const Ref<Bubble>& bubble) {
                         return bubble && bubble->GetObject() == hit->GetObject();
                     });
    if (!isPressed) GetObject()->SetActive(false);
}
