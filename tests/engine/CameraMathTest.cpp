/*
 * Checks with a camera set like the town's where points of the ground appear on the screen, and
 * that a ray through such a place leads back to the point.
 */
#include <doctest/doctest.h>

#include "engine/base/Plane.h"
#include "engine/view/CameraMath.h"

namespace {

CameraMath TownCamera() {
    CameraMath camera;
    camera.rotation = Quaternion::Euler(45, 225, 0);
    // Moves the camera back by 300 along its own line of sight, so the world's origin appears in
    // the middle of the screen, 300 away.
    camera.position = camera.rotation * Vector3(0, 0, -300);
    camera.fieldOfView = 5;
    camera.screenSize = {1280, 720};
    return camera;
}

}  // namespace

TEST_CASE("the town's ground is a diamond, 0.707 times as high as wide") {
    CameraMath camera = TownCamera();
    Vector3 middle = camera.WorldToScreen({});
    CHECK(middle.x == doctest::Approx(640));
    CHECK(middle.y == doctest::Approx(360));
    CHECK(middle.z == doctest::Approx(300));
    // The camera looks towards -x and -z: far corners are higher on the screen.
    Vector3 far = camera.WorldToScreen({-1, 0, -1}), near = camera.WorldToScreen({1, 0, 1});
    Vector3 left = camera.WorldToScreen({1, 0, -1}), right = camera.WorldToScreen({-1, 0, 1});
    CHECK(far.y > near.y);
    CHECK(left.x < right.x);
    // 0.7071 is the sine of the 45 degrees by which the camera looks down.
    CHECK((far.y - near.y) / (right.x - left.x) == doctest::Approx(0.7071).epsilon(0.001));
    // The left and right corners are the square root of 8 apart in the world.
    CHECK(1 / camera.WorldPerPixel(300) == doctest::Approx((right.x - left.x) / std::sqrt(8)).epsilon(0.001));
}

TEST_CASE("a point comes back from the screen, for either kind of camera") {
    CameraMath camera = TownCamera();
    for (bool orthographic : {false, true}) {
        camera.orthographic = orthographic;
        for (Vector3 point : {Vector3(3, 0, -7), Vector3(-12.5f, 0, 4), Vector3(0.1f, 0, 0.2f)}) {
            Vector3 screen = camera.WorldToScreen(point);
            Ray ray = camera.ScreenRay(Vector2(screen));
            // The screen's point has lost its depth, so the ray is followed down to the ground.
            // That is why the points all have a height of 0.
            CHECK(Vector3::Distance(ray.At(*Plane().Raycast(ray)), point) < 1e-3f);
        }
    }
}
