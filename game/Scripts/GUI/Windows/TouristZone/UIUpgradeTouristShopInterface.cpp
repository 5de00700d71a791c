#include "game/Scripts/GUI/Windows/TouristZone/UIUpgradeTouristShopInterface.h"

#include "engine/base/Fields.h"
#include "engine/interface/Button.h"

void UIUpgradeTouristShopInterface::Fields(FieldVisitor& fields) {
    WindowBase::Fields(fields);
    fields("closeButton", closeButton)("touristButton", touristButton)("coinsButton", coinsButton);
    fields("expirienceButton", expirienceButton)("serviceTimeButton", serviceTimeButton);
}

void UIUpgradeTouristShopInterface::OnWake() {
    WindowBase::OnWake();
    closeButton->onClick.Add(this, &UIUpgradeTouristShopInterface::CloseWindow);
    touristButton->onClick.Add(this, &UIUpgradeTouristShopInterface::AddTourist);
    coinsButton->onClick.Add(this, &UIUpgradeTouristShopInterface::AddCoins);
    expirienceButton->onClick.Add(this, &UIUpgradeTouristShopInterface::AddExpirience);
    serviceTimeButton->onClick.Add(this, &UIUpgradeTouristShopInterface::ReduceServiceTime);
}
