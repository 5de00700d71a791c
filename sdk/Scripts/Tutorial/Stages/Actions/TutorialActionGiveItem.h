#pragma once

#include "sdk/Scripts/Items/Enumerations.h"
#include "sdk/Scripts/Items/Item.h"
#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// Gives or takes items. No more is taken than the player has.
class TutorialActionGiveItem : public TutorialAction {
public:
    bool AddMode = true;
    ItemList Items;
    DisplayType Display = DisplayType::Normal;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;
};
