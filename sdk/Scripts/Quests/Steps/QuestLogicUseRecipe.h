#pragma once

#include "sdk/Scripts/Entities/Components/EntityJob.h"
#include "sdk/Scripts/Quests/Steps/QuestLogicCounter.h"

class ComponentJobQueueData;

// Asks for the making of goods to be begun.
class QuestLogicUseRecipe : public QuestLogicCounter {
public:
    const ItemData* Item = nullptr;
    int Count = 0;

    void Fields(FieldVisitor& fields) override;
    std::string Autoname() const override;
    std::optional<Line> GetObjectivesInfo() override;
    void Show() override;
    std::string GetObjectivesCorrect() const override;

protected:
    void OnQuestBegin() override;
    void OnEnd() override;
    int Required() const override { return Count; }

private:
    void CheckBegin(ComponentJobQueueData* queue, SharedJob job);

    // Who makes it.
    const EntityData* producer = nullptr;
};
