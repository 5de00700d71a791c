#pragma once

#include "sdk/Scripts/Quests/Steps/QuestLogic.h"

class Achievement;

// Asks for the reward of an achievement to be taken.
class QuestLogicAchievementCollect : public QuestLogic {
public:
    bool AbandonIfNoRewardsActive = false;

    void Fields(FieldVisitor& fields) override;
    std::optional<Line> GetObjectivesInfo() override;
    void Show() override;
    bool ShouldAbandon() override;
    JsonObject Serialize() override;
    void Deserialize(const JsonObject& record) override;

protected:
    void OnQuestBegin() override;
    void OnStart() override;

    void OnEnd() override;

private:
    void Subscribe();
    void RewardTaken(Achievement*);

    bool IsTaken = false;
};
