#pragma once

#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Quests/Steps/QuestLogic.h"

class MapObject;

// Asks for a larger storage.
class QuestLogicExtendStorage : public QuestLogic {
public:
    // Where the player enlarges it.
    const EntityData* StorageEntity = nullptr;
    // Any upgrade will do when it isn't above 0.
    int Level = -1;
    std::string StorageName = "storage";

    void Fields(FieldVisitor& fields) override;
    std::optional<Line> GetObjectivesInfo() override;
    void Show() override;
    std::string GetObjectivesCorrect() const override;
    bool ShouldAbandon() override { return !isComplete && Level > 0 && IsReached(); }
    JsonObject Serialize() override;
    void Deserialize(const JsonObject& record) override;

    PlayerItems::Storage* Target() const;

protected:
    void OnQuestBegin() override;
    void OnEnd() override;
    void OnStart() override;

private:
    bool IsReached() const;
    void OnUpdated(PlayerItems::Storage* storage, MapObject*);

    bool isComplete = false;
};
