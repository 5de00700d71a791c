#include "game/Scripts/GUI/Windows/Orders/UIOrdersInterface.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/interface/Button.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/SoaringText.h"
#include "game/Scripts/GUI/Windows/Orders/UIOrderDetailPanel.h"
#include "game/Scripts/GUI/Windows/Orders/UIOrderItem.h"
#include "game/Scripts/GUI/Windows/Orders/UIQuestProgressBar.h"
#include "sdk/Scripts/Entities/Behaviours/Board/EntityBoard.h"
#include "sdk/Scripts/Entities/Behaviours/EntityRepairable.h"
#include "sdk/Scripts/GUI/GUIList.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/User/Player.h"

void UIOrdersInterface::Fields(FieldVisitor& fields) {
    WindowBase::Fields(fields);
    fields("closeButton", closeButton)("orderList", orderList)("timerPanel", timerPanel);
    fields("detailPanel", detailPanel);
}

void UIOrdersInterface::OnWake() {
    current.TakeLatest(this);
    WindowBase::OnWake();
    closeButton->onClick.Add(this, [this] { Close(); });
}

// ---- Opening and closing ----

bool UIOrdersInterface::Open(EntityBase* entity) {
    board = dynamic_cast<EntityBoard*>(entity);
    return board && WindowBase::Open();
}

std::function<void()> UIOrdersInterface::WayBack() {
    return [this, reopen = WayBackTo(board.Get()), order = selectedOrder] {
        reopen();
        if (IsOpened()) Refresh(order);
    };
}

bool UIOrdersInterface::TryOpen() {
    if (!board) return false;
    EntityRepairable* station = board->Station();
    int level = station ? station->GetUnlockLevel() : 0;
    if (Player::Current()->level() < level) {
        SoaringText::SayLevel(level);
        return false;
    }
    // Also when they don't fit: this window would close the offer of a larger storage.
    if (!board->GotRewards()) return true;
    board->TakeRewards();
    return false;
}

void UIOrdersInterface::OnOpen() {
    board->OnGenerateTasks.Add(this, &UIOrdersInterface::OnGenerateTasks);
    board->OnQuestComplete.Add(this, &UIOrdersInterface::OnQuestComplete);
    ShowList(-1);
    WindowBase::OnOpen();
}

void UIOrdersInterface::OnClose() {
    if (board) {
        board->OnGenerateTasks.Remove(this, &UIOrdersInterface::OnGenerateTasks);
        board->OnQuestComplete.Remove(this, &UIOrdersInterface::OnQuestComplete);
    }
    StopRoutines(this);
    selectedOrder = nullptr;
    WindowBase::OnClose();
}

void UIOrdersInterface::OnAnimatorFinish() {
    timerPanel->GetObject()->SetActive(false);
    detailPanel->GetObject()->SetActive(false);
    orderList->Clear();
}

// ---- The list ----

const std::vector<SharedQuest>& UIOrdersInterface::questList() {
    return board->Tasks;
}

int UIOrdersInterface::IndexOf(const SharedQuest& order) {
    auto place = order ? std::ranges::find(questList(), order) : questList().end();
    return place == questList().end() ? -1 : int(place - questList().begin());
}

void UIOrdersInterface::Refresh(const SharedQuest& order) {
    ShowList(IndexOf(order));
}

void UIOrdersInterface::OnGenerateTasks(EntityBoard*) {
    Refresh(selectedOrder);
}

void UIOrdersInterface::ShowList(int index) {
    StopRoutines(this, "LoadList");
    StartRoutine(this, LoadList(index), "LoadList");
}

Routine UIOrdersInterface::LoadList(int index) {
    isLoading = true;
    orderList->Clear();
    for (std::size_t i = 0; i < questList().size(); ++i) {
        orderList->Cell<UIOrderItem>(int(i))->Set(questList()[i]);
        co_await Seconds(0.01 / double(questList().size()));
    }
    isLoading = false;
    OnAllItemsLoad();
    SelectOrder(index);
}

int UIOrdersInterface::CurrentOrder() const {
    auto isOpen = [](const SharedQuest& order) { return order && order->time() <= 0; };
    auto isReady = [&](const SharedQuest& order) { return isOpen(order) && order->ready(); };
    const std::vector<SharedQuest>& orders = questList();
    auto found = std::ranges::find_if(orders, isReady);
    if (found == orders.end()) found = std::ranges::find_if(orders, isOpen);
    return found == orders.end() ? 0 : int(found - orders.begin());
}

void UIOrdersInterface::SelectOrder(const SharedQuest& order) {
    SelectOrder(IndexOf(order));
}

void UIOrdersInterface::SelectOrder(int index) {
    if (index < 0) index = CurrentOrder();
    SharedQuest order = Extensions::Get(questList(), index);
    if (!order) return;
    selected = index;
    selectedOrder = order;
    bool isWaiting = order->time() > 0;
    timerPanel->GetObject()->SetActive(isWaiting);
    detailPanel->GetObject()->SetActive(!isWaiting);
    isWaiting ? timerPanel->Init(order, index) : detailPanel->Init(order);
    for (GUIItem* item : orderList->ActiveItems())
        static_cast<UIOrderItem*>(item)->ShowSelected(item->index == index);
}
