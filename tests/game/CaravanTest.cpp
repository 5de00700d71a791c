#include <doctest/doctest.h>

#include "game/Models/Caravan/Camelcade.h"
#include "game/Models/Caravan/Carriage.h"
#include "sdk/Scripts/Entities/Behaviours/Stations/EntityCamelcadeStation.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Map/ComponentMapObject.h"
#include "sdk/Scripts/Quests/Tasks.h"
#include "tests/game/TestTown.h"

namespace {

struct CaravanTown : TestTown {
    Ref<EntityCamelcadeStation> station;

    CaravanTown() {
        Items().AddItems({Stack("experience", 150)}, nullptr, StatisticTag::NONE);
        Frames(300);
        GUIManager::CloseAllWindows(true);
        Find();
    }
    void Find() { station = Player::Current()->Entities->GetEntity<EntityCamelcadeStation>(); }
    void Look() {
        GUIManager::CloseAllWindows(true);
        GameCamera::instance()->ShowInstant(station->ViewObjectWorldPosition() + Vector3(1, 0, 2));
        Frames(60);
    }
    Carriage& Camel(std::size_t number) { return *station->Camelcade->Carriages[number]; }
    void Wait(int seconds) { Frames(seconds * 4, 0.25f); }
    void TapOn(const SceneObject* target, float height) {
        TapAt(OnScreen(target->Position() + Vector3(0, height, 0)));
    }
};

}  // namespace

TEST_CASE_FIXTURE(CaravanTown, "The camels carry goods away and bring the pay") {
    Look();
    Items().AddItems({Stack("log", 4), Stack("nail", 3)}, nullptr, StatisticTag::NONE, ProcessMethod::NoCheck,
                     DisplayType::Hidden);
    TapOn(station->ViewGameObject(), 0.4f);
    Picture("caravan_0_broken");
    CHECK(Tap("Dialog/Buttons/dialog_button_confirm"));
    Frames(60);
    Picture("caravan_1_tent");
    station->Job->DoCurrentJob();
    Frames(60);
    TapOn(station->ViewGameObject(), 0.4f);
    Frames(240);
    Look();
    Picture("caravan_2_open");
    Wait(10);
    Picture("caravan_3_coming");
    Wait(30);
    REQUIRE(station->IsAvailable());
    Look();
    Picture("caravan_4_pay");
    int coins = Items().Coins()->Count;
    TapOn(Camel(1).GetObject(), 0.6f);
    Frames(60);
    CHECK(Items().Coins()->Count > coins);
    Picture("caravan_5_paid");
    Wait(4);
    Look();
    Picture("caravan_6_open");
    for (const SharedRequest& request : station->requests) {
        Items().AddItem(request->Item, nullptr, StatisticTag::NONE, ProcessMethod::NoCheck,
                        DisplayType::Hidden);
    }
    for (std::size_t i = 0; i < 3; ++i) {
        CHECK(station->IsAvailable());
        TapOn(Camel(i).GetObject(), 0.6f);
        Picture("caravan_7_load" + std::to_string(i));
    }
    CHECK_FALSE(station->IsAvailable());
    CHECK(station->SecondsTillArrival() > 100);
    Wait(5);
    Picture("caravan_8_leaving");
    TapOn(station->ViewGameObject(), 0.6f);
    Picture("caravan_9_wait");
    CHECK(Tap("Dialog/Buttons/dialog_button_default"));
    CHECK(station->SecondsTillArrival() == 0);
    CHECK(errors == "");
}
