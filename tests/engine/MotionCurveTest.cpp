#include <doctest/doctest.h>

#include <limits>

#include "engine/motion/AnimationCurve.h"
#include "engine/motion/Easing.h"
#include "engine/motion/PathMotion.h"

TEST_CASE("every easing leads from start to end") {
    struct Case {
        Easing::EaseFunction ease;
        float value, result;
    };
    for (const Case& c : {
             Case{Easing::linear, 0.25f, 12.5f},
             Case{Easing::linear, 3, 20},
             Case{Easing::easeOutCubic, 0.5f, 18.75f},
             Case{Easing::easeInOutCubic, 0.25f, 10.625f},
             Case{Easing::easeInOutCubic, 0.5f, 15},
             Case{Easing::easeInOutSine, 0.5f, 15},
             Case{Easing::easeInOutCirc, 0.5f, 15},
             Case{Easing::easeInOutCirc, 0.3f, 11},
             Case{Easing::easeOutBounce, 1 / 2.75f, 20},
             Case{Easing::easeOutBounce, 1.5f / 2.75f, 17.5f},
             Case{Easing::easeOutBounce, 2 / 2.75f, 20},
             Case{Easing::easeOutBounce, 2.5f / 2.75f, 20},
             Case{Easing::easeInOutBack, 0.5f, 15},
             Case{Easing::easeInOutElastic, 0.5f, 15},
         }) {
        CAPTURE(c.value);
        CHECK(c.ease(10, 20, c.value) == doctest::Approx(c.result));
        CHECK(c.ease(10, 20, 0) == doctest::Approx(10));
        CHECK(c.ease(10, 20, 1) == doctest::Approx(20));
    }
}

TEST_CASE("a curve passes its keys with their slopes and stays level outside") {
    float never = std::numeric_limits<float>::infinity();
    AnimationCurve curve({{1, 10, 0, 2}, {0, 0, 0, 0}, {3, 20, 0, never}, {4, 50, 0, 0}});
    struct Case {
        float time, value;
    };
    for (const Case& c : {Case{-1, 0}, Case{0, 0}, Case{0.5f, 5}, Case{1, 10}, Case{2, 15.5f}, Case{3.9f, 20},
                          Case{4, 50}, Case{9, 50}}) {
        CAPTURE(c.time);
        CHECK(curve.Evaluate(c.time) == doctest::Approx(c.value));
    }
    CHECK(AnimationCurve().Evaluate(1) == 0);
    CHECK(AnimationCurve::Linear(0, 0, 2, 4).Evaluate(0.5f) == doctest::Approx(1));
}

TEST_CASE("a path passes its points, and at an even speed long legs take longer") {
    Vector3 points[] = {{0, 0, 0}, {1, 0, 0}, {1, 0, 3}};
    for (auto shape : {PathMotion::Shape::Smooth, PathMotion::Shape::Straight}) {
        PathMotion path(points, shape);
        CHECK(path.PointAt(0) == points[0]);
        CHECK(path.PointAt(0.5f) == points[1]);
        CHECK(path.PointAtEvenSpeed(1) == points[2]);
        float step = Vector3::Distance(path.PointAtEvenSpeed(0.1f), path.PointAtEvenSpeed(0.11f));
        CHECK(step == doctest::Approx(path.Length() / 100).epsilon(0.05));
    }
    PathMotion straight(points, PathMotion::Shape::Straight);
    CHECK(straight.Length() == doctest::Approx(4));
    CHECK(straight.PointAtEvenSpeed(0.25f) == points[1]);
    CHECK(straight.DirectionAt(0.5f, 0.1f) == Vector3::Forward());

    Vector3 ring[] = {{0, 0, 0}, {1, 0, 1}, {2, 0, 0}, {1, 0, -1}, {0, 0, 0}};
    CHECK(Vector3::Angle(PathMotion(ring).DirectionAt(0, 0.001f), Vector3::Forward()) < 2);

    Vector3 still[] = {{5, 0, 0}, {5, 0, 0}};
    CHECK(PathMotion(still).PointAtEvenSpeed(0.5f) == still[0]);
    CHECK(PathMotion().PointAtEvenSpeed(0.5f) == Vector3());
}
