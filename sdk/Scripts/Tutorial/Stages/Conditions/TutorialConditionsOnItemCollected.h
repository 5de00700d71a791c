#pragma once

#include "sdk/Scripts/Items/Enumerations.h"
#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialCondition.h"

class ItemData;
class Player;

// Waits until the player holds so many of an item.
class TutorialConditionsOnItemCollected : public TutorialCondition {
public:
    const ::ItemData* ItemData = nullptr;
    int Count = 1;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;
    void End() override;

private:
    void Check();
    void OnItems(Player*, int, int, SceneObject*, DisplayType, bool) { Check(); }
};
