#include <doctest/doctest.h>

#include "sdk/Scripts/Entities/EntitiesController.h"
#include "tests/game/TestTown.h"

namespace {

struct NewPlayer : TestTown {
    NewPlayer() : TestTown({1280, 720}, true) {}

    void TapBakery() {
        Vector3 place = Player::Current()->Entities->GetEntity("bakery")->ViewObjectWorldPosition();
        TapAt(OnScreen(place + Vector3(0, 0.5f, 0)));
    }
};

}  // namespace

TEST_CASE_FIXTURE(NewPlayer, "A new player is greeted until the bakery is found, and never again") {
    CHECK(UITutorialInterface::IsOpen());
    Frames(120);
    Picture("greeting");
    Player::Current()->Save();
    // Who leaves before finding it hears the sentence again.
    Restart(60);
    CHECK(UITutorialInterface::IsOpen());
    TapAt({20, 700});
    CHECK(UITutorialInterface::IsOpen());
    TapBakery();
    CHECK(Tutorials::Active.empty());
    CHECK_FALSE(UITutorialInterface::IsOpen());
    Player::Current()->Save();
    Restart(60);
    CHECK(Tutorials::Active.empty());
    CHECK_FALSE(UITutorialInterface::IsOpen());
    CHECK(errors == "");
}
