#pragma once

#include "engine/base/Event.h"
#include "engine/interface/PointerEvents.h"
#include "engine/interface/Pressable.h"

class Toggle : public Pressable, public IPointerClick {
public:
    Event<bool> onChange;
    // Shown while it is on.
    Ref<SceneObject> mark;
    // Of the toggles below this object, one is on.
    Ref<SceneObject> group;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    bool IsOn() const { return isOn; }
    void SetOn(bool value);
    void OnPointerClick(PointerEvent& event) override;

private:
    bool isOn = false;
};
