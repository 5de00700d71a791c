#pragma once

#include <string>
#include <vector>

#include "engine/base/Enumeration.h"
#include "engine/base/Event.h"
#include "sdk/Scripts/Entities/Enumerations.h"
#include "sdk/Scripts/Items/Item.h"
#include "sdk/Scripts/Quests/QuestEnumerations.h"

class EntityData;
class Sprite;

// What an achievement counts.
enum class AchievementType {
    None,
    Collect,
    Fulfill,
    Destroy,
    Build,
    CollectFrom,
    BuyEntity,
    BuyArea,
    DayCount,
    Friend
};
template <>
inline constexpr auto enumMembers<AchievementType> = Members<AchievementType>({{"None", 0},
                                                                               {"Collect", 1},
                                                                               {"Fulfill", 2},
                                                                               {"Destroy", 3},
                                                                               {"Build", 4},
                                                                               {"CollectFrom", 5},
                                                                               {"BuyEntity", 6},
                                                                               {"BuyArea", 7},
                                                                               {"DayCount", 8},
                                                                               {"Friend", 9}});

struct AchievementLevel {
    // Counted from the first one on, not since the level before.
    int goal = 0;
    ItemList reward;
    std::string id;
    void Fields(FieldVisitor& fields);
};

// Something that the player does over the whole game. Each of its levels has a reward, which waits until it
// is taken.
class Achievement {
public:
    std::string name;
    const Sprite* icon = nullptr;
    AchievementType actionType = AchievementType::None;
    QuestType questTypeNeeded = QuestType::None;
    // Which entities count; none means all of the categories.
    std::vector<const EntityData*> entitiesIds;
    std::vector<EntityCategory> Category;
    // Of products and prices only the first one counts.
    std::vector<const ItemData*> itemIds;
    std::vector<AchievementLevel> levels;

    int progress = 0;
    int level = 0;
    // Of the last level.
    bool RewardDone = false;
    Event<Achievement*> OnGotReward;

    void Fields(FieldVisitor& fields);
    std::string FindFault() const;

    // Of the present level; -1 without one.
    int maxProgress() const;
    bool done() const { return !RewardDone && progress >= maxProgress(); }
    std::string id() const;
    bool Counts(const EntityData* row) const;
    // Whether the level's goal is reached.
    bool SubmitProgress(int amount);
    // Pays the level and begins the next one. Nothing changes without room for the reward.
    void GetReward();
    // What waits to be taken comes first, then what is nearest to its goal.
    static bool compare(const Achievement& first, const Achievement& second);
};
