#pragma once

#include "sdk/Scripts/Entities/EntityBase.h"

class ComponentJobQueueData;

// Its products are collected one after the other by taps.
class EntityCrafter : public EntityBase {
public:
    void Init() override;
    // True when a product was taken.
    static bool OnClick(ComponentJobQueueData* data, bool isSelf);
};
