#include "game/Scripts/GUI/Windows/Production/UIClearableObject.h"

#include "engine/base/Time.h"
#include "engine/interface/Pointer.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Camera.h"
#include "engine/view/View.h"
#include "game/Scripts/GUI/SoaringText.h"
#include "sdk/Scripts/Entities/Behaviours/Clearable/ClearableObject.h"
#include "sdk/Scripts/Entities/Behaviours/Clearable/EntityClearable.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"

namespace {

// Around the finger. From far away the pieces are smaller than the tool.
constexpr float toolReach = 20;

}  // namespace

EntityClearable* UIClearableObject::Obstacle() const {
    return dynamic_cast<EntityClearable*>(Target());
}

void UIClearableObject::SetTargets(EntityBase* entity) {
    auto* obstacle = dynamic_cast<EntityClearable*>(entity);
    if (!obstacle) return;
    targets = {entity};
    obstacle->OnClearEnd.Add(this, &UIClearableObject::OnClearEnd);
}

void UIClearableObject::SetUIInfo(FeedUIResult& result) {
    if (TargetJob()) result.HarvestSprite = TargetJob()->Settings()->CollectorImage();
    ShowPanel();
}

void UIClearableObject::ReciepeDragStart(int id) {
    UIFeedBase::ReciepeDragStart(id);
    if (Obstacle()) Obstacle()->ClearingBegin();
}

bool UIClearableObject::DragHandle(SceneObject* object, int) {
    if (!Target() || EntityOf(object) != Target()) return false;
    const Camera& camera = *GameCamera::instance()->camera();
    for (auto* piece : Target()->ViewGameObject()->GetComponentsInChildren<ClearableObjectItem>()) {
        Vector2 place(camera.WorldToScreen(piece->GetObject()->Position()));
        bool isMet = piece->GetObject() == object ||
                     Vector2::Distance(place, Pointer::Position()) <= View::Scaled(toolReach);
        if (!isMet || !piece->IsStanding()) continue;
        piece->Life -= piece->DamagePerSecond * Time::Delta();
        piece->SetState(piece->Life > 0 ? ClearState::Clearing : ClearState::ClearingEnd);
    }
    return true;
}

void UIClearableObject::ReciepeDragEnd(int id, bool isCanceled) {
    UIFeedBase::ReciepeDragEnd(id, isCanceled);
    if (Obstacle()) Obstacle()->ClearingEnd();
}

void UIClearableObject::OnClearEnd(bool isSuccess) {
    if (!isSuccess) return SoaringText::instance()->Init(Extensions::Localize("rub_on"));
    targets.clear();
    Close(true);
}

void UIClearableObject::OnClose() {
    UIFeedBase::OnClose();
    if (!Obstacle()) return;
    Obstacle()->OnClearEnd.RemoveAll(this);
    // When the drag was broken off.
    Obstacle()->ClearingEnd();
}
