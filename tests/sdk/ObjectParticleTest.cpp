/*
 * Runs two pieces of debris frame by frame, one with a limited life and one that ends at rest.
 */
#include <doctest/doctest.h>

#include "engine/view/SpriteRenderer.h"
#include "sdk/Scripts/Other/ObjectParticle.h"
#include "tests/TestGame.h"

TEST_CASE("Debris fades in the last quarter of its life, or stays where it comes to rest") {
    TestGame game;
    Ref<SceneObject> fading = Scenes::Active()->AddObject("fading");
    auto* renderer = fading->AddComponent<SpriteRenderer>();
    fading->AddComponent<ObjectParticle>()->Life = 2;
    Ref<ObjectParticle> resting = Scenes::Active()->AddObject("resting")->AddComponent<ObjectParticle>();
    resting->Life = -1;
    resting->Gravity = {0, -8, 0};
    resting->UseBounce = true;
    Ref<SceneObject> rest = resting->GetObject();
    // A life of 2 seconds is 120 frames, and fading starts at frame 90. Frame 105 is halfway
    // through it.
    game.Frames(89);
    CHECK(renderer->color.a == 1);
    game.Frames(16);
    CHECK(renderer->color.a == doctest::Approx(0.5f).epsilon(0.1));
    game.Frames(20);
    CHECK(!fading);
    game.Frames(200);
    // Only the component goes; its object stays on the ground.
    CHECK(!resting);
    REQUIRE(rest);
    CHECK(rest->Position().y == doctest::Approx(0).epsilon(0.05));
}
