#pragma once

#include "engine/base/Event.h"
#include "engine/base/Static.h"
#include "engine/scene/Routine.h"
#include "sdk/Scripts/Entities/Behaviours/EntityStatic.h"
#include "sdk/Scripts/Quests/QuestInfo.h"

class TaskData;

// The mermaid on her rock asks for goods as townspeople do. Her orders are written by hand.
class EntityCutsceneMermaid : public EntityStatic {
public:
    inline static Static<Event<EntityCutsceneMermaid*, SharedQuest>> OnQuestRemind;

    const SharedQuest& CurrentQuest() const { return Quest; }
    bool CanTakeQuest() const;
    void TakeQuest();
    // Instead of the one she has; none lets her take the next.
    void GiveQuest(const SharedQuest& quest);
    // The goods have been paid.
    void CompleteQuest();

    void Init() override;
    void OnViewEnable() override;

protected:
    virtual SharedQuest MakeQuest();
    virtual void TakeReward();
    virtual DisplayType GetRewardVisibility(const QuestReward& reward) const;

private:
    Routine Remind();

    const TaskData* Generator = nullptr;
    SharedQuest Quest;
};
