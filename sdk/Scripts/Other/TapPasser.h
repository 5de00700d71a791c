#pragma once

#include "engine/scene/Component.h"
#include "sdk/Scripts/Game/IClickable.h"

class FieldVisitor;
class SceneObject;

// A tap on it is a tap on something else.
class TapPasser : public Component, public IClickable {
public:
    // Where whatever answers taps is looked for.
    Ref<SceneObject> Target;

    void Fields(FieldVisitor& fields) override;
    void OnTap() override;
};
