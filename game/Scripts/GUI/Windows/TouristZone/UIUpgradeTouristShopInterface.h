#pragma once

#include "sdk/Scripts/GUI/WindowBase.h"

class Button;

// Upgrades of the shop in the tourists' quarter have no effect yet: only the close button acts.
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
