#pragma once

#include "sdk/Scripts/Units/Unit.h"

class BoxCollider;
class MapObject;

// An animal or figure that wanders about in the yard of its building.
class YardUnit : public Unit {
public:
    // Where it wanders by itself: an object with a walk path or a box.
    Ref<SceneObject> AutomaticWalkTarget;
    // Its entity's row says how fast it really is.
    float speed = 1;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void Start() override;

    float GetSpeed() const override;
    float GetHalfSize() const override;

    // The yard's ground. The way comes from its walk path, so there is nothing to do.
    void Set(const Vector3& center, float width, float height);
    // It stops for a moment, and its building is tapped.
    void OnTap();

private:
    float RowValue(const char* name) const;

    Ref<BoxCollider> collider;
    Ref<MapObject> view;
};
