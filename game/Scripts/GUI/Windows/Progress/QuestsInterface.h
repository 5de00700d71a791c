#pragma once

#include "sdk/Scripts/GUI/WindowBase.h"
#include "sdk/Scripts/Items/Item.h"

class Button;
class GUIList;
class Label;
class MobPicture;
class QuestActionsOrder;

// Tells what a quest is about, what is left to do, and what it pays.
class QuestsInterface : public WindowBase {
public:
    Ref<Label> titleText;
    Ref<Label> descriptionText;
    // Item cells.
    Ref<GUIList> rewardsItem;
    // Cells with a QuestLine.
    Ref<GUIList> questItem;
    Ref<Button> takeRewardButton;
    Ref<Label> takeRewardText;
    Ref<Button> closeButton;
    // Stands in for a missing giver.
    Ref<SceneObject> defaultMob;
    Ref<MobPicture> mobParent;

    // Its button takes the reward only when `isSkip` is set.
    static void Show(QuestActionsOrder* order, bool isSkip);

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;

    void LoadData(QuestActionsOrder* order, bool isSkip);
    void GetReward();
    void SetMob(SceneObject* model);

private:
    void ShowLines();
    void SetRewardItems(const ItemList& items);

    Ref<QuestActionsOrder> questActionsOrder;
    bool isSkip = true;
};
