#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialCondition.h"

class EntityChristmasTree;
class ItemCraftData;

// Waits until the Christmas tree gets a decoration.
class TutorialConditionChristmasTreeUsed : public TutorialCondition {
protected:
    void Begin() override;
    void End() override;

private:
    void OnDecorUsed(const ItemCraftData*) { Complete(); }

    Ref<EntityChristmasTree> tree;
};
