#include "sdk/Scripts/Quests/Achievement.h"

#include "engine/base/Fields.h"
#include "engine/view/Sprite.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/Entities/EntityView.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Localization/LanguageTables.h"
#include "sdk/Scripts/Quests/AchievementManager.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/User/Player.h"

void AchievementLevel::Fields(FieldVisitor& fields) {
    fields("goal", goal)("reward", reward)("id", id);
}

void Achievement::Fields(FieldVisitor& fields) {
    fields("name", name)("icon", icon)("actionType", actionType)("questTypeNeeded", questTypeNeeded);
    fields("entitiesIds", entitiesIds)("Category", Category)("itemIds", itemIds)("levels", levels);
}

std::string Achievement::FindFault() const {
    return LanguageTables::FindFault(name);
}

int Achievement::maxProgress() const {
    return level >= 0 && level < int(levels.size()) ? levels[std::size_t(level)].goal : -1;
}

std::string Achievement::id() const {
    return level >= 0 && level < int(levels.size()) ? levels[std::size_t(level)].id : "";
}

bool Achievement::Counts(const EntityData* row) const {
    return row && (entitiesIds.empty() || Extensions::Contains(entitiesIds, row)) &&
           Extensions::Contains(Category, row->Category());
}

bool Achievement::SubmitProgress(int amount) {
    progress += amount;
    return maxProgress() > 0 && progress >= maxProgress();
}

void Achievement::GetReward() {
    if (!done() || maxProgress() <= 0) return;
    Ref<AchievementManager> manager = AchievementManager::Instance();
    EntityView* building = manager ? manager->AchievementBuilding() : nullptr;
    // Moves on first, so that whoever hears of the reward can't take it again.
    int paid = level;
    if (level + 1 < int(levels.size())) {
        ++level;
    } else {
        RewardDone = true;
    }
    if (!Player::Current()->Items->AddItems(levels[std::size_t(paid)].reward,
                                            building ? building->GetObject() : nullptr,
                                            StatisticTag::ACHIEVE)) {
        level = paid;
        RewardDone = false;
        return;
    }
    OnGotReward(this);
    if (manager) manager->Notification();
}

bool Achievement::compare(const Achievement& first, const Achievement& second) {
    auto key = [](const Achievement& one) {
        float share = float(one.progress) / float(one.maxProgress());
        return share + (one.progress >= one.maxProgress() ? 1 : 0) - (one.RewardDone ? 5 : 0);
    };
    return key(first) > key(second);
}
