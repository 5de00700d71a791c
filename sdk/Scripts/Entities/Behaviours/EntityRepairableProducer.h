#pragma once

#include "sdk/Scripts/Entities/Behaviours/EntityProducer.h"
#include "sdk/Scripts/Entities/Behaviours/Repairable.h"

// A producer that stands broken at first.
class EntityRepairableProducer : public RepairableEntity<EntityProducer, RepairableWorkshop> {};
