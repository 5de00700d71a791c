#include "sdk/Scripts/Entities/Behaviours/Clearable/ClearableObject.h"

#include "engine/base/Fields.h"
#include "engine/world/BoxCollider.h"
#include "sdk/Scripts/Entities/EntityBase.h"

namespace {

void SetTouchable(const ClearableObjectItem& item, bool value) {
    if (item.Collider) item.Collider->SetEnabled(value);
}

}  // namespace

void ClearableObject::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("Items", Items)("ClearThreshold", ClearThreshold)("ClearStopThreshold", ClearStopThreshold);
    fields("FoolproofLevel", FoolproofLevel);
}

void ClearableObject::OnWake() {
    for (const Ref<ClearableObjectItem>& item : Items) item->Owner = this;
}

void ClearableObject::Init(EntityBase* entity, const EntityData*) {
    Owner = entity;
}

void ClearableObject::ClearingBegin() {
    isClearing = true;
    for (const Ref<ClearableObjectItem>& item : Items) {
        item->OnStateChanged.Add(this, &ClearableObject::OnStateChanged);
        SetTouchable(*item, true);
        item->Life = 1;
    }
}

void ClearableObject::OnStateChanged(ClearableObjectItem* item, ClearState before, ClearState now) {
    bool isStanding = now < ClearState::ClearingEnd;
    if (isStanding == (before < ClearState::ClearingEnd)) return;
    clearedItems += isStanding ? -1 : 1;
    SetTouchable(*item, isStanding);
    if (Progress() >= ClearStopThreshold) ClearingEnd();
}

bool ClearableObject::ClearingEnd() {
    if (!isClearing) return false;
    ++clearTries;
    bool isSuccess = clearTries >= FoolproofLevel || Progress() >= ClearThreshold;
    Reset(isSuccess ? ClearState::Cleared : ClearState::Uncleared);
    OnClearEnd(isSuccess);
    return isSuccess;
}

void ClearableObject::Reset(ClearState state) {
    isClearing = false;
    clearedItems = 0;
    for (const Ref<ClearableObjectItem>& item : Items) {
        item->OnStateChanged.Remove(this, &ClearableObject::OnStateChanged);
        SetTouchable(*item, false);
        item->SetState(state);
        item->Life = state == ClearState::Cleared ? 0.0f : 1.0f;
    }
}
