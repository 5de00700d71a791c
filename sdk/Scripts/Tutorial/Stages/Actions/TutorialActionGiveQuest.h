#pragma once

#include <vector>

#include "sdk/Scripts/Quests/QuestInfo.h"
#include "sdk/Scripts/Tools/TypeSerialized.h"
#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

class TaskManagerBasic;

// Lets townspeople ask for what the player has.
class TutorialActionGiveQuest : public TutorialAction {
public:
    // The order book that shall hold so many orders made by hand.
    TypeSerialized QuestType;
    int RequiredQuests = 1;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;

private:
    static void HandOut(TaskManagerBasic& book, const std::vector<SharedQuest>& orders);
    // Each asks for one piece of something, and no piece is asked for twice.
    std::vector<SharedQuest> MakeOrders(const TaskManagerBasic& book) const;
};
