#include "sdk/Scripts/Items/StorageExtension.h"

#include "game/Scripts/Payment.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/UIDialog.h"
#include "sdk/Scripts/Localization/Language.h"

StorageExtension::StorageExtension(PlayerItems* items, PlayerItems::Storage* storage)
    : Current(storage->CurrentAmount()),
      Max(storage->Size()),
      NextSize(storage->NextSize()),
      Price(storage->UpgradePrice()),
      VideoReward(Payment::GetVideoReward(Payment::GetResourceShortage(Price))),
      items(items),
      storage(storage->shared_from_this()) {}

void StorageExtension::Show() const {
    UIDialog::Parts parts{UIDialog::StorageProgressbar(Current, Max)};
    if (storage->CanUpgrade()) {
        parts.push_back(UIDialog::ItemListBuy(Language::Get("storage_upgrade", {std::to_string(NextSize)}),
                                              Price, [offer = *this] { offer.ShowAgain(); }));
        if (VideoReward) parts.push_back(UIDialog::VideoButton(VideoReward));
        parts.push_back(UIDialog::ButtonConfirm([offer = *this] { offer.Upgrade(); }));
    }
    GUIManager::KeepWork([&parts] { UIDialog::Show(Language::Get("storage"), parts); });
}

void StorageExtension::Upgrade() const {
    if (!storage->CanUpgrade() || storage->TryUpgrade() || !items) return;
    Payment::PurchaseShortage(
        storage->UpgradePrice(), StatisticTag::SLOTBUY, [offer = *this] { offer.ShowAgain(); }, {},
        items->GetObject());
}

void StorageExtension::ShowAgain() const {
    if (items) items->ExtendStorage(storage.get());
}
