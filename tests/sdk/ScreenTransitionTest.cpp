#include "sdk/Scripts/ScreenTransitions/ScreenTransition.h"

#include <doctest/doctest.h>

#include "engine/interface/WidgetGroup.h"
#include "sdk/Scripts/ScreenTransitions/BlackoutScreenTransition.h"
#include "tests/TestGame.h"
#include "tests/TestProfile.h"

TEST_CASE("the swap happens in the dark, and the screen clears whatever becomes of it") {
    TestProfile profile;
    TestGame game;
    auto* object = Create<SceneObject>("blackout");
    auto* group = object->AddComponent<WidgetGroup>();
    auto* blackout = object->AddComponent<BlackoutScreenTransition>();
    object->SetActive(false);
    Scenes::Active()->Add(object);
    for (bool isBroken : {false, true}) {
        std::string seen;
        if (isBroken) game.ExpectError("on purpose");
        blackout->StartTransition([&, isBroken] {
            seen = std::to_string(group->alpha) + (blackout->done ? " clearing" : " covered");
            if (isBroken) throw std::runtime_error("on purpose");
        });
        game.Frames(20);
        CHECK(seen == "");
        game.Frames(10);
        CHECK(seen == "1.000000 covered");
        CHECK(blackout->done);
        CHECK(object->IsActive());
        game.Frames(45);
        CHECK_FALSE(object->IsActive());
    }
}
