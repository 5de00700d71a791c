#pragma once

#include <vector>

#include "sdk/Scripts/GUI/WindowBase.h"

class Button;
class Label;
class MainSlider;
class OfferType;

// The special offer: what it costs, what it cost before, and how long it holds.
class UISuperOfferInterface : public WindowBase {
public:
    static constexpr const char* locale_key = "offer_left_time";

    Ref<Button> buyNowButton;
    Ref<Button> closeButton;
    Ref<Label> timeText;
    Ref<Label> saleValueText;
    Ref<Label> oldPrice;
    Ref<Label> newPrice;
    Ref<Label> salePercent;
    Ref<MainSlider> slider;
    // Only one of both is shown.
    std::vector<Ref<SceneObject>> CoinObjects;
    std::vector<Ref<SceneObject>> GemObjects;

    void Fields(FieldVisitor& fields) override;
    void Update() override;
    static void Show(const OfferType& offer);
    void BuyDiamondsNow();

protected:
    void OnOpen() override;
    void OnClose() override;

private:
    void ShowTime(std::int64_t seconds);
    float Share(std::int64_t seconds) const;

    const OfferType* myOffer = nullptr;
    // Until the next look at the clock.
    float _tm = -1;
};
