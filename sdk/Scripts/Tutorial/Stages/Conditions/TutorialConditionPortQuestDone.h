#pragma once

#include "sdk/Scripts/Items/Enumerations.h"
#include "sdk/Scripts/Quests/QuestInfo.h"
#include "sdk/Scripts/Tools/TypeSerialized.h"
#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialCondition.h"

class TaskManagerBasic;

// Waits until the player holds all that an order of a book asks for.
class TutorialConditionPortQuestDone : public TutorialCondition {
public:
    bool ContinueIfAlreadyDone = true;
    // The book.
    TypeSerialized ManagerType;
    // Gives once what the first order still lacks.
    bool AddLackingItems = false;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;
    void End() override;

private:
    void Check();
    void OnItems(int, int, StatisticTag) { Check(); }
    void OnQuest(SharedQuest) { Check(); }

    Ref<TaskManagerBasic> mng;
    bool addLacking = false;
};
