#pragma once

#include <optional>

#include "sdk/Scripts/Entities/Components/ComponentBase.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"
#include "sdk/Scripts/Map/ComponentMapObjectSettings.h"

class ComponentMapObject : public ComponentBase<ComponentMapObjectSettings, ComponentMapObjectData> {
public:
    std::string NameShort() const override { return "MAP"; }
    std::string NameFull() const override { return "Map Object"; }

    static std::optional<Vector3> GetSize(const EntityData* row);
    static std::optional<Bounds> GetBounds(const EntityData* row, const Vector3& position, bool isFlipped);
    static std::optional<Bounds> GetBounds(const EntityBase* entity, bool isFlipped);
};
