#include "game/Scripts/GUI/SpecialOffers.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/base/Numbers.h"
#include "engine/base/Time.h"
#include "engine/interface/Button.h"
#include "game/Scripts/GUI/UIMainInterface.h"
#include "game/Scripts/GUI/Windows/Progress/UISuperOfferInterface.h"
#include "sdk/Scripts/Bank/StoreService.h"
#include "sdk/Scripts/Bank/VirtualGood.h"
#include "sdk/Scripts/Config/BankBundles.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/User/Player.h"
#include "sdk/Scripts/User/PlayerData.h"

namespace {
constexpr const char* section = "offers";
}

void OfferType::Fields(FieldVisitor& fields) {
    fields("tag", _tag)("baseTag", _baseTag)("LevelStart", LevelStart)("offerTime", offerTime);
    fields("Cooldown", Cooldown)("CheckPays", CheckPays)("minPays", minPays)("maxPays", maxPays);
}

VirtualGood* OfferType::myGood() const {
    return BankBundles::getByTag(_tag);
}
VirtualGood* OfferType::baseGood() const {
    return BankBundles::getByTag(_baseTag);
}

int OfferType::sale() const {
    const VirtualGood* good = myGood();
    const VirtualGood* base = baseGood();
    return good && base ? RoundEven(100 - good->_price / base->_price * 100) : 0;
}

void SpecialOffers::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("offers", offers);
}

void SpecialOffers::Start() {
    Player::OnLoaded.Add(this, &SpecialOffers::OnPlayerLoad);
    Player::OnLevelUp.Add(this, &SpecialOffers::LevelUp);
    PlayerItems::OnGlobalPurchased.Add(this, &SpecialOffers::OnGlobalPurchased);
    PlayerData::SerializationSubscribe<JsonObject>(section, this, &SpecialOffers::Save, &SpecialOffers::Load);
    UIMainInterface::MainInterface->SpecialOfferButton->onClick.Add(this, &SpecialOffers::ShowOffer);
    ReFreshUI();
}

void SpecialOffers::OnDestroy() {
    if (UIMainInterface* hud = UIMainInterface::MainInterface) hud->SpecialOfferButton->onClick.Clear();
}

// ---- Which offer runs ----

bool SpecialOffers::active() const {
    return Offer && offertime >= Clocks::time && Clocks::time >= timeout;
}

const OfferType* SpecialOffers::FindOffer() const {
    if (!StoreService::Get()) return nullptr;
    const int spent = BankBundles::BuySum();
    const int level = Player::Current()->level();
    auto found = std::ranges::find_if(offers, [&](const OfferType& offer) {
        if (offer.CheckPays && (spent < offer.minPays || spent > offer.maxPays)) return false;
        // Its own pause begins where the last one ended.
        return offer.LevelStart <= level && (timeout < 1 || Clocks::time - offer.Cooldown >= timeout);
    });
    return found == offers.end() ? nullptr : &*found;
}

void SpecialOffers::RefreshOffers(bool pIsOn) {
    if (!offers.empty())
        timeout = Clocks::Limited(timeout, std::ranges::max(offers, {}, &OfferType::Cooldown).Cooldown);
    if (timeout < Clocks::time && !active() && pIsOn) {
        Offer = FindOffer();
        if (Offer) StartOffer(*Offer);
    }
    ReFreshUI();
    _tm = 0.5f;
}

void SpecialOffers::StartOffer(const OfferType& offer) {
    Offer = &offer;
    // One that was begun before the game was closed goes on.
    offertime = offertime < Clocks::time ? Clocks::time + offer.offerTime
                                         : Clocks::Limited(offertime, offer.offerTime);
    timeout = -1;
    ReFreshUI();
}

void SpecialOffers::StopOffer() {
    if (Offer) {
        offertime = -1;
        timeout = Clocks::time + Offer->Cooldown;
        Offer = nullptr;
    }
    ReFreshUI();
    _tm = 0.5f;
}

void SpecialOffers::Update() {
    if (_tm > 0) _tm -= Time::Delta();
    if (_tm > 0) return;
    if (Offer) {
        _tm = 0.5f;
        if (offertime < Clocks::time) return StopOffer();
        ReFreshUI();
    } else if (timeout >= 1) {
        RefreshOffers(true);
        if (!Offer) _tm = 2;
    } else {
        _tm = 1000;
    }
}

void SpecialOffers::ReFreshUI() {
    UIMainInterface* hud = UIMainInterface::MainInterface;
    if (!hud) return;
    const bool isShown = active() && Player::Active() == Player::Current();
    hud->RefreshOfferButton(isShown);
    if (isShown) hud->UpdateOfferTime(offertime - Clocks::time);
}

void SpecialOffers::ShowOffer() {
    if (!active()) return ReFreshUI();
    UISuperOfferInterface::Show(*Offer);
}

void SpecialOffers::OnPlayerLoad(Player* player, bool) {
    RefreshOffers(player->IsCurrent());
}
void SpecialOffers::LevelUp(Player* player) {
    RefreshOffers(player->IsCurrent());
}
void SpecialOffers::OnGlobalPurchased(const VirtualGood* good) {
    if (active() && good == Offer->myGood()) StopOffer();
}

// ---- The profile ----

JsonObject SpecialOffers::Save(Player* player) const {
    if (!player->IsCurrent()) return nullptr;
    JsonObject data;
    if (timeout > 0) data.Set("to", std::int64_t(timeout));
    if (offertime > 0) data.Set("ot", std::int64_t(offertime));
    return data;
}

void SpecialOffers::Load(Player* player, const JsonObject& data) {
    if (!player->IsCurrent()) return;
    auto read = [&data](const char* key) {
        return data.ContainsKey(key) ? JSONHelper::Get<std::int64_t>(data, key, 0) : -1;
    };
    offertime = read("ot");
    timeout = read("to");
    // Another town's must not end here, and begin a pause.
    if (!active()) Offer = nullptr;
    RefreshOffers(true);
}
