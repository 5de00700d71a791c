#pragma once

#include "engine/scene/Component.h"

class Area;
class EntityModeSwitcher;

// Shows mode 1 of a model while its land is open, and mode 0 while it is closed.
class EntityModeSwitcherArea : public Component {
public:
    Ref<EntityModeSwitcher> Switcher;
    Ref<::Area> Area;

    void Fields(FieldVisitor& fields) override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void OnUnlocked(bool isUnlocked);
};
