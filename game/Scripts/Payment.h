#pragma once

#include <functional>

#include "sdk/Scripts/Items/Item.h"

class SceneObject;

// How every price in the game is paid.
class Payment {
public:
    // Buys what is missing of the list for gems and puts it into storage; takes nothing else.
    static void PurchaseShortage(const ItemList& items, StatisticTag tag, std::function<void()> onAccept,
                                 std::function<void()> onDecline = {}, SceneObject* source = nullptr);
};
