#include <doctest/doctest.h>

#include "engine/interface/Image.h"
#include "game/Scripts/GUI/EnhancedButton.h"
#include "game/Scripts/GUI/TweenScaleDisney.h"
#include "game/Scripts/GUI/TweenScaleMulti.h"
#include "tests/game/TestTown.h"

TEST_CASE("a button shrinks under the finger and grows when it is let go") {
    TestTown town;
    SceneObject* object = Create<SceneObject>("Button");
    object->SetParent(Scenes::Find("Interface"), Keep::Local);
    object->AddComponent<RectangleNode>()->ownSize = {100, 100};
    auto* image = object->AddComponent<Image>();
    object->AddComponent<EnhancedButton>();
    town.Frames(2);
    town.Press({640, 360});
    town.Frames(20);
    CHECK(object->LocalScale().x == doctest::Approx(0.9f));
    town.Release({640, 360});
    town.Frames(30);
    CHECK(object->LocalScale().x == doctest::Approx(1.1f));
    town.Press({640, 360});
    town.Frames(2);
    town.Release({20, 600});
    town.Frames(30);
    CHECK(object->LocalScale().x == doctest::Approx(1));
    // The glow is over.
    CHECK(image->color == Color::White());
}

TEST_CASE("an object runs through its stages and stays mirrored") {
    TestTown town;
    SceneObject* object = Scenes::Active()->AddObject("house");
    object->SetLocalScale({-2, 2, 1});
    Vector3 base(2, 2, 1);
    TweenScaleMulti::Begin(object, 0.2f, base, {{0, 0, 0}, {1.5f, 1.5f, 1}, {1, 1, 1}});
    town.Frames(6);
    CHECK(object->LocalScale().x == doctest::Approx(-3).epsilon(0.1));
    town.Frames(12);
    CHECK(object->LocalScale() == Vector3(-2, 2, 1));
    TweenScaleMulti::Begin(object, 0, base, {{1, 1, 1}, {3, 3, 3}});
    CHECK(object->LocalScale() == Vector3(-6, 6, 3));
    CHECK(TweenScaleMulti::Begin(object, 1, base, {}) == nullptr);
}

TEST_CASE("an idle loop goes on after another tween of the scale, until it is stopped") {
    TestTown town;
    SceneObject* object = Scenes::Active()->AddObject("house");
    std::vector<Vector3> stages{{1, 1, 1}, {1.5f, 1.5f, 1}, {1, 1, 1}};
    TweenScaleDisney::Begin(object, 0.2f, Vector3::One(), stages);
    TweenScaleMulti::Begin(object, 0.1f, Vector3::One(), stages);
    // Half a round is the largest.
    town.Frames(4 * 12 + 6);
    CHECK(object->LocalScale().x == doctest::Approx(1.5f).epsilon(0.1));
    TweenScaleDisney::Stop(object);
    town.Frames(12);
    CHECK(object->LocalScale() == Vector3::One());
}
