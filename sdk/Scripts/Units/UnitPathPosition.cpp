#include "sdk/Scripts/Units/UnitPathPosition.h"

#include "engine/base/Random.h"
#include "engine/scene/SceneObject.h"

void UnitPathPosition::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("Size", Size)("Wait", Wait)("StateChance", StateChance)("States", States);
}

Vector3 UnitPathPosition::Center() const {
    return GetObject()->Position();
}

Vector3 UnitPathPosition::GetRandomPoint(bool local, const SceneObject* target) const {
    float x = (Random::Value() - 0.5f) * Size.x;
    float z = (Random::Value() - 0.5f) * Size.y;
    return GetPoint(local, target, {x, 0, z});
}

Vector3 UnitPathPosition::GetPoint(bool local, const SceneObject* target, const Vector3& offset) const {
    if (local && !target) return offset;
    Vector3 point = GetObject()->ToWorld(offset);
    return local ? target->ToLocal(point) : point;
}
