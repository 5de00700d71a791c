#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

class EntityRepairable;

// On a ruin: shows its picture as soon as the player has the land and the level for the repair, and a clock
// while the work goes on, unless a tent stands there then.
class RepairSign : public Component {
public:
    Ref<SceneObject> picture;
    Ref<SceneObject> clock;

    void Fields(FieldVisitor& fields) override;
    void OnEnabled() override;

private:
    Routine Watch();
    static bool CanRepair(const EntityRepairable& building);
};
