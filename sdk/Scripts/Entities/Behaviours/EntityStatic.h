#pragma once

#include "sdk/Scripts/Entities/EntityBase.h"

class ComponentMapObjectData;

// A building that can't be moved. It is saved only when it doesn't stand where the town had it at first.
class EntityStatic : public EntityBase {
public:
    Ref<ComponentMapObjectData> Map;

    void Init() override;
    JsonObject Serialize() override;
};
