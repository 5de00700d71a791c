#pragma once

#include "sdk/Scripts/GUI/WindowBase.h"

class Button;
class Image;
class Label;

// Windows of the tourists' quarter. Upgrades have no effect yet: only the close button acts.
class UIHotelInterface : public WindowBase {
public:
    Ref<Button> closeButton;
    Ref<Button> upgradeButton;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void CloseWindow() { Close(); }
    void UpgradeHotel() {}
};

class UIUpgradeHotelInterface : public UIHotelInterface {};

class UITouristInShopInterface : public WindowBase {};

class UIUpgradeTouristShopInterface : public WindowBase {
public:
    Ref<Button> closeButton;
    Ref<Button> touristButton;
    Ref<Button> coinsButton;
    Ref<Button> expirienceButton;
    Ref<Button> serviceTimeButton;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void CloseWindow() { Close(); }
    void AddTourist() {}
    void AddCoins() {}
    void AddExpirience() {}
    void ReduceServiceTime() {}
};

// A row in a list of tourists.
class TouristLine : public Component {
public:
    Ref<Label> touristName;
    Ref<Label> touristStatus;
    Ref<Image> touristAvatar;
    Ref<Image> touristTaskFirst;
    Ref<Image> touristTaskFirstStatus;
    Ref<Image> touristTaskSecond;
    Ref<Image> touristTaskSecondStatus;

    void Fields(FieldVisitor& fields) override;
    void Init() {}
};
