#pragma once

#include <vector>

#include "sdk/Scripts/Tools/Pair.h"
#include "sdk/Scripts/Units/UnitAppearance.h"

// A rectangle on the ground where a unit may stop, placed, turned and scaled by its object.
class UnitPathPosition : public Component {
public:
    // Along the object's x and z.
    Vector2 Size{1, 1};
    // How long a unit waits before it comes here.
    FloatPair Wait{2, 4.5f};
    std::uint8_t StateChance = 0;
    std::vector<UnitAppearance::AnimationState> States;
    // An animal of the yard idles here.
    bool IsOccupied = false;

    void Fields(FieldVisitor& fields) override;

    Vector3 Center() const;
    // In the world, or with `local` beside the target's children; without a target beside the position's own.
    Vector3 GetRandomPoint(bool local, const SceneObject* target = nullptr) const;
    Vector3 GetPoint(bool local, const SceneObject* target, const Vector3& offset) const;
};
