#pragma once

#include "sdk/Scripts/GUI/WindowBase.h"

class Button;

// The hotel of the tourists' quarter. Upgrades have no effect yet: only the close button acts.
class UIHotelInterface : public WindowBase {
public:
    Ref<Button> closeButton;
    Ref<Button> upgradeButton;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void CloseWindow() { Close(); }
    void UpgradeHotel() {}
};
