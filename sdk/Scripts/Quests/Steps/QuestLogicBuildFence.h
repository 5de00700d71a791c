#pragma once

#include "sdk/Scripts/Quests/Steps/QuestLogicBuild.h"

// Asks for houses with one kind of fence.
class QuestLogicBuildFence : public QuestLogicBuild {
protected:
    int GetProgress() const override;
};
