#pragma once

#include <span>

#include "engine/base/Quaternion.h"
#include "engine/base/Ray.h"

// Where things of the world appear on the screen, and the way back. Screen points are pixels from the bottom
// left corner, viewport points shares of the screen (0 to 1); their z is the depth ahead of the camera.
struct CameraMath {
    Vector3 position;
    Quaternion rotation;
    Vector2 screenSize{1, 1};
    bool orthographic = false;
    // Vertical, in degrees.
    float fieldOfView = 60;
    // Half of the height that an orthographic camera sees, in units of the world.
    float orthographicSize = 5;
    float nearDistance = 0.3f;

    Vector3 WorldToScreen(const Vector3& point) const;
    // Puts the place on the screen where the point was; for many points in less time.
    void ToScreen(std::span<Vector3> points) const;
    // Starts at the near distance.
    Ray ScreenRay(Vector2 screenPoint) const;
    Ray ViewportRay(Vector2 viewportPoint) const;
    // The size of one pixel at that depth, in units of the world.
    float WorldPerPixel(float depth) const;
};
