#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialCondition.h"

class QuestActionsOrder;
class QuestData;

// Waits for the end of a quest of the story.
class TutorialConditionQuestComplete : public TutorialCondition {
public:
    const QuestData* Quest = nullptr;
    // Not when it was done before.
    bool ExecuteIfAlreadyComplete = true;
    bool ExecuteAfterComplete = true;

    void Fields(FieldVisitor& fields) override;
    std::string Autoname() const override;

protected:
    void Begin() override;
    void End() override;

private:
    void CheckComplete(QuestActionsOrder* order);
};
