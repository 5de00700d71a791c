#pragma once

#include <string>

#include "engine/base/Vector3.h"
#include "sdk/Scripts/Items/Item.h"
#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// Puts items on the map, for the player to pick up.
class TutorialActionSpawnItem : public TutorialAction {
public:
    SharedItem Item;
    Vector3 Position;

    void Fields(FieldVisitor& fields) override;
    std::string Autoname() const override;

protected:
    void Begin() override;
};
