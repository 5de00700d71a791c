#pragma once

#include "game/Scripts/GUI/Windows/Customers/UIRequestWindow.h"
#include "sdk/Scripts/Quests/QuestInfo.h"

class EntityNPC;
class GUIList;
class GroupLayoutPool;
class Label;

// What one of the townspeople wishes for, and what he gives for it.
class UIMobsInterface : public UIRequestWindow {
public:
    // DragItemPrefab
    Ref<GroupLayoutPool> taskItems;
    // ItemPrefab
    Ref<GUIList> rewardItems;
    Ref<Button> noButton;
    // For who doesn't know where to find what is wished for.
    Ref<Button> showButton;
    // What holds the wished goods.
    Ref<SceneObject> needs;
    Ref<Label> bubbleText;
    Ref<Label> bonusText;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    using WindowBase::Open;
    bool Open(EntityBase* entity) override;
    // Without holding him up.
    static void Show(EntityNPC* customer);

    void CancelQuest();
    // Where the first of the goods can be had.
    void ShowItem();

protected:
    void OnOpen() override;
    void OnClose() override;
    void TrySell() override;

private:
    void Init(EntityNPC* customer);
    // False when the wish has ended meanwhile.
    bool Complete(EntityNPC* customer, const SharedQuest& quest);

    Ref<EntityNPC> _entityCustomer;
    ItemList _needs;
    bool didSell = false;
};
