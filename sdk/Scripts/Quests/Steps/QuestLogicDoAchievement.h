#pragma once

#include "sdk/Scripts/Quests/Steps/QuestLogic.h"

// Asks for an achievement.
class QuestLogicDoAchievement : public QuestLogic {
public:
    std::optional<Line> GetObjectivesInfo() override;
    void Show() override;
    JsonObject Serialize() override;
    void Deserialize(const JsonObject& record) override;

protected:
    void OnQuestBegin() override;
    void OnStart() override { CheckForDone(); }
    void OnEnd() override;

private:
    bool IsDone() const;
    void CheckForDone();

    bool isDone = false;
};
