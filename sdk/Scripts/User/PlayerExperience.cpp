#include "sdk/Scripts/User/PlayerExperience.h"

#include <algorithm>
#include <cstdint>
#include <utility>

#include "engine/base/Fields.h"
#include "engine/base/Numbers.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Scripts/Database/DataManager.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/User/Player.h"

void SingleLevedData::Fields(FieldVisitor& fields) {
    fields("experience", experience)("reward", reward);
    fields("tutorialQuests", tutorialQuests)("easyQuests", easyQuests)("challengeChance", challengeChance);
}

void PlayerExperience::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("levels", levels);
}

void PlayerExperience::OnWake() {
    Player::OnLevelUp.Add(this, &PlayerExperience::NoteReward);
    Player::OnAfterLoaded.Add(this, &PlayerExperience::PayForgotten);
    LevelUpEvent.Add(this, &PlayerExperience::TellNews);
}

Ref<PlayerExperience> PlayerExperience::instance() {
    return DataManager::levelData();
}

const SingleLevedData* PlayerExperience::Row(int level) const {
    return level >= 1 && level <= int(levels.size()) ? &levels[std::size_t(level - 1)] : nullptr;
}

int PlayerExperience::Threshold(int level) const {
    const SingleLevedData* row = Row(level);
    return row && level < int(levels.size()) ? row->experience : -1;
}

int PlayerExperience::maxExp() {
    PlayerExperience* table = instance();
    return table ? table->Threshold(Player::Current()->level()) : -1;
}

void PlayerExperience::check() {
    Player* player = Player::Current();
    if (!player || !player->Items) return;
    int id = ItemDatabase::instance()->expId();
    for (int needed = maxExp(); needed > 0 && player->Items->ItemCount(id) >= needed; needed = maxExp()) {
        if (!player->Items->RemoveItem(id, needed, nullptr, StatisticTag::LEVELUP)) return;
        player->SetLevel(player->level() + 1);
    }
}

void PlayerExperience::NoteReward(Player* player) {
    if (this != instance() || !player->IsCurrent()) return;
    player->Items->levelRewards.push_back(player->level());
    newLevels.push_back(player->level());
}

// A game that ended before the level-up window closed still owes its rewards. The window of a level that came
// while the town was closed pays them too.
void PlayerExperience::PayForgotten(Player* player, bool) {
    if (this != instance() || !player->IsCurrent()) return;
    newLevels.empty() ? TakeReward() : LevelUpEvent();
}

void PlayerExperience::TellNews() {
    for (int level : std::exchange(newLevels, {})) Player::Current()->UpdateNewsList(level);
}

void PlayerExperience::TakeReward() {
    PlayerItems* items = Player::Current()->Items;
    ItemList reward = WaitingReward();
    items->levelRewards.clear();
    items->AddItems(reward, nullptr, StatisticTag::LEVELUP, ProcessMethod::NoCheck);
}

ItemList PlayerExperience::WaitingReward() {
    ItemList all;
    for (int level : Player::Current()->Items->levelRewards) {
        const SingleLevedData* row = instance()->Row(level);
        if (row) all.insert(all.end(), row->reward.begin(), row->reward.end());
    }
    return PlayerItems::SumUp(all);
}

ItemList PlayerExperience::BasicReward(int level) {
    ItemList basic = {Item::Coins(0), Item::Gems(0)};
    if (const SingleLevedData* row = instance()->Row(level)) {
        for (const SharedItem& item : basic) {
            auto same = std::find_if(row->reward.begin(), row->reward.end(), [&](const SharedItem& reward) {
                return reward && reward->id() == item->id();
            });
            if (same != row->reward.end()) item->Count = (*same)->Count;
        }
    }
    return basic;
}

int _PlayerExperience::ExpNeedToLevel(const Player* player) {
    const SingleLevedData* row = PlayerExperience::instance()->Row(player->level());
    return row ? row->experience - player->Items->Experience()->Count : 0;
}

int _PlayerExperience::ExpNeedToLevel(const Player* player, int level) {
    if (player->level() >= level) return 0;
    std::int64_t needed = -std::int64_t(player->Items->Experience()->Count);
    const std::vector<SingleLevedData>& levels = PlayerExperience::instance()->levels;
    int last = std::min(level - 1, int(levels.size()));
    for (int i = std::max(player->level(), 1); i <= last; ++i)
        needed += levels[std::size_t(i - 1)].experience;
    return std::max(0, LimitToInt(needed));
}

void _PlayerExperience::LevelUp(Player* player) {
    // At the last level the player may have more than the row asks for, and keeps it.
    int missing = std::max(0, ExpNeedToLevel(player));
    player->Items->AddItem(ItemDatabase::instance()->expId(), missing, nullptr, StatisticTag::LEVELUP,
                           ProcessMethod::NoCheck);
}

int _PlayerExperience::LevelQuater(const Player* player) {
    int quarter = PlayerExperience::instance()->Threshold(player->level()) >> 2;
    return quarter <= 0 ? 0 : std::clamp(player->Items->Experience()->Count / quarter, 0, 3);
}
