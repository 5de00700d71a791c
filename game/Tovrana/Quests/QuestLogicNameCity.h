#pragma once

#include "sdk/Scripts/Quests/Steps/QuestLogic.h"

// Asks for a name for the town.
class QuestLogicNameCity : public QuestLogic {
public:
    std::optional<Line> GetObjectivesInfo() override;
    void Show() override;

protected:
    void OnEnd() override;
    void OnStart() override;

private:
    void CheckNameChanged(const std::string& name);
};
