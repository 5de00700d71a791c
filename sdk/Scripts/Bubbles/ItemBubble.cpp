#include "sdk/Scripts/Bubbles/ItemBubble.h"

#include "engine/base/Fields.h"
#include "engine/interface/Image.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Sprite.h"
#include "game/Scripts/GUI/UIEventManager.h"
#include "sdk/Scripts/Bubbles/BubbleGroup.h"
#include "sdk/Scripts/Game/GameCamera.h"

void ItemBubble::Fields(FieldVisitor& fields) {
    TextBubble::Fields(fields);
    fields("icon", icon)("panesTransform", panesTransform);
}

void ItemBubble::OnEnabled() {
    if (auto camera = GameCamera::instance()) camera->onDragEnd.Add(this, &ItemBubble::OnDragEnd);
}

void ItemBubble::OnDisabled() {
    if (auto camera = GameCamera::instance()) camera->onDragEnd.RemoveAll(this);
}

void ItemBubble::StopListening() {
    UIEventManager::onReciepeDragEnd.RemoveAll(this);
    if (auto camera = GameCamera::instance()) camera->onDragEnd.RemoveAll(this);
}

void ItemBubble::Show(const Sprite* sprite, const Vector3& place) {
    icon->sprite = sprite;
    panesTransform->SetLocalPosition(place);
}

void ItemBubble::Set(float bonus, const Sprite* sprite) {
    UIEventManager::onReciepeDragEnd.RemoveAll(this);
    Show(sprite, {-1.5f, 0, 0});
    Set(bonus);
}

void ItemBubble::SetReciept(int count, const Sprite* sprite) {
    StopListening();
    Show(sprite, {0, 0.5f, 0});
    Set(std::to_string(count));
    UIEventManager::onReciepeDragEnd.Add(this, &ItemBubble::OnReciepeDragEnd);
}

void ItemBubble::OnDragEnd() {
    StopListening();
    if (Owner) Owner->Hide();
}

void ItemBubble::OnReciepeDragEnd(int, bool) {
    OnDragEnd();
}
