#pragma once

#include <optional>

#include "engine/scene/Component.h"
#include "sdk/Scripts/Entities/IEntityView.h"
#include "sdk/Scripts/Items/EffectBatch.h"

class Animator;
class EntityDaily;

// The chest of the day as it is seen: it stands there with its reward above it, opens when that is taken, and
// goes.
class EntityDailyView : public Component, public IEntityView {
public:
    // Both may be missing.
    Ref<Animator> Character;
    Ref<Animator> Chest;

    void Fields(FieldVisitor& fields) override;
    void Init(EntityBase* entity, const EntityData* row) override;

private:
    void OnReady();
    void OnBeforeCollected();
    void OnCollected();
    void Hide();

    Ref<EntityDaily> owner;
    std::optional<EffectBatch> rewardEffects;
    // The emptied chest is on its way out.
    bool isHiding = false;
};
