#pragma once

#include "sdk/Scripts/User/PendingStored.h"

class QuestData;

// The player's quests.
class ZQQuestManager : public PendingStored<> {
public:
    // Whether any of the player's quest lists has it under way or finished.
    bool IsStartedOrFinished(const QuestData*) const {
        Pending("ZQQuestManager::AllQuests");
        return false;
    }
};
