#pragma once

#include <vector>

#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "sdk/Scripts/Entities/Behaviours/Clearable/ClearableObjectItem.h"
#include "sdk/Scripts/Entities/IEntityView.h"

// On the view of an obstacle: it counts the pieces that the player has cleared, and judges each attempt.
class ClearableObject : public Component, public IEntityView {
public:
    std::vector<Ref<ClearableObjectItem>> Items;
    // The share of pieces that makes an attempt succeed, and the one that ends it at once.
    float ClearThreshold = 0.9f;
    float ClearStopThreshold = 1;
    // The attempt with this number succeeds in any case.
    int FoolproofLevel = 3;
    // Whether the attempt has succeeded.
    Event<bool> OnClearEnd;
    Ref<EntityBase> Owner;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void Init(EntityBase* entity, const EntityData* row) override;

    float Progress() const { return Items.empty() ? 0 : float(clearedItems) / float(Items.size()); }
    virtual void ClearingBegin();
    // False also when no attempt is under way.
    virtual bool ClearingEnd();

private:
    void OnStateChanged(ClearableObjectItem* item, ClearState before, ClearState now);
    void Reset(ClearState state);

    int clearTries = 0;
    int clearedItems = 0;
    bool isClearing = false;
};
