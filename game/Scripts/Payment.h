#pragma once

#include <functional>

#include "sdk/Scripts/Items/Item.h"

class SceneObject;

// Takes a price from the player: at once when there is enough, otherwise through the bank for missing money,
// or through an offer to buy missing goods for gems. One of the two actions runs, now or when the player has
// decided.
class Payment {
public:
    using Action = std::function<void()>;

    static void Pay(const ItemList& price, StatisticTag tag, Action onAccept = {}, Action onDecline = {},
                    SceneObject* source = nullptr);
    static void Pay(const SharedItem& item, StatisticTag tag, Action onAccept = {}, Action onDecline = {},
                    SceneObject* source = nullptr) {
        Pay(ItemList{item}, tag, std::move(onAccept), std::move(onDecline), source);
    }
    // The player gets the price back when what was paid for fails, or answers that it isn't wanted any more.
    // Once it has begun it mustn't fail: whoever is told of it may.
    static void PayFor(const ItemList& price, StatisticTag tag, std::function<bool()> begin,
                       SceneObject* source = nullptr);
    // The same for what is part of a larger payment.
    static void BeginPaid(const ItemList& price, StatisticTag tag, const std::function<bool()>& begin);
    // Buys what is missing of the list for gems and puts it into storage; takes nothing else.
    static void PurchaseShortage(const ItemList& items, StatisticTag tag, Action onAccept = {},
                                 Action onDecline = {}, SceneObject* source = nullptr);

    // In gems.
    static int GetHardPrice(const SharedItem& item);
    static int GetHardPrice(const ItemList& items);
    static int GetShortageHardPrice(const ItemList& items) {
        return GetHardPrice(GetResourceShortage(items));
    }
    // New stacks of what the player lacks.
    static ItemList GetResourceShortage(const ItemList& price);
    // What a video may bring of a shortage: one of its first goods. Money is never given so.
    static SharedItem GetVideoReward(const ItemList& shortage);

    // True until half a second after gems were taken here.
    static bool DidPaid();
};
