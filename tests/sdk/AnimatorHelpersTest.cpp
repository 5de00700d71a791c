#include <doctest/doctest.h>

#include "engine/motion/Animator.h"
#include "engine/motion/AnimatorController.h"
#include "sdk/Scripts/Other/AnimatorResetter.h"
#include "sdk/Scripts/Other/RandomAnimator.h"
#include "tests/TestGame.h"

TEST_CASE_FIXTURE(TestGame, "What animations have done to an object is undone when it appears again") {
    SceneObject* house = Scenes::Active()->AddObject("House");
    SceneObject* door = Create<SceneObject>("Door");
    door->SetParent(house);
    house->AddComponent<Animator>();
    house->AddComponent<AnimatorResetter>();
    house->SetPosition({3, 0, 0});
    door->SetLocalPosition({0, 5, 0});
    door->SetActive(false);
    house->SetActive(false);
    house->SetActive(true);
    CHECK(house->Position() == Vector3(3, 0, 0));
    CHECK(door->LocalPosition() == Vector3());
    CHECK(door->IsActiveInScene());
}

TEST_CASE_FIXTURE(TestGame, "An animation varies every few seconds") {
    REQUIRE(Content::Read(R"(
AnimatorController moods
    parameters
        - random
        - switch Trigger
    states
        - calm
        - glad
    transitions
        -
            from calm
            to glad
            conditions
                - switch
)",
                          "test"));
    SceneObject* hen = Scenes::Active()->AddObject("Hen");
    auto* animator = hen->AddComponent<Animator>();
    animator->SetController(Content::Find<AnimatorController>("moods"));
    hen->AddComponent<RandomAnimator>();
    Frames(110);
    CHECK(animator->StateName() == "calm");
    Frames(140);
    CHECK(animator->StateName() == "glad");
}
