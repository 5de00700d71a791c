#pragma once

#include "engine/scene/Component.h"

class Area;
class Label;

// What an area costs.
class ZoneTag : public Component {
public:
    // The one above it when none is authored.
    Ref<Area> owner;
    Ref<Label> price;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void Start() override { Apply(); }
    void Update() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void Set(Area* area);
    void Apply();

private:
    // The price may follow from what was bought before.
    void OnUnlocked(Area*, bool) { Apply(); }
};
