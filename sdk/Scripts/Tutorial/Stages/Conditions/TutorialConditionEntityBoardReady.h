#pragma once

#include "sdk/Scripts/Items/Enumerations.h"
#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialCondition.h"

class EntityBoard;

// Waits until the player holds all that an order of a board asks for.
class TutorialConditionEntityBoardReady : public TutorialCondition {
public:
    bool ContinueIfAlreadyDone = true;
    // Gives once what the first order still lacks.
    bool AddLackingItems = false;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;
    void End() override;

private:
    void Check();
    void OnItems(int, int, StatisticTag) { Check(); }
    void OnOrders(EntityBoard*) { Check(); }

    Ref<EntityBoard> board;
    bool addLacking = false;
};
