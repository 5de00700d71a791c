#pragma once

#include "sdk/Scripts/Entities/Behaviours/EntityProducer.h"
#include "sdk/Scripts/Entities/Behaviours/RepairableEntity.h"
#include "sdk/Scripts/Entities/Behaviours/RepairableWorkshop.h"

// A producer that stands broken at first.
class EntityRepairableProducer : public RepairableEntity<EntityProducer, RepairableWorkshop> {};
