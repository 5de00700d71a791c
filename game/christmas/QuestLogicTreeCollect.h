#pragma once

#include "sdk/Scripts/Items/Enumerations.h"
#include "sdk/Scripts/Quests/Steps/QuestLogic.h"

class EntityChristmasTree;

// Asks for the presents of the Christmas tree to be taken.
class QuestLogicTreeCollect : public QuestLogic {
public:
    const EntityData* TargetEntity = nullptr;

    void Fields(FieldVisitor& fields) override;
    std::optional<Line> GetObjectivesInfo() override;
    // As long as joy is missing, where it comes from.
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
    void OnRewardCollect();
    void OnItemsChanged(int id, int change, StatisticTag);

    // None until the town has one.
    Ref<EntityChristmasTree> tree;
    bool isComplete = false;
};
