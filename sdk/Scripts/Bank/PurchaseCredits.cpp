#include "sdk/Scripts/Bank/PurchaseCredits.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "engine/base/Log.h"
#include "engine/base/Static.h"
#include "engine/device/Digest.h"
#include "engine/device/Preferences.h"
#include "sdk/Scripts/Bank/VirtualGood.h"
#include "sdk/Scripts/Config/BankBundles.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/User/Player.h"
#include "sdk/Scripts/User/PlayerValue.h"

namespace {

struct Credit {
    std::string sku;
    std::string transaction;
    std::function<void()> onStored;
    bool isCredited = false;
};

Static<std::vector<Credit>> credits;

// A cloud copy is shown in the current player's place, under its user id, and nothing is saved until the
// player decides for it.
bool IsPreview(const Player& player) {
    if (player.IsOwnProfile()) return false;
    bool canSave = true;
    Player::CanSave(canSave);
    return !canSave;
}

// The note lies in the save that holds the goods, and friends who visit get to see it.
void Note(const Credit& credit, PlayerValue& value) {
    const VirtualGood* good = BankBundles::getBySKU(credit.sku);
    PlayerValue::PurchaseData purchase;
    purchase.addParams("", Digest::Md5(credit.transaction), credit.sku, good->_currency, good->_price);
    value.RegisterPurchase(std::move(purchase));
}

void Confirm(const Credit& credit) {
    if (credit.onStored) credit.onStored();
}

}  // namespace

void PurchaseCredits::Add(const std::string& sku, const std::string& transaction,
                          std::function<void()> onStored) {
    if (!BankBundles::getBySKU(sku)) {
        Log::Error("Not found good for " + sku);
        return;
    }
    auto same = std::ranges::find(credits, transaction, &Credit::transaction);
    if (!transaction.empty() && same != credits.end()) {
        same->onStored = std::move(onStored);
        return;
    }
    credits.push_back({sku, transaction, std::move(onStored)});
    Step();
}

void PurchaseCredits::Step() {
    if (credits.empty()) return;
    Player* player = Player::Current();
    if (!player || !player->Loaded() || IsPreview(*player)) return;
    // A credit leaves the list inside Save, or others join it in the events: look anew each time.
    auto next = [] {
        return std::find_if(credits.begin(), credits.end(), [](const Credit& credit) {
            return !credit.isCredited && BankBundles::getBySKU(credit.sku);
        });
    };
    PlayerValue* value = player->LifeTimeValue;
    for (auto credit = next(); credit != credits.end(); credit = next()) {
        const bool isNoted = !credit->transaction.empty() && value;
        if (isNoted && value->HasPurchase(credit->transaction)) {
            Credit stored = std::move(*credit);
            credits.erase(credit);
            Confirm(stored);
            continue;
        }
        if (isNoted) Note(*credit, *value);
        credit->isCredited = true;
        std::string sku = credit->sku;
        VirtualGood* good = BankBundles::getBySKU(sku);
        player->Items->AddItem(good->id, good->amount(), nullptr, StatisticTag::PURCHASE,
                               ProcessMethod::NoCheck);
        GUIManager::CloseAllWindows(false);
        player->Save();
        PlayerItems::OnGlobalPurchased(good);
    }
}

void PurchaseCredits::OnSaved() {
    std::vector<Credit> stored;
    for (std::size_t i = 0; i < credits.size();) {
        if (credits[i].isCredited) {
            stored.push_back(std::move(credits[i]));
            credits.erase(credits.begin() + std::ptrdiff_t(i));
        } else {
            ++i;
        }
    }
    if (stored.empty()) return;
    // A purchase that no save holds would be recorded again when it is delivered again.
    for (const Credit& credit : stored) BankBundles::AddBuy(credit.sku);
    Preferences::Flush();
    for (const Credit& credit : stored) Confirm(credit);
}

void PurchaseCredits::OnReload() {
    PlayerValue* value = Player::Current()->LifeTimeValue;
    for (Credit& credit : credits) {
        if (std::exchange(credit.isCredited, false) && value) value->ForgetPurchase(credit.transaction);
    }
}
