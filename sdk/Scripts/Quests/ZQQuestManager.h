#pragma once

#include "sdk/Scripts/User/PendingStored.h"

class QuestData;

// The player's quests.
class ZQQuestManager : public PendingStored<> {
public:
    // Whether any of the player's quest lists has it under way or finished.
    // Whether it is under way or complete.
    bool IsPlayingOrComplete(const QuestData*) const {
        Pending("ZQQuestManager::AllQuests");
        return false;
    }
    bool IsStartedOrFinished(const QuestData*) const {
        Pending("ZQQuestManager::AllQuests");
        return false;
    }
};
