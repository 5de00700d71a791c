#pragma once

#include "sdk/Scripts/Entities/Behaviours/EntityBusiness.h"
#include "sdk/Scripts/Entities/Behaviours/RepairableEntity.h"
#include "sdk/Scripts/Entities/Behaviours/RepairableWorkshop.h"

// A business that stands broken at first, and pale.
class EntityDwarfProducer : public RepairableEntity<EntityBusiness, RepairableWorkshop> {
public:
    void Init() override;
    void OnViewEnable() override;
};
