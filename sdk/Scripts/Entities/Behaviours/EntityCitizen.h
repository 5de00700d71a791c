#pragma once

#include "sdk/Scripts/Entities/EntityBase.h"

class TownUnit;

// Somebody of the town who walks about in it.
class EntityCitizen : public EntityBase {
public:
    Ref<TownUnit> Unit;

    void Init() override;
    void OnViewEnable() override;
    void StartMoving();
};
