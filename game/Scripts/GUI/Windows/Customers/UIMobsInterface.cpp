#include "game/Scripts/GUI/Windows/Customers/UIMobsInterface.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/content/Content.h"
#include "engine/interface/Button.h"
#include "engine/interface/Label.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/FloatingGUI.h"
#include "game/Scripts/GUI/ItemPrefab.h"
#include "game/Scripts/GUI/Windows/Shop/ShopWindow.h"
#include "game/Scripts/Producers.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Examples/Database/TaskData.h"
#include "sdk/Scripts/ClickerManager/ClickerManager.h"
#include "sdk/Scripts/ClickerManager/ItemObject.h"
#include "sdk/Scripts/ClickerManager/PrefabGroup.h"
#include "sdk/Scripts/Entities/Behaviours/Characters/EntityNPC.h"
#include "sdk/Scripts/GUI/GUIList.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Quests/Tasks.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/Tools/RandomExtensions.h"
#include "sdk/Scripts/Tools/VectorExtensions.h"
#include "sdk/Scripts/User/Player.h"
#include "sdk/Scripts/Zones/AreaManager.h"

namespace {

// False when nothing in the town or the shop gives the item.
bool ShowSource(const ItemData* item) {
    if (SceneObject* nearest = Extensions::FindNearestProducer(item)) {
        GameCamera::instance()->ShowObject(nearest);
        return true;
    }
    Ref<ClickerManager> clickers = ClickerManager::Instance();
    std::vector<int> groups = clickers->GetProducer(item->id);
    for (PrefabGroup* group : clickers->temps) {
        if (!Extensions::Contains(groups, group->index)) continue;
        StartRoutine(clickers, ClickerManager::ShowAppearTimer(group));
        return true;
    }
    std::vector<const EntityData*> makers = Extensions::GetProducerTypes(item);
    if (!makers.empty()) ShopWindow::Show(makers.front());
    return !makers.empty();
}

// By an order that the player hasn't fulfilled yet.
bool IsStillPaid(int item) {
    auto paysIt = [item](const SharedReward& reward) { return reward->itemID == item; };
    for (const TaskData* row : Content::All<TaskData>()) {
        for (const SharedPremade& order : row->PremadeQuests) {
            if (std::ranges::any_of(order->rewards, paysIt) &&
                !Player::Current()->Tasks->QuestIsComplete(order))
                return true;
        }
    }
    return false;
}

// What lies there from the last time is shown again.
void ShowOnGround(const SharedItem& item) {
    GameCamera& camera = *GameCamera::instance();
    for (const Ref<ItemObject>& lying : ItemObject::Items) {
        if (lying && lying->Item()->Data() == item->Data()) return camera.ShowObject(lying->GetObject());
    }
    Log::Error("Spawned " + item->name() + " since player can't recieve it anymore.");
    Ref<Area> area = Extensions::GetRandom(AreaManager::instance()->AreasUnlocked);
    Vector3 place = Map::FindOpenGround(Extensions::GetRandomPoint(area->ZoneBorder()));
    camera.ShowObject(ItemObject::Create(item, place)->GetObject());
}

}  // namespace

void UIMobsInterface::Fields(FieldVisitor& fields) {
    UICustomerWindow::Fields(fields);
    fields("rewardItems", rewardItems)("showButton", showButton)("needs", needs);
    fields("bubbleText", bubbleText)("bonusText", bonusText);
}

void UIMobsInterface::OnWake() {
    UICustomerWindow::OnWake();
    showButton->onClick.Add(this, &UIMobsInterface::ShowItem);
}

void UIMobsInterface::Show(EntityNPC* customer) {
    auto* window = GUIManager::OpenWindow<UIMobsInterface>();
    if (window && window->IsOpened()) window->Init(customer);
}

void UIMobsInterface::Init(EntityNPC* customer) {
    UICustomerWindow::Init(customer);
    if (!customer->CurrentQuest()) return;
    if (bonusText) bonusText->GetObject()->GetParent()->SetActive(false);
    bubbleText->text = Language::Get("mob_rewards");
    customer->MoveStop();
    rewardItems->Clear();
    int shown = 0;
    for (const SharedReward& reward : customer->CurrentQuest()->rewards) {
        if (reward->visibility == QuestRewardVisibility::Hidden) continue;
        rewardItems->Cell<ItemPrefab>(shown++)->Init(reward->itemID, std::to_string(reward->itemCount));
    }
}

bool UIMobsInterface::IsPayable(const QuestInfo& quest) const {
    return quest.ready() || quest.IsBuyable;
}

void UIMobsInterface::OnClose() {
    FloatingGUI::Hide(this);
    UICustomerWindow::OnClose();
}

void UIMobsInterface::ShowItem() {
    SharedQuest quest = _entityCustomer ? _entityCustomer->CurrentQuest() : nullptr;
    ItemList wanted = _needs;
    // Before anything else is shown.
    Close();
    if (wanted.empty() || ShowSource(wanted.front()->Data())) return;
    bool isNeeded = quest && !quest->IsSkipable && !quest->IsBuyable;
    bool isOwned = Player::Current()->Items->ItemCount(wanted.front()->id()) > 0;
    if (isNeeded && !isOwned && !IsStillPaid(wanted.front()->id())) ShowOnGround(wanted.front());
}
