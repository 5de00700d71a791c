#include "game/Scripts/Payment.h"

#include <algorithm>
#include <cstdint>

#include "engine/base/Numbers.h"
#include "engine/base/Static.h"
#include "engine/scene/Hooks.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/Windows/Progress/UIBank.h"
#include "sdk/Scripts/Bank/GamePricing.h"
#include "sdk/Scripts/Bank/StoreService.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/UIDialog.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/User/Player.h"

namespace {

using Action = Payment::Action;

Static<bool> didPaid;
Static<RoutineHandle> payment;

PlayerItems& Items() {
    return *Player::Current()->Items;
}

void Run(const Action& action) {
    if (action) action();
}

Routine PayTimeout() {
    co_await Seconds(0.5);
    didPaid = false;
}

void DoPay() {
    didPaid = true;
    payment.Stop();
    payment = StartRoutine(Player::Current(), PayTimeout());
}

bool IsGems(const SharedItem& item) {
    return item->id() == Item::GemId();
}

SharedItem GemPrice(const ItemList& shortage) {
    return Item::Gems(Payment::GetHardPrice(shortage));
}

// False when the player lacks the gems: the bank is open then.
bool TakeGems(const SharedItem& gems, StatisticTag tag, SceneObject* source) {
    if (!Items().CanRemoveItem(gems)) {
        UIBank::ShowPage(gems->id(), tag);
        return false;
    }
    DoPay();
    Items().RemoveItem(gems, source, tag);
    GUIManager::ResumeWork();
    return true;
}

void ShowBuyDialog(const ItemList& shortage, const SharedItem& gems, Action onAccept, Action onDecline) {
    UIDialog::Parts parts{UIDialog::ItemList("", shortage)};
    if (SharedItem reward = Payment::GetVideoReward(shortage)) parts.push_back(UIDialog::VideoButton(reward));
    parts.push_back(UIDialog::ButtonDefault(Language::Get("paypopup_button"), std::move(onAccept), gems));
    GUIManager::KeepWork([&] {
        GUIManager::CloseAllWindows(false);
        UIDialog::Show(Language::Get("paypopup_title"), parts, onDecline);
    });
    // A lesson may have forbidden it.
    if (!GUIManager::IsWindowOpened<UIDialog>()) Run(onDecline);
}

}  // namespace

void Payment::Pay(const ItemList& asked, StatisticTag tag, Action onAccept, Action onDecline,
                  SceneObject* source) {
    const ItemList price = PlayerItems::SumUp(asked);
    if (price.size() == 1 && IsGems(price[0])) {
        if (TakeGems(price[0], tag, source)) {
            Run(onAccept);
        } else {
            Run(onDecline);
        }
        return;
    }
    ItemList shortage = GetResourceShortage(price);
    if (shortage.empty()) {
        Run(Items().RemoveItems(price, source, tag) ? onAccept : onDecline);
        return;
    }
    auto isCoins = [id = Item::CoinID()](const SharedItem& item) { return item->id() == id; };
    // Without a store the bank has none. They are sold for gems then, like goods.
    if (StoreService::Get() && std::ranges::any_of(shortage, isCoins)) {
        UIBank::ShowPage(Item::CoinID(), tag);
        return Run(onDecline);
    }
    // Gems aren't sold for gems: those of the price are paid with those for the missing goods.
    std::erase_if(shortage, IsGems);
    SharedItem gems = GemPrice(shortage);
    for (const SharedItem& item : price) {
        if (IsGems(item)) gems->Count = LimitToInt(std::int64_t(gems->Count) + item->Count);
    }
    if (shortage.empty()) {
        UIBank::ShowPage(gems->id(), tag);
        return Run(onDecline);
    }
    // The gems pay for what is missing, so only what the player has of the price is taken.
    auto accept = [=, origin = Ref(source)] {
        if (!TakeGems(gems, tag, origin)) return Run(onDecline);
        for (const SharedItem& item : price) {
            if (IsGems(item)) continue;
            int count = std::min(item->Count, Items().ItemCount(item->id()));
            if (count > 0) Items().RemoveItem(item->id(), count, origin, tag);
        }
        Run(onAccept);
    };
    ShowBuyDialog(shortage, gems, accept, onDecline);
}

void Payment::PayFor(const ItemList& price, StatisticTag tag, std::function<bool()> begin,
                     SceneObject* source) {
    auto onAccept = [price, tag, begin = std::move(begin)] { BeginPaid(price, tag, begin); };
    Pay(price, tag, onAccept, {}, source);
}

void Payment::BeginPaid(const ItemList& price, StatisticTag tag, const std::function<bool()>& begin) {
    bool isBegun = false;
    Hooks::Guard("What was paid for", nullptr, [&] { isBegun = begin(); });
    if (!isBegun) Items().AddItems(price, nullptr, tag, ProcessMethod::NoCheck);
}

void Payment::PurchaseShortage(const ItemList& items, StatisticTag tag, Action onAccept, Action onDecline,
                               SceneObject* source) {
    ItemList shortage = GetResourceShortage(items);
    if (shortage.empty()) return Run(onAccept);
    // Gems aren't sold for gems.
    std::erase_if(shortage, IsGems);
    if (shortage.empty()) {
        UIBank::ShowPage(Item::GemId(), tag);
        return Run(onDecline);
    }
    SharedItem gems = GemPrice(shortage);
    auto accept = [=, origin = Ref(source)] {
        if (!TakeGems(gems, tag, origin)) return Run(onDecline);
        Items().AddItems(shortage, nullptr, tag, ProcessMethod::NoCheck, DisplayType::Hidden);
        Run(onAccept);
    };
    ShowBuyDialog(shortage, gems, accept, onDecline);
}

ItemList Payment::GetResourceShortage(const ItemList& price) {
    ItemList shortage = Items().NotEnought(price);
    // As the price names them.
    std::ranges::reverse(shortage);
    return shortage;
}

SharedItem Payment::GetVideoReward(const ItemList& shortage) {
    auto goods = std::ranges::find_if(
        shortage, [](const SharedItem& item) { return item->Category() != ItemCategory::Currency; });
    return goods == shortage.end() ? nullptr : Item::Make((*goods)->id(), 1);
}

int Payment::GetHardPrice(const SharedItem& item) {
    if (!item || !item->Data()) return 0;
    int coinValue = GamePricing::CoinPrice(item->Worth());
    bool isGoods = item->Category() != ItemCategory::None && item->Category() != ItemCategory::Currency;
    return std::max(coinValue, isGoods ? item->Count : 0);
}

int Payment::GetHardPrice(const ItemList& items) {
    std::int64_t sum = 0;
    for (const SharedItem& item : items) sum += GetHardPrice(item);
    return LimitToInt(sum);
}

bool Payment::DidPaid() {
    return didPaid;
}
