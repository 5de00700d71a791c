#pragma once

#include <memory>

#include "sdk/Scripts/Entities/Components/EntityProduction.h"

// A finished product that waits on its entity.
class EntityDrop : public EntityProduction {
public:
    using EntityProduction::EntityProduction;
    explicit EntityDrop(const EntityProduction& production) : EntityProduction(production) {}

    // Expires with the bonus window unless it waits alone. Not saved.
    bool isBonus = false;
};
using SharedDrop = std::shared_ptr<EntityDrop>;
