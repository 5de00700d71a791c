#pragma once

#include "sdk/Scripts/Entities/Behaviours/RepairableEntity.h"

class ComponentAnimatorData;

// A building that is of use once it is repaired. It counts as repaired as soon as the work has ended, also
// while its tent waits to be opened.
class EntityRepairable : public RepairableEntity<EntityBase> {
public:
    Ref<ComponentAnimatorData> Anim;

    void Init() override;
    void Refresh() override;
    // Asked before the repair is offered.
    virtual bool CheckQuests() { return true; }

protected:
    void OnWorkDone() override;
    bool RefuseOutOfReach() override;
    bool CanOfferRepair() override { return !RepairInfo->Components.empty() && CheckQuests(); }
};
