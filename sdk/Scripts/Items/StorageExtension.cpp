#include "sdk/Scripts/Items/StorageExtension.h"

#include "engine/base/Log.h"
#include "game/Scripts/Payment.h"

StorageExtension::StorageExtension(PlayerItems* items, PlayerItems::Storage* storage)
    : Current(storage->CurrentAmount()),
      Max(storage->Size()),
      Addition(storage->NextSize() - storage->Size()),
      NextSize(storage->NextSize()),
      Price(storage->UpgradePrice()),
      items(items),
      storage(storage->shared_from_this()) {
    for (const SharedItem& item : Price) {
        if (item->Category() != ItemCategory::Currency && items->ItemCount(item->id()) < item->Count) {
            VideoReward = Item::Make(item->id(), 1);
            break;
        }
    }
}

void StorageExtension::Show() const {
    Pending("UIDialog::Show");
}

void StorageExtension::Upgrade() const {
    if (!storage->CanUpgrade() || storage->TryUpgrade() || !items) return;
    auto showAgain = [items = items, storage = storage] {
        if (items) items->ExtendStorage(storage.get());
    };
    Payment::PurchaseShortage(storage->UpgradePrice(), StatisticTag::SLOTBUY, showAgain, {},
                              items->GetObject());
}
