#pragma once

#include "engine/interface/Button.h"

// Opens a window.
class QuitButton : public Button {
public:
    // The object that has the window.
    Ref<SceneObject> window;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
};
