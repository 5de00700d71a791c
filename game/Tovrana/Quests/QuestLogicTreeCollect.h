#pragma once

#include "sdk/Scripts/Quests/Steps/QuestLogic.h"

// Asks for the presents of the Christmas tree to be taken.
class QuestLogicTreeCollect : public QuestLogic {
public:
    const EntityData* TargetEntity = nullptr;

    void Fields(FieldVisitor& fields) override;
    std::optional<Line> GetObjectivesInfo() override;
    void Show() override { ShowObject(TargetEntity, false); }
    JsonObject Serialize() override;
    void Deserialize(const JsonObject& record) override;

protected:
    void OnQuestBegin() override;
    void OnStart() override;

private:
    bool isComplete = false;
};
