#include "game/Scripts/GUI/Windows/Trader/UINewFestivalInterface.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/interface/Button.h"
#include "engine/interface/Label.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Sprite.h"
#include "game/Scripts/GUI/Windows/Production/UIProgressInterface.h"
#include "game/Scripts/GUI/Windows/Trader/FestivalBoxItem.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/GUI/GUIList.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/GroupLayoutPool.h"
#include "sdk/Scripts/GUI/TabItem.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"
#include "sdk/Scripts/User/Player.h"

namespace {

constexpr int tabCount = 2;
constexpr int daySeconds = 86'400;

}  // namespace

void UINewFestivalInterface::Fields(FieldVisitor& fields) {
    WindowBase::Fields(fields);
    fields("title", title)("header", header)("bottomMessage", bottomMessage);
    fields("bottomSubmessage", bottomSubmessage)("buttonText", buttonText);
    fields("buttonIconCount", buttonIconCount)("buttonItemPanel", buttonItemPanel);
    fields("actionButton", actionButton)("closeButton", closeButton)("itemList", itemList);
    fields("tabs", tabs)("tabImages", tabImages);
}

void UINewFestivalInterface::OnWake() {
    current.TakeLatest(this);
    WindowBase::OnWake();
    actionButton->onClick.Add(this, &UINewFestivalInterface::DoAction);
    closeButton->onClick.Add(this, [this] { Close(); });
}

// ---- Opening and closing ----

bool UINewFestivalInterface::Open(EntityBase* entity) {
    Trader = dynamic_cast<EntityTrader*>(entity);
    if (!Trader) return false;
    if (!Trader->IsAvailable()) {
        ShowTrip();
        return false;
    }
    if (!IsOpened() && !WindowBase::Open()) return false;
    Refresh();
    return true;
}

void UINewFestivalInterface::ShowTrip() {
    auto* progress = GUIManager::GetWindow<UIProgressInterface>();
    if (!progress) return;
    auto speedUp = [this, trader = Trader] {
        if (!trader) return;
        trader->SellSpeedup();
        // Otherwise he is still on his way, or the bank is open.
        if (trader->IsAvailable()) Open(trader);
    };
    progress->Open(Trader->NextAvailable(), Trader->NextAvailableDuration(),
                   Extensions::CapitalLocalize(Trader->name()), speedUp,
                   [trader = Trader] { return trader ? trader->SellSpeedupPrice() : 0; });
}

std::function<void()> UINewFestivalInterface::WayBack() {
    return WayBackTo(Trader);
}

void UINewFestivalInterface::OnOpen() {
    WindowBase::OnOpen();
    Player::Current()->Items->ItemsUpdatedEvent.Add(this, &UINewFestivalInterface::ItemUpdate);
    TabItem::onClick.Add(this, &UINewFestivalInterface::OnTabClicked);
    if (Trader) Trader->OnStockChanged.Add(this, &UINewFestivalInterface::Refresh);
    ShowTabs();
}

void UINewFestivalInterface::OnClose() {
    StopRoutines(this);
    Player::Current()->Items->ItemsUpdatedEvent.Remove(this, &UINewFestivalInterface::ItemUpdate);
    TabItem::onClick.Remove(this, &UINewFestivalInterface::OnTabClicked);
    if (Trader) Trader->OnStockChanged.Remove(this, &UINewFestivalInterface::Refresh);
    WindowBase::OnClose();
}

// ---- Tabs ----

void UINewFestivalInterface::ShowTabs() {
    for (int i = 0; i < tabCount; ++i) {
        auto tab = tabs->Cell<TabItem>(i);
        tab->Init(Extensions::Get(tabImages, i), 0, i == int(mode), i);
    }
}

void UINewFestivalInterface::OnTabClicked(int tab) {
    // Other windows have tabs too.
    if (!IsOpened() || tab < 0 || tab >= tabCount || tab == int(mode)) return;
    mode = Mode(tab);
    ShowTabs();
    Refresh();
}

// ---- What it shows ----

void UINewFestivalInterface::Refresh() {
    StopRoutines(this);
    IgnoreQuickTap();
    itemList->Clear();
    if (!Trader) return;
    mode == Mode::Buy ? RefreshBuy() : RefreshSell();
}

void UINewFestivalInterface::ShowTexts(const char* titleTag, const char* headerTag, const char* messageTag,
                                       const char* buttonTag) {
    title->text = Language::Get(titleTag);
    header->text = Language::Get(headerTag);
    bottomMessage->text = Language::Get(messageTag);
    bottomSubmessage->text.clear();
    buttonText->text = Language::Get(buttonTag);
}

void UINewFestivalInterface::RefreshBuy() {
    ShowTexts("traderBuyTitle", "traderBuyHeader", "traderBuyBottom", "traderBuySpeedup");
    auto cell = [this, next = 0]() mutable { return itemList->Cell<FestivalBoxItem>(next++); };
    for (const EntityTrader::SharedOffer& offer : Trader->Items()) cell()->ShowBuy(offer);
    cell()->ShowSlotBuy(false);
    actionButton->GetObject()->SetActive(true);
    buttonItemPanel->SetActive(true);
    StartRoutine(this, CountDownToRestock(Clocks::GetClosestHour(Trader->RestockHours)));
}

void UINewFestivalInterface::RefreshSell() {
    bool isAway = !Trader->IsAvailable();
    buttonItemPanel->SetActive(isAway);
    if (isAway) {
        ShowTexts("traderSellTitle", "traderSellHeader", "traderSellBottom", "traderSellSpeedup");
        actionButton->GetObject()->SetActive(true);
        StartRoutine(this, CountDownTrip(Trader->NextAvailable()));
        return;
    }
    exportItemArray.resize(std::size_t(std::max(0, Trader->MaxSellItems())));
    int place = 0;
    auto cell = [&] { return itemList->Cell<FestivalBoxItem>(place++); };
    for (const SharedItem& coins : Trader->Reward) cell()->ShowCoin(coins);
    while (place < int(exportItemArray.size())) {
        FitToHolding(place);
        const SharedItem& stack = exportItemArray[std::size_t(place)];
        stack ? cell()->ShowLoaded(stack) : cell()->ShowEmpty();
    }
    cell()->ShowSlotBuy(true);
    ItemList goods = exportItemList();
    ShowTexts("traderSellTitle", "traderSellHeader", goods.empty() ? "traderSellEmpty" : "traderSellTime",
              "traderDoSell");
    if (!goods.empty()) bottomSubmessage->text = Clocks::SecToTime(float(Trader->GetWaitTime(goods)));
    actionButton->GetObject()->SetActive(!goods.empty());
}

// Other places may hold the same goods.
void UINewFestivalInterface::FitToHolding(int place) {
    SharedItem& stack = exportItemArray[std::size_t(place)];
    if (!stack) return;
    int left = Player::Current()->Items->ItemCount(stack->id());
    for (int before = 0; before < place; ++before) left -= ItemInListCount(before, stack);
    stack->Count = std::min(stack->Count, left);
    if (stack->Count <= 0) stack = nullptr;
}

void UINewFestivalInterface::ShowGems(float secondsLeft, int gems) {
    bottomSubmessage->text = Clocks::SecToTime(secondsLeft);
    buttonIconCount->text = std::to_string(gems);
}

Routine UINewFestivalInterface::CountDownToRestock(int hour) {
    // The stock itself is renewed with the next save. Until then a single hour stays reached.
    bool isRefreshed = Player::Current()->IsTimeReachedNow(hour);
    do {
        int left = int((hour * 3600 - Clocks::time % daySeconds + daySeconds) % daySeconds);
        ShowGems(float(left), Trader->BuySpeedupPrice());
        co_await Seconds(1);
    } while (isRefreshed || !Player::Current()->IsTimeReachedNow(hour));
    Refresh();
}

Routine UINewFestivalInterface::CountDownTrip(std::int64_t end) {
    while (Clocks::time < end) {
        ShowGems(float(end - Clocks::time), Trader->SellSpeedupPrice());
        co_await Seconds(1);
    }
    Refresh();
}

// ---- What shall be sold ----

void UINewFestivalInterface::AddItem(const SharedItem& item, int index) {
    if (index >= int(exportItemArray.size())) exportItemArray.resize(std::size_t(index) + 1);
    exportItemArray[std::size_t(index)] = item->Count > 0 ? item : nullptr;
    Open(Trader);
}

void UINewFestivalInterface::RemoveItem(int index) {
    if (Extensions::IsInRange(exportItemArray, index)) exportItemArray[std::size_t(index)] = nullptr;
    Refresh();
}

ItemList UINewFestivalInterface::exportItemList() const {
    ItemList goods;
    std::ranges::copy_if(exportItemArray, std::back_inserter(goods),
                         [](const SharedItem& item) { return item != nullptr; });
    return goods;
}

int UINewFestivalInterface::ItemInListCount(const ItemData* row, const SharedItem& except) const {
    int count = 0;
    for (const SharedItem& item : exportItemArray) {
        if (item && item != except && item->Data() == row) count += item->Count;
    }
    // What was sold or used since then is still noted here.
    return row ? std::min(count, Player::Current()->Items->ItemCount(row->id)) : 0;
}

int UINewFestivalInterface::ItemInListCount(int position, const SharedItem& item) const {
    SharedItem held = Extensions::Get(exportItemArray, position);
    return held && *held == *item ? held->Count : 0;
}

bool UINewFestivalInterface::IsOneInList(const SharedItem& item) const {
    return std::ranges::count_if(exportItemArray,
                                 [&](const SharedItem& other) { return other && *other == *item; }) == 1;
}

void UINewFestivalInterface::ItemUpdate(int id, int change, StatisticTag) {
    int gone = -change;
    for (SharedItem& item : exportItemArray) {
        if (gone <= 0) return;
        if (!item || item->id() != id) continue;
        int taken = std::min(gone, item->Count);
        gone -= taken;
        // Whoever takes it may hold the stack itself.
        item = item->Count > taken ? Item::Make(id, item->Count - taken) : nullptr;
    }
}

void UINewFestivalInterface::DoAction() {
    if (!Trader) return;
    if (mode == Mode::Buy) {
        Trader->BuySpeedup();
    } else if (!Trader->IsAvailable()) {
        Trader->SellSpeedup();
        Close();
    } else if (Trader->Sell(exportItemList())) {
        exportItemArray.clear();
        Close();
    }
}
