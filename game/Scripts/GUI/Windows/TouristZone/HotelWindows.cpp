#include "game/Scripts/GUI/Windows/TouristZone/HotelWindows.h"

#include "engine/base/Fields.h"
#include "engine/interface/Button.h"
#include "engine/interface/Image.h"
#include "engine/interface/Label.h"

void UIHotelInterface::Fields(FieldVisitor& fields) {
    WindowBase::Fields(fields);
    fields("closeButton", closeButton)("upgradeButton", upgradeButton);
}

void UIHotelInterface::OnWake() {
    WindowBase::OnWake();
    closeButton->onClick.Add(this, &UIHotelInterface::CloseWindow);
    upgradeButton->onClick.Add(this, &UIHotelInterface::UpgradeHotel);
}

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

void TouristLine::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("touristName", touristName)("touristStatus", touristStatus)("touristAvatar", touristAvatar);
    fields("touristTaskFirst", touristTaskFirst)("touristTaskFirstStatus", touristTaskFirstStatus);
    fields("touristTaskSecond", touristTaskSecond)("touristTaskSecondStatus", touristTaskSecondStatus);
}
