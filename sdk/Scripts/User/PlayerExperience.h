#pragma once

#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Static.h"
#include "engine/scene/Component.h"
#include "sdk/Scripts/Items/Item.h"

class Player;

// What it takes to leave a level and what the player gets for reaching it.
struct SingleLevedData {
    int experience = 100;
    int tutorialQuests = 0;
    int easyQuests = 0;
    float challengeChance = 0.05f;
    ItemList reward;

    void Fields(FieldVisitor& fields);
};

// The level table. Experience is an item; whenever some is added, the check spends it on levels.
class PlayerExperience : public Component {
public:
    // The experience bar shows another level.
    inline static Static<Event<>> LevelUpEvent;

    // The first row is that of level 1. The last level is never left.
    std::vector<SingleLevedData> levels;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;

    // The table that the data manager published.
    static Ref<PlayerExperience> instance();
    // What the current player needs for the next level; -1 at the last one.
    static int maxExp();
    static void check();
    // Pays the rewards of the levels that the current player reached since the last call.
    static void TakeReward();
    // All that it will pay.
    static ItemList WaitingReward();
    // Coins and gems of a level's reward.
    static ItemList BasicReward(int level);

    // None outside the table.
    const SingleLevedData* Row(int level) const;
    // The experience that leaves the level; -1 where none does.
    int Threshold(int level) const;

private:
    void NoteReward(Player* player);
    void PayForgotten(Player* player, bool firstLoad);
    void TellNews();

    // The shop doesn't mark yet what they brought.
    std::vector<int> newLevels;
};

namespace _PlayerExperience {

int ExpNeedToLevel(const Player* player);
// 0 when the player is there already.
int ExpNeedToLevel(const Player* player, int level);
void LevelUp(Player* player);
// In which quarter of the current level the player's experience lies, from 0 to 3.
int LevelQuater(const Player* player);

}  // namespace _PlayerExperience
