#pragma once

#include "sdk/Scripts/GUI/WindowBase.h"
#include "sdk/Scripts/Localization/StringLocale.h"

class Button;
class EntityPort;
class FlyingShip;
class GroupLayoutPool;

// What the port's next orders ask for.
class UISpeedUpPortInterface : public WindowBase {
public:
    Ref<Button> closeButton;
    Ref<Button> extendButton;
    Ref<GroupLayoutPool> nextOrders;
    Ref<EntityPort> port;
    // Said in place of the window.
    StringLocale localeKey{"boat_comes"};

    static void Show(FlyingShip* ship);

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void Init();
    void SetNextOrder();
    void CloseWindow() { Close(); }
    void SpeedUp() { Close(); }
};
