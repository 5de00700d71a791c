#include "game/Scripts/GUI/Windows/TouristZone/UIHotelInterface.h"

#include "engine/base/Fields.h"
#include "engine/interface/Button.h"

void UIHotelInterface::Fields(FieldVisitor& fields) {
    WindowBase::Fields(fields);
    fields("closeButton", closeButton)("upgradeButton", upgradeButton);
}

void UIHotelInterface::OnWake() {
    WindowBase::OnWake();
    closeButton->onClick.Add(this, &UIHotelInterface::CloseWindow);
    upgradeButton->onClick.Add(this, &UIHotelInterface::UpgradeHotel);
}
