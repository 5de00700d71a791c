#include "game/Models/Caravan/Camelcade.h"
#include "game/Models/Caravan/Carriage.h"
#include "sdk/Scripts/Entities/Behaviours/Stations/EntityCamelcadeStation.h"
#include "sdk/Scripts/Map/PathGrid.h"
#include "tests/game/StationTown.h"

namespace {

struct CaravanTown : StationTown<EntityCamelcadeStation> {
    Carriage& Camel(std::size_t number) { return *station->Camelcade->Carriages[number]; }
    // The caravan is home with an open batch.
    void Repair() {
        station->SetIsRepaired(true);
        station->Generate(true);
        station->SpeedUp();
        Wait(60);
        REQUIRE(station->IsAvailable());
    }
};

}  // namespace

TEST_CASE_FIXTURE(CaravanTown, "The camels carry goods away and bring the pay") {
    Look();
    Give(station->RepairInfo->Components);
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
    // Who has gone on is led back to the first pay.
    GameCamera::instance()->ShowInstant({6, 0, 6});
    Wait(30);
    REQUIRE(station->IsAvailable());
    CHECK(GameCamera::ScreenContainsPoint(Camel(1).GetObject()->Position()));
    // No house can be built where they rest.
    for (std::size_t camel = 0; camel < 3; ++camel)
        CHECK(!PathGrid::Active()->At(Camel(camel).GetObject()->Position())->Walkable());
    Look();
    Picture("caravan_4_pay");
    int coins = Items().Coins()->Count;
    Subscription stock = station->OnGenerate.Subscribe([&] {
        for (const SharedRequest& request : station->requests) {
            Items().AddItem(request->Item, nullptr, StatisticTag::NONE, ProcessMethod::NoCheck,
                            DisplayType::Hidden);
        }
    });
    // On what hangs above it. A second tap doesn't give away what is asked for next.
    const Vector2 sign = OnScreen(Camel(1).GetObject()->Position() + Vector3(0, 1.7f, 0));
    for (int tap = 0; tap < 2; ++tap) {
        Press(sign);
        Frames(7);
        Release(sign);
        Frames(15);
    }
    CHECK_FALSE(station->HaveCompleteQuests());
    Frames(60);
    CHECK(Items().Coins()->Count > coins);
    Picture("caravan_5_paid");
    Wait(4);
    Look();
    Picture("caravan_6_open");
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
    // The tent pays as well as the camels.
    Wait(60);
    REQUIRE(station->IsAvailable());
    Look();
    coins = Items().Coins()->Count;
    TapOn(station->ViewGameObject(), 0.6f);
    Frames(60);
    CHECK(Items().Coins()->Count > coins);
    // It has nothing more to say until the camels are loaded.
    CHECK_FALSE(station->Map->IsClickable());
}

TEST_CASE_FIXTURE(CaravanTown, "Equal pay of two camels comes in one stack, or not at all") {
    Repair();
    Ask({{Stack("wheat", 1), Stack("log", 2)}, {Stack("wheat", 1), Stack("log", 3)}});
    station->requests[0]->ExpReward = station->requests[1]->ExpReward = 20'000;
    FillCrates();
    int logs = Items().ItemCount("log"), points = Items().Experience()->Count;
    FillStorage(4);
    CHECK_FALSE(station->TakeRewards());
    CHECK(station->requests.size() == 2);
    CHECK(Items().ItemCount("log") == logs);
    Items().RemoveItem(Stack("stone", 10), nullptr, StatisticTag::NONE);
    std::string gains;
    PlayerItems::OnGlobalItemsUpdate.Add(station.Get(), [&](int id, int count, SceneObject* source, auto) {
        bool isFirst = source == Camel(0).GetObject();
        gains += std::to_string(count) + " " + ItemDatabase::instance()->Item(id)->name +
                 (isFirst ? " first, " : ", ");
    });
    CHECK(station->TakeRewards());
    CHECK(gains.starts_with("5 log first, 40000 experience, "));
    CHECK(Items().Experience()->Count > points);
    CHECK(station->requests.size() == 3);
    CHECK_FALSE(station->IsAllCompleted());
    CHECK_FALSE(station->TakeRewards());
}

TEST_CASE_FIXTURE(CaravanTown, "What the camels carry is kept while nobody plays") {
    Repair();
    station->requests[0]->IsComplete = true;
    station->requests[1] = std::make_shared<StationRequest>(std::make_shared<QuestInfo>());
    std::string kept = station->requests[2]->Serialize().ToJson();
    ComeBack(5);
    Wait(60);
    REQUIRE(station->requests.size() == 3);
    CHECK(station->requests[0]->IsComplete);
    CHECK_FALSE(station->requests[1]->IsUnfilled());
    CHECK(station->requests[2]->Serialize().ToJson() == kept);

    FillCrates();
    REQUIRE(station->TrySend());
    std::int64_t back = station->NextArriveTime();
    ComeBack(20);
    // Where they rest, a tap doesn't bring the pay.
    GameCamera::instance()->ShowInstant(Camel(1).GetObject()->Position());
    Frames(60);
    Picture("caravan_resting");
    TapOn(Camel(1).GetObject(), 0.6f);
    CHECK(station->NextArriveTime() == back);
    CHECK_FALSE(station->IsAvailable());
    Wait(20);
    ComeBack(600);
    Wait(60);
    CHECK(station->IsAvailable());
    CHECK(station->TakeRewards());
}

TEST_CASE_FIXTURE(CaravanTown, "Camels that hurry take twice as long") {
    Repair();
    auto trip = [&] {
        int frames = 0;
        while (!station->IsAvailable() && frames < 2000) Frames(1, 0.1f), ++frames;
        return frames;
    };
    auto away = [&] {
        station->Camelcade->Send();
        Frames(400, 0.1f);
    };
    away();
    station->Camelcade->Summon({}, false);
    int normal = trip();
    away();
    station->Camelcade->Summon({}, true);
    CHECK(trip() == doctest::Approx(2 * normal).epsilon(0.05));
}
