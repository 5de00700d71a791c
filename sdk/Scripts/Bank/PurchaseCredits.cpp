#include "sdk/Scripts/Bank/PurchaseCredits.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "engine/base/Log.h"
#include "sdk/Scripts/Bank/VirtualGood.h"
#include "sdk/Scripts/Config/BankBundles.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/User/Player.h"

namespace {

struct Credit {
    std::string sku;
    std::function<void()> onStored;
    bool isRecorded = false;
    bool isCredited = false;
};

std::vector<Credit> credits;

// A cloud copy is shown in the current player's place, under its user id, and nothing is saved until the
// player decides for it.
bool IsPreview(const Player& player) {
    if (player.IsOwnProfile()) return false;
    bool canSave = true;
    Player::CanSave(canSave);
    return !canSave;
}

}  // namespace

void PurchaseCredits::Add(const std::string& sku, std::function<void()> onStored) {
    if (!BankBundles::getBySKU(sku)) {
        Log::Error("Not found good for " + sku);
        return;
    }
    credits.push_back({sku, std::move(onStored)});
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
    for (auto credit = next(); credit != credits.end(); credit = next()) {
        credit->isCredited = true;
        bool isRecorded = std::exchange(credit->isRecorded, true);
        std::string sku = credit->sku;
        VirtualGood* good = BankBundles::getBySKU(sku);
        player->Items->AddItem(good->id, good->amount(), nullptr, StatisticTag::PURCHASE,
                               ProcessMethod::NoCheck);
        GUIManager::CloseAllWindows(false);
        if (!isRecorded) BankBundles::AddBuy(sku);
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
    for (const Credit& credit : stored) {
        if (credit.onStored) credit.onStored();
    }
}

void PurchaseCredits::OnReload() {
    for (Credit& credit : credits) credit.isCredited = false;
}

void PurchaseCredits::Clear() {
    credits.clear();
}
