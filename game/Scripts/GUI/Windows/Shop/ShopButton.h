#pragma once

#include "engine/base/Static.h"
#include "engine/scene/Component.h"

class Button;

// Where others find the button that opens the shop.
class ShopButton : public Component {
public:
    static Ref<ShopButton> Instance() { return current; }

    Ref<::Button> Button;

    void OnWake() override;

private:
    inline static ::Instance<ShopButton> current;
};
