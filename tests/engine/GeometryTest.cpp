#include <doctest/doctest.h>

#include "engine/base/Bounds.h"
#include "engine/base/Color.h"
#include "engine/base/Matrix4x4.h"
#include "engine/base/Plane.h"
#include "engine/base/Rect.h"

namespace {

void CheckNear(const Vector3& actual, const Vector3& expected, float tolerance = 1e-4f) {
    CAPTURE(actual.x);
    CAPTURE(actual.y);
    CAPTURE(actual.z);
    CHECK(Vector3::Distance(actual, expected) <= tolerance);
}

}  // namespace

TEST_CASE("vectors are equal when they are near, and tiny ones have no direction") {
    CHECK(Vector3(1, 2, 3) == Vector3(1.000005f, 2, 3));
    CHECK(Vector3(1, 2, 3) != Vector3(1.00002f, 2, 3));
    CHECK(Vector3(0, 9e-6f, 0).Normalised().SquaredLength() == 0);
    CHECK(Vector2(0, 2e-5f).Normalised() == Vector2(0, 1));
}

TEST_CASE("turns are left-handed and applied about z, x, y") {
    CheckNear(Quaternion::Euler(0, 90, 0) * Vector3::Forward(), Vector3::Right());
    CheckNear(Quaternion::Euler(90, 0, 0) * Vector3::Forward(), Vector3::Down());
    CheckNear(Quaternion::Euler(0, 0, 90) * Vector3::Right(), Vector3::Up());
    CheckNear(Quaternion::Euler(90, 90, 90) * Vector3::Right(),
              Quaternion::Around(90, Vector3::Up()) *
                  (Quaternion::Around(90, Vector3::Right()) *
                   (Quaternion::Around(90, Vector3::Forward()) * Vector3::Right())));
}

TEST_CASE("Euler angles read back from 0 to 360") {
    struct Case {
        Vector3 given, read;
    };
    for (const Case& c : {Case{{45, 225, 0}, {45, 225, 0}}, Case{{-30, -90, 400}, {330, 270, 40}},
                          Case{{0, 0, 0}, {0, 0, 0}}, Case{{90, 30, 10}, {90, 20, 0}},
                          Case{{-90, 30, 10}, {270, 40, 0}}, Case{{100, 0, 0}, {80, 180, 180}}}) {
        CheckNear(Quaternion::Euler(c.given).EulerAngles(), c.read, 0.05f);
    }
}

TEST_CASE("looking along a direction agrees with the angles that lead there") {
    for (Vector3 angles :
         {Vector3(45, 225, 0), Vector3(-80, 10, 0), Vector3(0, 180, 0), Vector3(20, 91, 0)}) {
        Quaternion turn = Quaternion::Euler(angles);
        CHECK(Quaternion::Angle(Quaternion::Facing(turn * Vector3::Forward()), turn) < 0.05f);
    }
    CheckNear(Quaternion::Facing(Vector3::Up()) * Vector3::Forward(), Vector3::Up());
    CHECK(
        Quaternion::Angle(Quaternion::Slerp(Quaternion::Euler(0, 350, 0), Quaternion::Euler(0, 30, 0), 0.25f),
                          Quaternion()) < 0.05f);
}

TEST_CASE("a matrix places a point and its inverse brings it back") {
    Matrix4x4 matrix = Matrix4x4::Placement({1, 2, 3}, Quaternion::Euler(0, 90, 0), {2, 2, 4}) *
                       Matrix4x4::Placement({0, 0, 1}, Quaternion::Euler(10, 20, 30), {1, 1, 1});
    CheckNear(matrix.TransformPoint({}), {5, 2, 3});
    CheckNear(matrix.Inverse().TransformPoint(matrix.TransformPoint({7, -8, 9})), {7, -8, 9});
}

TEST_CASE("boxes, rectangles and planes are hit where they stand") {
    Bounds box({0, 1, 0}, {2, 2, 2});
    CHECK(box.IntersectRay({{0, 1, -5}, Vector3::Forward()}) == doctest::Approx(4));
    CHECK_FALSE(box.IntersectRay({{0, 1, 5}, Vector3::Forward()}));
    CHECK_FALSE(box.IntersectRay({{3, 1, -5}, Vector3::Forward()}));
    box.Include(Vector3(5, 1, 0));
    CHECK(box.center == Vector3(2, 1, 0));

    CHECK(Plane(Vector3::Up(), {0, 2, 0}).Raycast({{0, 5, 0}, {0, -1, 0}}) == doctest::Approx(3));
    CHECK_FALSE(Plane(Vector3::Up(), {0, 2, 0}).Raycast({{0, 5, 0}, {0, 1, 0}}));

    Rect rect(0, 0, 10, 10);
    CHECK(rect.Contains({0, 0}));
    CHECK_FALSE(rect.Contains({10, 5}));
    CHECK_FALSE(rect.Overlaps({10, 0, 5, 5}));
}

TEST_CASE("colours read from text") {
    CHECK(Color::Parse("#ff800040") == Color(1, 128 / 255.0f, 0, 64 / 255.0f));
    CHECK(Color::Parse("#12ab9f")->Text() == "#12ab9fff");
    for (const char* wrong : {"", "#12", "12ab9f0", "#12ab9g", "#-1+200"}) CHECK_FALSE(Color::Parse(wrong));
}

TEST_CASE("angles take the short way") {
    CHECK(Maths::ShortestTurn(350, 10) == doctest::Approx(20));
    CHECK(Maths::ShortestTurn(10, 350) == doctest::Approx(-20));
    CHECK(Maths::BackAndForth(5, 3) == doctest::Approx(1));
}

TEST_CASE("noise is smooth, differs from place to place and stays between 0 and 1") {
    float lowest = 1, highest = 0, steepest = 0, before = Maths::PerlinNoise(0, -3);
    for (int i = 1; i <= 20000; ++i) {
        float value = Maths::PerlinNoise(float(i) * 0.01f, float(i) * 0.007f - 3);
        steepest = std::max(steepest, std::abs(value - before));
        before = value;
        lowest = std::min(lowest, value);
        highest = std::max(highest, value);
    }
    CHECK(steepest < 0.05f);
    CHECK(lowest < 0.25f);
    CHECK(highest > 0.75f);
    CHECK(Maths::PerlinNoise(7, -12) == doctest::Approx(0.5));
}
