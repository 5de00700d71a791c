#pragma once

#include <string>
#include <vector>

#include "sdk/Scripts/ClickerManager/ClickerGroup.h"

class EntityData;

// Clickers that are entities of the town.
class EntityGroup : public ClickerGroup {
public:
    std::vector<const EntityData*> Clickers;

    void Fields(FieldVisitor& fields) override;
    std::string Autoname() const override;
};
