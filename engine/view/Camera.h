#pragma once

#include "engine/base/Color.h"
#include "engine/scene/Component.h"
#include "engine/view/CameraMath.h"

// Looks at the world from its object. Several cameras draw one over the other, lower depths first.
class Camera : public Component {
public:
    bool orthographic = false;
    // Vertical, in degrees.
    float fieldOfView = 60;
    float orthographicSize = 5;
    float nearDistance = 0.3f;
    int depth = 0;
    // Of the first camera of a frame.
    Color background = Color::Black();
    // Bit i set: objects on layer i are seen.
    int layers = -1;

    // The running camera whose object has the tag "MainCamera", else the first.
    static Camera* Main();

    void Fields(FieldVisitor& fields) override;
    void OnEnabled() override;
    void OnDisabled() override;

    CameraMath Math() const;
    // Screen points are pixels from the bottom left, their z is the depth ahead of the camera.
    Vector3 WorldToScreen(const Vector3& point) const { return Math().WorldToScreen(point); }
    Ray ScreenRay(Vector2 point) const { return Math().ScreenRay(point); }
};
