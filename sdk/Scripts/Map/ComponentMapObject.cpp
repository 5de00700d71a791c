#include "sdk/Scripts/Map/ComponentMapObject.h"

#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/Tools/VectorExtensions.h"

std::optional<Vector3> ComponentMapObject::GetSize(const EntityData* row) {
    auto* settings = row ? row->GetSettings<ComponentMapObjectSettings>() : nullptr;
    return settings ? std::optional(settings->Size) : std::nullopt;
}

std::optional<Bounds> ComponentMapObject::GetBounds(const EntityData* row, const Vector3& position,
                                                    bool isFlipped) {
    std::optional<Vector3> size = GetSize(row);
    return size ? std::optional(Bounds(position, Extensions::FlipXZ(*size, isFlipped))) : std::nullopt;
}

std::optional<Bounds> ComponentMapObject::GetBounds(const EntityBase* entity, bool isFlipped) {
    return entity ? GetBounds(entity->EntityData(), entity->ViewObjectPosition(), isFlipped) : std::nullopt;
}
