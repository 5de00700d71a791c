#include <doctest/doctest.h>

#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Map/ComponentMapObject.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Map/MapObject.h"
#include "tests/game/TestTown.h"

namespace {

constexpr std::uint16_t house = 43;

struct FingerTown : TestTown {
    FingerTown() { Frames(120); }

    Ref<ComponentMapObjectData> Data() {
        return Player::Current()->Entities->GetEntityByID(house)->GetData<ComponentMapObjectData>();
    }
    Vector3 Place() { return Data()->mapObject->GetObject()->Position(); }
};

}  // namespace

TEST_CASE_FIXTURE(FingerTown, "A finger taps a house, lifts it with a long press and puts it elsewhere") {
    int taps = 0;
    Data()->OnSelectSecond.Add(Map::instance().Get(), [&](bool) { ++taps; });
    Picture("move_0_before");
    TapAt(OnScreen(Place()));
    CHECK(taps == 1);
    Frames(120);
    Press(OnScreen(Place()));
    Frames(40);
    Picture("move_1_charging");
    Frames(30);
    CHECK(taps == 1);
    REQUIRE(Map::instance()->CurrenltyDragged() == Data()->mapObject);
    Vector2 target = OnScreen({14, 0, 19});
    Move(target);
    Frames(20);
    Picture("move_2_lifted");
    Vector3 held = Place();
    CHECK(Vector3::Distance(held, {9, 0, 18}) > 2);
    Release(target);
    Frames(10);
    Picture("move_3_released");
    CHECK(Map::instance()->currentMode() == Map::MapControlMode::Drag);
    // On empty ground.
    TapAt(OnScreen({18.5f, 0, 18.5f}));
    Frames(60);
    CHECK(Map::instance()->currentMode() == Map::MapControlMode::Normal);
    Picture("move_4_placed");
    Vector3 placed = Place();
    Restart(10);
    CHECK(Place() == placed);
    CHECK(errors == "");
}

TEST_CASE_FIXTURE(FingerTown, "How long a finger may rest on a house for a tap") {
    struct Row {
        int frames;
        bool isDraggable;
        int taps;
    };
    for (Row row : {Row{9, true, 1}, {18, true, 0}, {54, false, 1}}) {
        CAPTURE(row.frames);
        int taps = 0;
        Data()->FocusOnTap = false;
        Data()->SetIsDraggable(row.isDraggable);
        Subscription tapped = Data()->OnSelectSecond.Subscribe([&](bool) { ++taps; });
        Press(OnScreen(Place()));
        Frames(row.frames);
        Release(OnScreen(Place()));
        Frames(30);
        CHECK(taps == row.taps);
    }
}
