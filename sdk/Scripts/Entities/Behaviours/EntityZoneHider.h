#pragma once

#include "sdk/Scripts/Entities/EntityBase.h"

class Area;

// Stands on closed land and hides it. It goes when the land is opened.
class EntityZoneHider : public EntityBase {
public:
    Ref<Area> Owner;

    void Init() override;
    void Start() override;
    // Hears whether its land is open.
    void Suicide(bool unlocked);
};
