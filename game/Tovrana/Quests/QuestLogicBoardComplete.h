#pragma once

#include "sdk/Scripts/Quests/Steps/QuestLogic.h"

// Asks for orders on one board to be fulfilled.
class QuestLogicBoardComplete : public QuestLogic {
public:
    const EntityData* TargetEntity = nullptr;
    int Count = 1;

    void Fields(FieldVisitor& fields) override;
    std::optional<Line> GetObjectivesInfo() override;
    void Show() override;
    JsonObject Serialize() override;
    void Deserialize(const JsonObject& record) override;

protected:
    void OnQuestBegin() override;
    void OnStart() override;

private:
    int completeCount = 0;
};
