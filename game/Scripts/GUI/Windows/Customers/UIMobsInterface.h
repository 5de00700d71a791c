#pragma once

#include "game/Scripts/GUI/Windows/Customers/UICustomerWindow.h"

class GUIList;
class Label;

// What one of the townspeople wishes for, and what he gives for it.
class UIMobsInterface : public UICustomerWindow {
public:
    // ItemPrefab
    Ref<GUIList> rewardItems;
    // For who doesn't know where to find what is wished for.
    Ref<Button> showButton;
    // What holds the wished goods.
    Ref<SceneObject> needs;
    Ref<Label> bubbleText;
    Ref<Label> bonusText;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    // Without holding him up.
    static void Show(EntityNPC* customer);

    // Where the first of the goods can be had.
    void ShowItem();

protected:
    void OnClose() override;
    void Init(EntityNPC* customer) override;
    bool IsPayable(const QuestInfo& quest) const override;
};
