#pragma once

#include "sdk/Scripts/Quests/QuestInfo.h"
#include "sdk/Scripts/Quests/Steps/QuestLogicCounter.h"

class TaskManagerBasic;

// Asks for orders of one kind to be fulfilled.
class QuestLogicQuestsComplete : public QuestLogicCounter {
public:
    QuestType Type = QuestType::Citizen;
    int Count = 5;

    void Fields(FieldVisitor& fields) override;
    std::string Autoname() const override;
    std::optional<Line> GetObjectivesInfo() override;
    void Show() override;

protected:
    void OnQuestBegin() override;
    void OnEnd() override;
    int Required() const override { return Count; }

private:
    void CompleteCheck(TaskManagerBasic*, SharedQuest order);
};
