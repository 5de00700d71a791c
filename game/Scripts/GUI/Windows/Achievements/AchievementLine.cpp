#include "game/Scripts/GUI/Windows/Achievements/AchievementLine.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/interface/Button.h"
#include "engine/interface/Image.h"
#include "engine/interface/Label.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Sprite.h"
#include "game/Scripts/GUI/ItemPrefab.h"
#include "game/Scripts/GUI/MainSlider.h"
#include "game/Scripts/GUI/TweenScaleMulti.h"
#include "sdk/Scripts/Items/EffectBatch.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Quests/Achievement.h"
#include "sdk/Scripts/User/Player.h"

void AchievementLine::Fields(FieldVisitor& fields) {
    PooledScrollPanelItem::Fields(fields);
    fields("achievementTitle", achievementTitle)("achievementDescription", achievementDescription);
    fields("takeRewardButton", takeRewardButton)("progressSlider", progressSlider);
    fields("progressPanel", progressPanel)("rewardItem", rewardItem)("scoreCount", scoreCount);
    fields("medals", medals)("medalsSprite", medalsSprite)("tickDone", tickDone);
}

void AchievementLine::OnWake() {
    takeRewardButton->onClick.Add(this, &AchievementLine::TakeRewards);
}

void AchievementLine::OnEnabled() {
    TweenScaleMulti::Begin(GetObject(), 0.2f, Vector3::One(), {{0.1f, 0.1f, 1}, {1.1f, 1.1f, 1}, {1, 1, 1}});
}

void AchievementLine::OnShow() {
    auto info = std::static_pointer_cast<Info>(Data());
    Init(info->Achievement, info->CheckDone);
}

void AchievementLine::Init(Achievement* achieve, std::function<void()> whenTaken) {
    myAchieve = achieve;
    checkDone = std::move(whenTaken);
    int goal = achieve->maxProgress();
    achievementTitle->text = Language::Get(achieve->name);
    achievementDescription->text = Language::Get(achieve->name + "_info", {std::to_string(goal)});

    bool isOver = achieve->RewardDone;
    const ItemList& rewards = achieve->levels[std::size_t(achieve->level)].reward;
    tickDone->SetEnabled(isOver);
    rewardItem->GetObject()->SetActive(!isOver && !rewards.empty());
    if (!isOver && !rewards.empty()) {
        int count = rewards.front()->Count;
        rewardItem->Init(rewards.front()->id(), count >= 2 ? "+" + std::to_string(count) : "");
    }
    takeRewardButton->GetObject()->SetActive(achieve->done());
    progressPanel->SetActive(!isOver && !achieve->done());
    scoreCount->text = isOver ? "Max" : std::to_string(achieve->progress) + "/" + std::to_string(goal);
    progressSlider->SetValue(isOver ? 1 : std::clamp(float(achieve->progress) / float(goal), 0.0f, 1.0f));

    int reached = isOver ? int(achieve->levels.size()) : achieve->level;
    for (std::size_t i = 0; i < medals.size(); ++i) {
        medals[i]->sprite = int(i) < reached ? medalsSprite[i] : medalsSprite.back();
    }
}

void AchievementLine::TakeRewards() {
    EffectBatch effects;
    myAchieve->GetReward();
    PlayerItems::EffectStack rewards = effects.End();
    for (PlayerItems::OnItemUpdateStack& reward : rewards.Stack) reward.Type = DisplayType::Drop;
    // They spring out of the cell that showed them.
    Player::Current()->Items->EffectDelayExecute(std::move(rewards), rewardItem->GetObject());
    if (checkDone) checkDone();
}
