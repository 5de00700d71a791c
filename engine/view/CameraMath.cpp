#include "engine/view/CameraMath.h"

namespace {

// The town's camera looks from far away through a very narrow angle, so floats would lose whole pixels on the
// way.
struct Wide {
    double x, y, z;
};

Wide operator+(const Wide& a, const Wide& b) {
    return {a.x + b.x, a.y + b.y, a.z + b.z};
}
Wide operator*(const Wide& a, double factor) {
    return {a.x * factor, a.y * factor, a.z * factor};
}
double Dot(const Wide& a, const Wide& b) {
    return a.x * b.x + a.y * b.y + a.z * b.z;
}

struct Frame {
    Wide right, up, ahead;

    explicit Frame(const Quaternion& rotation) {
        double x = rotation.x, y = rotation.y, z = rotation.z, w = rotation.w;
        double s = 2 / (x * x + y * y + z * z + w * w);
        right = {1 - s * (y * y + z * z), s * (x * y + w * z), s * (x * z - w * y)};
        up = {s * (x * y - w * z), 1 - s * (x * x + z * z), s * (y * z + w * x)};
        ahead = {s * (x * z + w * y), s * (y * z - w * x), 1 - s * (x * x + y * y)};
    }
};

// Half of the height that a perspective camera sees at a distance of one.
double Slope(const CameraMath& camera) {
    return std::tan(camera.fieldOfView * (3.14159265358979323846 / 360));
}

double HalfHeight(const CameraMath& camera, double depth) {
    return camera.orthographic ? camera.orthographicSize : depth * Slope(camera);
}

double Aspect(const CameraMath& camera) {
    return double(camera.screenSize.x) / camera.screenSize.y;
}

Wide ToWorld(const CameraMath& camera, const Frame& frame, double x, double y, double depth) {
    double halfHeight = HalfHeight(camera, depth);
    return Wide{camera.position.x, camera.position.y, camera.position.z} +
           frame.right * ((x * 2 - 1) * halfHeight * Aspect(camera)) + frame.up * ((y * 2 - 1) * halfHeight) +
           frame.ahead * depth;
}

Vector3 Narrow(const Wide& wide) {
    return {float(wide.x), float(wide.y), float(wide.z)};
}

Wide ToViewport(const CameraMath& camera, const Frame& frame, double slope, const Vector3& point) {
    Wide offset{double(point.x) - camera.position.x, double(point.y) - camera.position.y,
                double(point.z) - camera.position.z};
    double depth = Dot(offset, frame.ahead);
    // A point beside a perspective camera has no place on the screen; far outside is as near as it gets.
    double halfHeight = camera.orthographic ? camera.orthographicSize : (depth == 0 ? 1e-6 : depth) * slope;
    return {Dot(offset, frame.right) / (halfHeight * Aspect(camera)) / 2 + 0.5,
            Dot(offset, frame.up) / halfHeight / 2 + 0.5, depth};
}

}  // namespace

void CameraMath::ToScreen(std::span<Vector3> points) const {
    Frame frame(rotation);
    double slope = Slope(*this);
    for (Vector3& point : points) {
        Wide viewport = ToViewport(*this, frame, slope, point);
        point = Narrow({viewport.x * screenSize.x, viewport.y * screenSize.y, viewport.z});
    }
}

Vector3 CameraMath::WorldToScreen(const Vector3& point) const {
    Vector3 result = point;
    ToScreen({&result, 1});
    return result;
}

Ray CameraMath::ScreenRay(Vector2 point) const {
    return ViewportRay({point.x / screenSize.x, point.y / screenSize.y});
}

Ray CameraMath::ViewportRay(Vector2 point) const {
    Frame frame(rotation);
    Wide start = ToWorld(*this, frame, point.x, point.y, nearDistance);
    Wide further = ToWorld(*this, frame, point.x, point.y, nearDistance + 1.0);
    return {Narrow(start), Narrow(further + start * -1)};
}

float CameraMath::WorldPerPixel(float depth) const {
    return float(HalfHeight(*this, depth) * 2 / screenSize.y);
}
