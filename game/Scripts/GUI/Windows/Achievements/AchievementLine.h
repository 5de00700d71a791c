#pragma once

#include <functional>
#include <vector>

#include "sdk/Scripts/GUI/PooledScrollPanelItem.h"

class Achievement;
class Button;
class Image;
class ItemPrefab;
class Label;
class MainSlider;
class Sprite;

// A row of the achievements' window.
class AchievementLine : public PooledScrollPanelItem {
public:
    struct Info {
        // Lives as long as its manager.
        ::Achievement* Achievement;
        // After a reward was taken.
        std::function<void()> CheckDone;
    };

    Ref<Label> achievementTitle;
    Ref<Label> achievementDescription;
    Ref<Button> takeRewardButton;
    Ref<MainSlider> progressSlider;
    Ref<SceneObject> progressPanel;
    Ref<ItemPrefab> rewardItem;
    Ref<Label> scoreCount;
    // One for each level, and the pictures of the levels; the last picture is an empty one.
    std::vector<Ref<Image>> medals;
    std::vector<const Sprite*> medalsSprite;
    Ref<Image> tickDone;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void OnEnabled() override;
    void OnShow() override;
    const Achievement* Shown() const { return myAchieve; }

private:
    void Init(Achievement* achieve, std::function<void()> whenTaken);
    void TakeRewards();

    Achievement* myAchieve = nullptr;
    std::function<void()> checkDone;
};
