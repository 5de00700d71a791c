#pragma once

#include "engine/base/Vector3.h"
#include "sdk/Scripts/Quests/QuestInfo.h"
#include "sdk/Scripts/Quests/Steps/QuestLogicCounter.h"

class EntityNPC;

// Brings visitors one after another, each when the one before was served.
class QuestFeedMobsQueue : public QuestLogicCounter {
public:
    std::vector<const EntityData*> MobQueue;
    // Where they appear.
    Vector3 Position;

    void Fields(FieldVisitor& fields) override;
    std::optional<Line> GetObjectivesInfo() override;
    void Show() override { ShowObject(MobQueue, false); }
    std::string GetObjectivesCorrect() const override;

protected:
    void OnQuestBegin() override;
    void OnStart() override;
    void OnEnd() override;
    int Required() const override { return int(MobQueue.size()); }

private:
    // Somebody was served.
    void Refresh(EntityNPC* visitor, SharedQuest);
    // Unless the visitor is there already, from before a restart.
    void BringVisitor();
};
