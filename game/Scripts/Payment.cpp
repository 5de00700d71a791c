#include "game/Scripts/Payment.h"

#include "engine/base/Log.h"

void Payment::PurchaseShortage(const ItemList&, StatisticTag, std::function<void()>, std::function<void()>,
                               SceneObject*) {
    Pending("Payment::PurchaseShortage");
}
