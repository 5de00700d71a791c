#pragma once

#include "sdk/Scripts/GUI/WindowBase.h"

class Button;
class GroupLayoutPool;
class Label;
class Toggle;

// Celebrates a new level and shows what it brings. Closing it pays the reward.
class UILevelUpInterface : public WindowBase {
public:
    Ref<GroupLayoutPool> newItemPanel;
    Ref<SceneObject> newItemTitle;
    Ref<Label> levelText;
    Ref<GroupLayoutPool> rewardItems;
    Ref<Button> rewardButton;
    // Logs in to the social network.
    Ref<Button> fbButton;
    // Whether friends are told.
    Ref<Toggle> checkBoxButton;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void OnEnabled() override;
    void OnDisabled() override;

protected:
    void OnOpen() override;
    void OnClose() override;

private:
    void Init();
    void ShowNews();
    void AdjustFacebookButton();
    void ShareWithFriend();
};
