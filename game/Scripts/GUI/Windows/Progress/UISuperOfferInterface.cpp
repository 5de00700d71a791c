#include "game/Scripts/GUI/Windows/Progress/UISuperOfferInterface.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/interface/Button.h"
#include "engine/interface/Label.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/EnhancedButton.h"
#include "game/Scripts/GUI/MainSlider.h"
#include "game/Scripts/GUI/SpecialOffers.h"
#include "game/Scripts/GUI/UIMainInterface.h"
#include "sdk/Scripts/Bank/IAPWrapper.h"
#include "sdk/Scripts/Bank/VirtualGood.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Items/Item.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Tools/Clocks.h"

void UISuperOfferInterface::Fields(FieldVisitor& fields) {
    WindowBase::Fields(fields);
    fields("buyNowButton", buyNowButton)("closeButton", closeButton)("timeText", timeText);
    fields("saleValueText", saleValueText)("oldPrice", oldPrice)("newPrice", newPrice);
    fields("salePercent", salePercent)("slider", slider);
    fields("CoinObjects", CoinObjects)("GemObjects", GemObjects);
}

void UISuperOfferInterface::Show(const OfferType& offer) {
    auto* window = GUIManager::GetWindow<UISuperOfferInterface>();
    if (!window || window->IsOpened()) return;
    if (!offer.myGood() || !offer.baseGood())
        return Log::Error("The bank has no bundles for the offer " + offer._tag);
    window->myOffer = &offer;
    window->Open();
}

void UISuperOfferInterface::OnOpen() {
    buyNowButton->onClick.Add(this, &UISuperOfferInterface::BuyDiamondsNow);
    closeButton->onClick.Add(this, [this] { Close(); });
    const std::int64_t left = SpecialOffers::offertime - Clocks::time;
    slider->SetValue(Share(left));
    ShowTime(left);
    const VirtualGood* good = myOffer->myGood();
    const VirtualGood* base = myOffer->baseGood();
    saleValueText->text = std::to_string(good->amount());
    oldPrice->text = base->price();
    newPrice->text = good->price();
    salePercent->text = Language::Get("offer_sale", {std::to_string(myOffer->sale())});
    const bool areGems = good->id == Item::GemId();
    for (const Ref<SceneObject>& object : CoinObjects) object->SetActive(!areGems);
    for (const Ref<SceneObject>& object : GemObjects) object->SetActive(areGems);
    _tm = 0.5f;
    WindowBase::OnOpen();
}

void UISuperOfferInterface::OnClose() {
    myOffer = nullptr;
    buyNowButton->onClick.Clear();
    closeButton->onClick.Clear();
    if (UIMainInterface* hud = UIMainInterface::MainInterface)
        hud->SpecialOfferButton->GetComponent<EnhancedButton>()->Pump();
    WindowBase::OnClose();
}

float UISuperOfferInterface::Share(std::int64_t seconds) const {
    return float(seconds) / float(std::max(1, myOffer->offerTime));
}

void UISuperOfferInterface::ShowTime(std::int64_t seconds) {
    timeText->text = Language::Get(locale_key, {Clocks::SecToTime(float(seconds))});
}

void UISuperOfferInterface::Update() {
    if (!myOffer || (_tm -= Time::Delta()) > 0) return;
    _tm = 0.5f;
    const std::int64_t left = std::max<std::int64_t>(0, SpecialOffers::offertime - Clocks::time);
    slider->SetAnimated(Share(left), 0.5f, Easing::easeInOutElastic);
    ShowTime(left);
    if (left == 0) Close();
}

void UISuperOfferInterface::BuyDiamondsNow() {
    const VirtualGood* good = myOffer ? myOffer->myGood() : nullptr;
    const std::string tag = good ? good->tag() : "";
    Close();
    if (!good) return Log::Error("offer is null");
    IAPWrapper::Purchase(tag);
}
