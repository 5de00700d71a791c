#include "game/Scripts/GUI/Windows/Production/UIClearableObject.h"

#include "engine/base/Time.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/Entities/Behaviours/Clearable/ClearableObject.h"
#include "sdk/Scripts/Entities/Behaviours/Clearable/EntityClearable.h"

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
    HidePanelAndItems();
}

bool UIClearableObject::DragHandle(SceneObject* object, int) {
    auto piece = object->GetComponent<ClearableObjectItem>();
    if (!piece || !piece->IsStanding() || piece->Owner->Owner != Target()) return false;
    piece->Life -= piece->DamagePerSecond * Time::Delta();
    piece->SetState(piece->Life > 0 ? ClearState::Clearing : ClearState::ClearingEnd);
    return true;
}

void UIClearableObject::ReciepeDragEnd(int id, bool isCanceled) {
    UIFeedBase::ReciepeDragEnd(id, isCanceled);
    ShowPanel();
    if (Obstacle()) Obstacle()->ClearingEnd();
}

void UIClearableObject::OnClearEnd(bool isSuccess) {
    if (!isSuccess) return;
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
