#pragma once

#include "engine/scene/Component.h"
#include "game/Temp/TestFloatingUI.h"
#include "sdk/Scripts/Game/IClickable.h"

// A tap on its object, or the key Z, brings that widget into view.
class CameraFocusTest : public Component, public IClickable {
public:
    Ref<TestFloatingUI> ui;

    void Fields(FieldVisitor& fields) override;
    void Update() override;
    void OnTap() override;
};
