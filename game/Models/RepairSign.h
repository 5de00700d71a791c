#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

class EntityRepairable;

// On a ruin: shows its picture as soon as the player has the land and the level for the repair, until
// the work begins.
class RepairSign : public Component {
public:
    Ref<SceneObject> picture;

    void Fields(FieldVisitor& fields) override;
    void OnEnabled() override;

private:
    Routine Watch();
    static bool CanRepair(const EntityRepairable& building);
};
