#pragma once

#include "sdk/Scripts/Quests/Steps/QuestLogicBuild.h"

// Asks for houses with one kind of fence.
class QuestLogicBuildFence : public QuestLogicBuild {
public:
    std::string GetObjectivesCorrect() const override;

protected:
    int GetProgress() const override;
};
