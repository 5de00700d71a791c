#include "game/Scripts/GUI/Windows/Achievements/UIAchievementInterface.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/interface/Button.h"
#include "engine/interface/Label.h"
#include "sdk/Scripts/GUI/PooledScrollPanel.h"
#include "sdk/Scripts/Quests/AchievementManager.h"

void UIAchievementInterface::Fields(FieldVisitor& fields) {
    WindowBase::Fields(fields);
    fields("closeButton", closeButton)("doneCount", doneCount)("achievementsPool", achievementsPool);
}

void UIAchievementInterface::OnWake() {
    WindowBase::OnWake();
    closeButton->onClick.Add(this, [this] { Close(); });
}

bool UIAchievementInterface::TryOpen() {
    Ref<AchievementManager> manager = AchievementManager::Instance();
    if (!manager) return false;
    manager->ShowUnlockMessage();
    return manager->IsUnlocked();
}

void UIAchievementInterface::OnOpen() {
    WindowBase::OnOpen();
    ShowAll();
}

void UIAchievementInterface::ShowAll() {
    sortedList.clear();
    int reached = 0;
    int total = 0;
    for (Achievement& one : AchievementManager::Instance()->Achivements) {
        auto taken = [this] { Close(); };
        sortedList.push_back(std::make_shared<AchievementLine::Info>(AchievementLine::Info{&one, taken}));
        reached += one.RewardDone ? int(one.levels.size()) : one.level;
        total += int(one.levels.size());
    }
    std::ranges::stable_sort(sortedList, [](const auto& first, const auto& second) {
        return Achievement::compare(*first->Achievement, *second->Achievement);
    });
    achievementsPool->Set({sortedList.begin(), sortedList.end()}, true);
    doneCount->text = std::to_string(reached) + "/" + std::to_string(total);
}

AchievementLine* UIAchievementInterface::GetLine(const Achievement* achievement, bool autoScroll) {
    auto isIt = [achievement](const RowData& row) {
        return std::static_pointer_cast<AchievementLine::Info>(row)->Achievement == achievement;
    };
    return static_cast<AchievementLine*>(achievementsPool->Find(isIt, autoScroll));
}
