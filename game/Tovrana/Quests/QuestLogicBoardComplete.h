#pragma once

#include "sdk/Scripts/Quests/QuestInfo.h"
#include "sdk/Scripts/Quests/Steps/QuestLogic.h"

class EntityBoard;

// Asks for orders on one board to be fulfilled.
class QuestLogicBoardComplete : public QuestLogic {
public:
    const EntityData* TargetEntity = nullptr;
    int Count = 1;

    void Fields(FieldVisitor& fields) override;
    std::optional<Line> GetObjectivesInfo() override;
    void Show() override;
    std::string GetObjectivesCorrect() const override;
    JsonObject Serialize() override;
    void Deserialize(const JsonObject& record) override;

protected:
    void OnQuestBegin() override;
    void OnEnd() override;
    void OnStart() override;

private:
    void OnEntityCreated(EntityBase* entity);
    void OnComplete(EntityBoard*, SharedQuest);

    // None until the town has one.
    Ref<EntityBoard> board;
    int completeCount = 0;
};
