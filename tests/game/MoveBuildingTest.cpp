#include <doctest/doctest.h>

#include <algorithm>
#include <cmath>

#include "engine/world/BoxCollider.h"
#include "game/Scripts/GUI/SoaringText.h"
#include "game/Scripts/GUI/Windows/Shop/UIConfirmBuyEntity.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Scripts/Bubbles/Bubbles.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"
#include "sdk/Scripts/Map/GraphNode.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Map/MapObject.h"
#include "sdk/Scripts/Zones/AreaManager.h"
#include "tests/game/TestTown.h"

namespace {

constexpr std::uint16_t house = 43;

struct FingerTown : TestTown {
    FingerTown() { Frames(120); }

    Ref<ComponentMapObjectData> Data() {
        return Player::Current()->Entities->GetEntityByID(house)->GetData<ComponentMapObjectData>();
    }
    Vector3 EmptyGround() {
        for (Vector3 place{20, 0, 20}; place.x > 10; --place.x) {
            auto isEmpty = [](const GraphNode* node) { return !node->mapObject; };
            if (std::ranges::all_of(Map::GetNodes({place, {4, 1, 4}}), isEmpty)) return place;
        }
        return {};
    }
    Vector3 Place() { return Data()->mapObject->GetObject()->Position(); }
};

}  // namespace

TEST_CASE_FIXTURE(FingerTown, "Who scrolls after a moment's rest on a house doesn't lift it") {
    Vector2 finger = OnScreen(Place());
    Press(finger);
    Frames(30);
    Move(finger + Vector2(-90, 60));
    Frames(60);
    CHECK_FALSE(Map::IsDragging());
}

TEST_CASE_FIXTURE(
    FingerTown, "A lifted house slides out from under a finger that moves, further the smaller it is seen") {
    Ref<GameCamera> camera = GameCamera::instance();
    const Vector3 before = Place();
    for (float zoom : {0.0f, 0.5f, 1.0f}) {
        CAPTURE(zoom);
        camera->Zoom(zoom, true);
        camera->ShowInstant(before);
        Frames(1);
        Press(OnScreen(before));
        Frames(80);
        CHECK(Place() == before);
        Move(OnScreen(before) + Vector2(12, 0));
        Frames(2);
        Move(OnScreen(before));
        Frames(15);
        Release(OnScreen(before));
        Frames(10);
        CHECK(Place() == before - Vector3(1, 0, 1) * (2 * zoom));
        CHECK(Map::IsDragging());
        PressKey("Escape");
        CHECK(Place() == before);
    }
}

TEST_CASE("A player looks around, moves a house, buys land, and finds it all again") {
    for (auto [language, name] : {std::pair(LanguageCode::EN, "map_en_"), {LanguageCode::RU, "map_ru_"}}) {
        FingerTown town;
        Language::SwitchLanguage(language);
        auto picture = [&](const char* moment) { town.Picture(std::string(name) + moment); };
        Ref<GameCamera> camera = GameCamera::instance();
        int taps = 0;
        town.Data()->OnSelectSecond.Add(Map::instance().Get(), [&](bool) { ++taps; });
        town.TapAt(town.OnScreen(town.Place()));
        CHECK(taps == 1);
        town.Frames(120);

        town.Press(town.OnScreen(town.Place()));
        town.Frames(40);
        picture("1_charging");
        town.Frames(30);
        CHECK(taps == 1);
        REQUIRE(Map::instance()->CurrenltyDragged() == town.Data()->mapObject);
        Vector2 target = town.OnScreen({14, 0, 19});
        town.Move(target);
        town.Frames(20);
        picture("2_lifted");
        CHECK(Vector3::Distance(town.Place(), {9, 0, 18}) > 2);
        town.Release(target);
        town.Frames(10);
        CHECK(Map::instance()->currentMode() == Map::MapControlMode::Drag);
        town.TapAt(town.OnScreen(town.EmptyGround()));
        town.Frames(60);
        CHECK(Map::instance()->currentMode() == Map::MapControlMode::Normal);
        picture("3_placed");
        Vector3 placed = town.Place();

        // Two fingers come together until the next land is in sight.
        float near = camera->zoom();
        town.Press({300, 360}, 0);
        town.Press({980, 360}, 1);
        town.Frames(2);
        for (int step = 1; step <= 30; ++step) {
            town.Move({300 + 9.0f * float(step), 360}, 0);
            town.Move({980 - 9.0f * float(step), 360}, 1);
            town.Frames(1);
        }
        town.Release({570, 360}, 0);
        town.Release({710, 360}, 1);
        town.Frames(120);
        CHECK(camera->zoom() > near);
        picture("4_far");

        town.Items().AddItem(Stack("coin", 500), nullptr, StatisticTag::DEBUG);
        Area* meadow = AreaManager::GetArea(1);
        town.TapAt(town.OnScreen({29, 0, 15}));
        town.Frames(60);
        picture("5_offer");
        REQUIRE(town.Tap("Dialog/Buttons/dialog_button_confirm"));
        town.Frames(60);
        CHECK(meadow->Unlocked());
        picture("6_bought");

        town.Restart(10);
        CHECK(town.Place() == placed);
        CHECK(AreaManager::GetArea(1)->Unlocked());
    }
}

TEST_CASE_FIXTURE(FingerTown, "A house hangs beside the finger, and finds a free place when it is accepted") {
    const Vector3 before = Place();
    Vector3 taken = before, landing = before;
    while (landing == taken || landing == before) {
        taken.x += 1;
        REQUIRE(taken.x < 30);
        Map::FindFreeSpace(Data()->mapObject, taken, landing);
    }
    GameCamera::instance()->ShowInstant((before + taken) / 2);
    Frames(2);
    Vector2 finger = OnScreen(before);
    Press(finger);
    Frames(70);
    const float away = 2 - 1.7f * (1 - GameCamera::instance()->zoom());
    finger = OnScreen(taken + Vector3(away, 0, away));
    Move(finger);
    Frames(20);
    CHECK(Place() == taken);
    CHECK(SoaringText::instance()->IsActive());
    Release(finger);
    Frames(10);
    CHECK(Place() == taken);
    TapAt(OnScreen(EmptyGround()));
    CHECK_FALSE(Map::IsDragging());
    CHECK(Place() == landing);
}

TEST_CASE_FIXTURE(FingerTown, "No free place is a ring nearer than the one where a house lands") {
    const MapObject* moved = Data()->mapObject;
    int landings = 0, nearer = 0;
    for (int cell = 0; cell < 36 * 36; ++cell) {
        const Vector3 wanted = Map::SnapToNavGrid({float(cell % 36), 0, float(cell / 36)}, moved->MapSize());
        Vector3 landing;
        if (!Map::FindFreeSpace(moved, wanted, landing) || landing == wanted) continue;
        ++landings;
        const Vector3 way = landing - wanted;
        const int ring = int(std::max(std::abs(way.x), std::abs(way.z)));
        for (int x = 1 - ring; x < ring; ++x) {
            for (int z = 1 - ring; z < ring; ++z)
                nearer += Map::CheckFreeSpace(moved, wanted + Vector3(float(x), 0, float(z)));
        }
    }
    CHECK(landings > 0);
    CHECK(nearer == 0);
}

TEST_CASE_FIXTURE(FingerTown, "The back key puts a moved house back to where it stood") {
    Vector3 before = Place();
    // Also one that is selected, but not carried, as another finger was in the way.
    for (bool isCarried : {true, false}) {
        CAPTURE(isCarried);
        if (isCarried) {
            Press(OnScreen(before));
            Frames(70);
            Release(OnScreen({14, 0, 19}));
        } else {
            Map::instance()->DragMode();
            Map::instance()->SelectMapObject(Data()->mapObject);
        }
        Frames(30);
        REQUIRE(Map::IsDragging());
        CHECK((Place() != before) == isCarried);
        PressKey("Escape");
        Frames(60);
        CHECK(Place() == before);
        CHECK_FALSE(Map::IsDragging());
        CHECK(WindowBase::Opened().empty());
    }
    // The finger that held it goes on over the sea.
    Press(OnScreen(before));
    Frames(70);
    Move(OnScreen({14, 0, 19}));
    Frames(30);
    CHECK(Place() != before);
    PressKey("Escape");
    Move({20, 700});
    Frames(30);
    Release({20, 700});
    Frames(30);
    CHECK(Place() == before);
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

TEST_CASE_FIXTURE(FingerTown,
                  "A house that is moved stays where its finger lets go, whatever another finger does") {
    Press(OnScreen(Place()));
    Frames(70);
    // At the lower edge, where the view scrolls on under it.
    Vector2 finger = OnScreen({14, 0, 19});
    Move(finger);
    Frames(20);
    Vector3 moved = Place();
    Vector2 other = OnScreen({12, 0, 8});
    Press(other, 1);
    Frames(20);
    CHECK(Place() == moved);
    Release(finger);
    Frames(10);
    CHECK(GUIManager::GetOpened<UIConfirmBuyEntity>());
    Release(other, 1);
    Frames(20);
    CHECK(Place() == moved);
    CHECK(Map::IsDragging());
}

TEST_CASE_FIXTURE(TestTown, "What is held turns by all of its button, and moves on by its picture") {
    OpenLand();
    const Vector3 place{15, 0, 9};
    for (const char* name : {"bakery", "stump"}) {
        CAPTURE(std::string(name));
        EntityBase* entity =
            EntityBase::Create(EntityDatabase::instance()->Item(name), place, 0, Player::Current()->Entities);
        // Until it sleeps.
        Frames(90);
        MapObject* held = entity->GetData<ComponentMapObjectData>()->mapObject;
        GameCamera::instance()->ShowInstant(place);
        Map::instance()->StartDrag(held);
        Frames(40);
        SceneObject* button = Bubbles::Get(held->BubbleNode(), "Confirm")->bubbles[0]->GetObject();
        for (bool isFlipped : {true, false}) {
            // Near its lower edge, which lies before a tall building.
            TapAt(OnScreen(button->GetComponent<BoxCollider>()->WorldBounds().center) + Vector2(0, 15));
            CHECK(held->IsFlipped() == isFlipped);
        }
        // As high as it is lifted.
        const Vector3 before = held->GetObject()->Position();
        const Vector2 finger = OnScreen(before + Vector3(0, 0.8f, 0));
        Press(finger);
        Frames(3);
        Move(finger + Vector2(200, 0));
        Frames(15);
        CHECK(Vector3::Distance(held->GetObject()->Position(), before) > 2);
        Release(finger + Vector2(200, 0));
        Map::instance()->DragCancel(true);
        entity->Destroy(false, true);
        Frames(5);
    }
}
