#include "game/Scripts/GUI/Cells/LoadItemPrefab.h"

#include "engine/base/Fields.h"
#include "engine/interface/Button.h"
#include "engine/interface/Image.h"
#include "engine/interface/Label.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/OtherQuest/OtherQuestInfo.h"
#include "game/Scripts/Payment.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/User/Player.h"

void LoadItemPrefab::Fields(FieldVisitor& fields) {
    BuyItemPrefab::Fields(fields);
    fields("loadItemButton", loadItemButton);
}

void LoadItemPrefab::Init(const std::shared_ptr<OtherQuestTask>& quest, std::function<void()> refresh) {
    myQuest = quest;
    myItem = quest->Item;
    refreshParent = std::move(refresh);
    Init(myItem->id());
    CheckEnough();
    buyItemButton->onClick.Clear();
    buyItemButton->onClick.Add(this, [this] {
        auto onAccept = [self = Ref<LoadItemPrefab>(this), task = myQuest, again = refreshParent] {
            if (self && self->myQuest == task) self->BuyItemClick();
            if (again) again();
        };
        Payment::PurchaseShortage({myItem}, StatisticTag::QUEST, onAccept);
    });
    loadItemButton->onClick.Clear();
    loadItemButton->onClick.Add(this, [this] {
        // What was paid for is loaded, whatever the cell shows by then.
        auto onAccept = [task = myQuest, again = refreshParent] {
            if (task->Quest) task->Quest->SetTaskDone(*task);
            if (again) again();
        };
        if (myQuest->State() != OtherQuestState::done) {
            Payment::Pay(myItem, StatisticTag::QUEST, onAccept);
        }
    });
}

void LoadItemPrefab::CheckEnough() {
    int need = myItem->Count;
    int have = Player::Current()->Items->ItemCount(myItem->id());
    if (myQuest->State() == OtherQuestState::active && have >= need) myQuest->SetQuestTaskSBLoad();
    if (myQuest->State() != OtherQuestState::active) {
        ShowNeed(need, need);
        SetLoadedItem(myQuest->State() == OtherQuestState::done);
        return;
    }
    buyItemButton->GetObject()->SetActive(true);
    loadItemButton->GetObject()->SetActive(false);
    okImage->SetEnabled(false);
    ShowNeed(have, need);
    gemPrice = Payment::GetHardPrice(Item::Make(myItem->id(), need - have));
    price->text = std::to_string(gemPrice);
}

void LoadItemPrefab::SetLoadedItem(bool isLoaded) {
    loadItemButton->GetObject()->SetActive(!isLoaded);
    okImage->SetEnabled(isLoaded);
    buyItemButton->GetObject()->SetActive(false);
}

void LoadItemPrefab::LoadItemClick() {
    if (myQuest->Quest) myQuest->Quest->SetTaskDone(*myQuest);
}

void LoadItemPrefab::BuyItemClick() {
    if (myQuest->State() == OtherQuestState::active) myQuest->SetQuestTaskSBLoad();
}
