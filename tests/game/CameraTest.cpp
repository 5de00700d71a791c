#include <doctest/doctest.h>

#include <cmath>
#include <utility>

#include "engine/scene/SceneObject.h"
#include "engine/world/BoxCollider.h"
#include "game/Scripts/GUI/FloatingGUI.h"
#include "game/Scripts/GUI/Windows/Progress/UISettingsInterface.h"
#include "game/Tovrana/Entities/Behaviours/EntityFarm.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Scripts/ClickerManager/ClickerManager.h"
#include "sdk/Scripts/ClickerManager/ClickerObject.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/UIDialog.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"
#include "sdk/Scripts/Map/LayersManager.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Map/MapObject.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionCameraMove.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionSetTarget.h"
#include "sdk/Scripts/Tutorial/Stages/Misc/TutorialActionPause.h"
#include "sdk/Scripts/Tutorial/TutorialBase.h"
#include "sdk/Scripts/User/PlayerData.h"
#include "tests/game/TestTown.h"

namespace {

using Restrictions = GameCamera::Restrictions;

struct CameraTown : TestTown {
    // The first look at the town is over, and nothing is found on the grass.
    CameraTown() {
        Frames(120);
        ClickerManager::Instance()->GetObject()->FindDescendant("Green")->SetActive(false);
    }

    Ref<GameCamera> camera = GameCamera::instance();

    Ref<ComponentMapObjectData> House(int identity = 43) {
        return Player::Current()
            ->Entities->GetEntityByID(std::uint16_t(identity))
            ->GetData<ComponentMapObjectData>();
    }
    // What can be picked up opens no window.
    static SceneObject* FirstFind() {
        Ref<SceneObject> finds = ClickerManager::Instance()->GetObject()->FindDescendant("Roadside");
        return finds->GetComponentInChildren<ClickerObject>()->GetObject();
    }
    SceneObject* ObjectOf(int identity) { return House(identity)->mapObject->GetObject(); }
    SceneObject* NewOwner() { return Scenes::Active()->AddObject("Owner"); }
};

// Grass without anything on it.
constexpr Vector3 grass{13.5f, 0, 18.5f};

}  // namespace

TEST_CASE_FIXTURE(CameraTown, "A finger that barely moves taps, one that moves on takes the ground along") {
    int taps = 0;
    Subscription tapped = GameCamera::OnClick.Subscribe([&](SceneObject*) { ++taps; });
    Vector2 start = OnScreen(grass);
    Press(start);
    Frames(2);
    Release(start + Vector2(9, 0));
    Frames(60);
    CHECK(taps == 1);

    start = OnScreen(grass);
    Press(start);
    Frames(2);
    Move(start + Vector2(10, 0));
    Frames(2);
    for (int step = 1; step <= 10; ++step) {
        Move(start + Vector2(10.0f - float(step) * 12, 0));
        Frames(1);
    }
    CHECK(Vector2::Distance(OnScreen(grass), start - Vector2(110, 0)) < 1);
    Release(start - Vector2(110, 0));
    Frames(2);
    CHECK(taps == 1);
    Vector3 released = GameCamera::PointCamera();
    Frames(5);
    Vector3 gliding = GameCamera::PointCamera();
    CHECK(Vector3::Distance(released, gliding) > 0.2f);
    // The next press holds it.
    Press({640, 360});
    Frames(2);
    Vector3 held = GameCamera::PointCamera();
    Frames(10);
    CHECK(Vector3::Distance(held, GameCamera::PointCamera()) < 0.01f);
}

TEST_CASE_FIXTURE(CameraTown, "A press and its release within one frame tap what lies there") {
    auto click = [this](Vector2 place) {
        Press(place);
        Release(place);
        Frames(5);
    };
    EntitiesController& entities = *Player::Current()->Entities;
    SceneObject* finds = ClickerManager::Instance()->GetObject()->FindDescendant("Roadside");
    int taps = 0;
    Ref<SceneObject> target;
    Subscription tapped = GameCamera::OnClick.Subscribe([&](SceneObject* object) {
        ++taps;
        CHECK(bool(object) == bool(target));
        if (object && target) CHECK(object->IsChildOf(target));
    });
    std::vector<Ref<SceneObject>> targets = {nullptr, entities.GetEntity("bakery")->ViewGameObject(),
                                             entities.GetEntity<EntityFarm>()->ViewGameObject(),
                                             finds->GetComponentInChildren<ClickerObject>()->GetObject()};
    for (const Ref<SceneObject>& next : targets) {
        target = next;
        Vector3 place = target ? target->Position() + Vector3(0, 0.2f, 0) : grass;
        camera->ShowInstant(place);
        Frames(40);
        taps = 0;
        click(OnScreen(place));
        CHECK(taps == 1);
        GUIManager::CloseAllWindows(true);
        Frames(30);
    }
    // One that closes a window doesn't reach what is behind it.
    UISettingsInterface::Show();
    Frames(45);
    click({200, 360});
    CHECK_FALSE(GUIManager::GetOpened<UISettingsInterface>());
    CHECK(taps == 1);
}

TEST_CASE_FIXTURE(CameraTown, "The second tap of somebody impatient doesn't reach what a window uncovers") {
    int taps = 0;
    Subscription tapped = GameCamera::OnClick.Subscribe([&](SceneObject*) { ++taps; });
    UISettingsInterface::Show();
    Frames(45);
    TapAt({200, 360});
    CHECK_FALSE(GUIManager::AnyWindowsOpened(false, false));
    TapAt({200, 360});
    CHECK(taps == 0);
    // Who goes on means the town.
    TapAt({200, 360});
    TapAt({200, 360});
    CHECK(taps == 1);
}

TEST_CASE_FIXTURE(CameraTown, "A building that was opened can be opened again, whatever stands behind it") {
    Vector3 barn = Player::Current()->Entities->GetEntity("barn")->ViewObjectWorldPosition();
    camera->ShowInstant(barn);
    Frames(2);
    // A well is hidden there.
    Vector3 place = barn + Vector3(-2, 0, -1.5f);
    // Nor does it matter that he has pulled the town by it.
    Press(OnScreen(place));
    Frames(2);
    Move(OnScreen(place) + Vector2(60, 0));
    Frames(20);
    Release(OnScreen(place));
    Frames(240);
    camera->ShowInstant(barn);
    Frames(2);
    for (int time : {1, 2, 3}) {
        CAPTURE(time);
        TapAt(OnScreen(place));
        Frames(30);
        CHECK(GUIManager::AnyWindowsOpened(false, false));
        GUIManager::CloseAllWindows(true);
        Frames(30);
    }
}

TEST_CASE_FIXTURE(CameraTown, "On a slow device a quick drag takes along the ground on which it began") {
    Vector2 start = OnScreen(grass), end = start - Vector2(200, 60);
    Press(start);
    Move(start - Vector2(90, 30));
    Frames(1, 0.2f);
    Move(end);
    Release(end);
    Frames(1, 0.2f);
    CHECK(Vector2::Distance(OnScreen(grass), end) < 1);
}

TEST_CASE_FIXTURE(CameraTown, "On a slow device a longer press still taps a house that can be dragged") {
    int taps = 0;
    House()->FocusOnTap = false;
    Subscription tapped = House()->OnSelectSecond.Subscribe([&](bool) { ++taps; });
    Frames(40, 0.05f);
    Vector2 place = OnScreen(ObjectOf(43)->Position());
    Press(place);
    Frames(10, 0.05f);
    Release(place);
    Frames(2, 0.05f);
    CHECK(taps == 1);
}

TEST_CASE_FIXTURE(CameraTown, "What a lesson allows can be tapped through what hangs before it") {
    int taps = 0;
    Subscription tapped = House()->OnSelectSecond.Subscribe([&](bool) { ++taps; });
    SceneObject* veil = NewOwner();
    veil->layer = LayersManager::clickableLayer;
    veil->AddComponent<BoxCollider>();
    veil->SetPosition(ObjectOf(43)->Position() - camera->GetObject()->Rotation() * Vector3::Forward() * 5);
    GameCamera::Block(veil, Restrictions::Clicks);
    GameCamera::Allow(veil, Restrictions::None, {House()->Entity()});
    TapAt(OnScreen(ObjectOf(43)->Position()));
    CHECK(taps == 1);
}

TEST_CASE_FIXTURE(CameraTown, "Two taps on one building both count, and the view stays") {
    int taps = 0;
    Subscription tapped = House()->OnSelectSecond.Subscribe([&](bool) { ++taps; });
    const Vector2 place = OnScreen(ObjectOf(43)->Position());
    for (int expected : {1, 2}) {
        TapAt(place);
        CHECK(taps == expected);
        Frames(180);
        CHECK(Vector2::Distance(OnScreen(ObjectOf(43)->Position()), place) < 1);
    }
}

TEST_CASE_FIXTURE(CameraTown, "A way of 30 units takes 52 steps, as each covers a share of what is left") {
    int steps = 0;
    bool isThere = false;
    Subscription reached = camera->onCameraReach.Subscribe([&] { isThere = true; });
    camera->showApproachCurve = AnimationCurve::Linear(0, 0, 1, 1);
    camera->borderMod = {-15, -15};
    camera->Show(GameCamera::PointCamera() + Vector3(30, 0, 0));
    for (; !isThere && steps < 400; ++steps) Frames(1);
    CHECK(steps == doctest::Approx(52).epsilon(0.03));
}

TEST_CASE_FIXTURE(CameraTown, "A tap while the view still zooms doesn't leave it between two levels") {
    Restart(5);
    CHECK(GameCamera::instance()->zoom() > 0.55f);
    TapAt(OnScreen(ObjectOf(43)->Position()));
    Frames(180);
    CHECK(GameCamera::instance()->zoom() == doctest::Approx(0.5f));
    GUIManager::CloseAllWindows(true);
    input.Push({.kind = InputKind::Wheel, .position = {640, 360}, .amount = 1});
    Frames(10);
    CHECK(GameCamera::instance()->zoom() > 0.3f);
    TapAt(OnScreen(ObjectOf(43)->Position()));
    Frames(180);
    CHECK(GameCamera::instance()->zoom() == 0);
}

TEST_CASE_FIXTURE(CameraTown, "Who asks to be shown something keeps his own zoom, and stays there") {
    camera->borderMod = {-15, -15};
    camera->Zoom(GameCamera::ZoomLevel::Far, true);
    SceneObject* find = FirstFind();
    for (bool isInSight : {true, false}) {
        Vector3 work = find->Position() + Vector3(isInSight ? 1.0f : 30.0f, 0, 0);
        camera->ShowInstant(work);
        Frames(2);
        // He is about to be led back from a scene.
        camera->BorrowView(nullptr);
        camera->ShowObject(find);
        Frames(300);
        CHECK((Vector3::Distance(camera->GetPivot(), work) < 0.1f) == isInSight);
        CHECK(GameCamera::ScreenContainsPoint(find->Position()));
        CHECK(camera->zoom() == 1);
    }
    Vector3 place = camera->GetPivot();
    TapAt(OnScreen(find->Position() + Vector3(0, 0.2f, 0)));
    Frames(300);
    CHECK(Vector3::Distance(camera->GetPivot(), place) < 0.1f);
}

TEST_CASE_FIXTURE(CameraTown, "What the game points out unasked moves no view, however tall it is") {
    SceneObject* mill = Player::Current()->Entities->GetEntity("mill")->ViewGameObject();
    for (float height : {0.4f, 0.8f}) {
        CAPTURE(height);
        camera->ShowInstant(mill->Position());
        Frames(2);
        camera->ShowInstant(mill->Position() * 2 - GameCamera::PointViewport2World({0.5f, height}));
        Frames(2);
        const Vector3 view = GameCamera::PointCamera();
        REQUIRE(camera->IsWellSeen(mill->Position()));
        camera->PointOut(mill);
        CHECK(FloatingGUI::DoesExists(camera) == (height < 0.5f));
        Frames(120);
        CHECK(GameCamera::PointCamera() == view);
    }
}

TEST_CASE_FIXTURE(CameraTown, "What lies near the edge is shown from as near as buttons and bars allow") {
    for (Vector2 edge : {Vector2(30, 360), {1250, 360}, {640, 90}, {640, 700}, {1250, 700}}) {
        CAPTURE(edge.x);
        CAPTURE(edge.y);
        camera->ShowInstant({12, 0, 12});
        Frames(2);
        SceneObject* shown = NewOwner();
        shown->SetPosition(camera->ScreenPointToNavCoord({edge.x, 720 - edge.y}));
        camera->ShowObject(shown);
        Frames(120);
        Vector2 place = OnScreen(shown->Position());
        CHECK(Rect(120, 120, 1040, 571).Contains(place));
        CHECK(Vector2::Distance(place, edge) < 260);
        // Once is enough.
        camera->ShowObject(shown);
        Frames(60);
        CHECK(OnScreen(shown->Position()) == place);
    }
}

TEST_CASE_FIXTURE(CameraTown, "Who carries a building beyond the edge of the screen stays there") {
    Player::Current()->SetLevel(Map::instance()->minDragLevel);
    const Vector3 own{8, 0, 8};
    camera->ShowInstant(own);
    Frames(2);
    // He is about to be led back from a scene.
    camera->BorrowView(nullptr);
    Press(OnScreen(ObjectOf(43)->Position()));
    Frames(120);
    REQUIRE(Map::IsDragging());
    Move({1270, 360});
    Frames(60);
    Release({1270, 360});
    Map::instance()->DragCancel();
    Frames(240);
    CHECK(Vector3::Distance(camera->GetPivot(), own) > 2);
}

TEST_CASE_FIXTURE(CameraTown, "From where the game has led him, the player gets back to his work") {
    enum Act { Return, Destroy, Pull, Wait, Scroll, Turn };
    const float far = camera->GetZoomValue(GameCamera::ZoomLevel::Far);
    const Vector3 work{8, 0, 8};
    for (Act act : {Return, Destroy, Pull, Wait, Scroll, Turn}) {
        CAPTURE(act);
        camera->Zoom(far, true);
        camera->ShowInstant(work);
        Frames(2);
        Ref<SceneObject> owner = NewOwner();
        camera->BorrowView(owner);
        camera->Follow(ObjectOf(43));
        camera->Zoom(GameCamera::ZoomLevel::Normal);
        Frames(240);
        Vector2 nothing = OnScreen({9, 0, 22.5f});
        if (act == Destroy) DestroyNow(owner);
        if (act == Turn) input.Push({.kind = InputKind::Wheel, .position = nothing, .amount = 1});
        if (act == Scroll || act == Pull) {
            // In a lesson the view can't be pulled away from what it follows.
            if (act == Pull) GameCamera::Block(owner, Restrictions::Clicks);
            Press(nothing);
            Frames(2);
            Move(nothing + Vector2(60, 0));
            Frames(30);
            Release(nothing + Vector2(60, 0));
            Frames(2);
            GameCamera::Unblock(owner);
        }
        if (act != Wait) camera->ReturnView(owner);
        // It goes there without a jump.
        float longest = 0;
        for (int frame = 0; frame < 210; ++frame) {
            Vector3 before = camera->GetPivot();
            Frames(1);
            longest = std::max(longest, Vector3::Distance(before, camera->GetPivot()));
        }
        CHECK(longest < 1);
        CHECK((camera->zoom() == far) == (act < Wait));
        CHECK((Vector3::Distance(camera->GetPivot(), work) < 0.1f) == (act < Wait));
        CHECK(GameCamera::GetRestrictions() == Restrictions::None);
        if (act == Wait) camera->ReturnView(owner);
        Frames(240);
    }
}

TEST_CASE_FIXTURE(CameraTown, "Who is led away twice gets back to where he was first") {
    Vector3 work = camera->GetPivot();
    Ref<SceneObject> first = NewOwner(), second = NewOwner();
    for (const Ref<SceneObject>& borrower : {first, second}) {
        camera->BorrowView(borrower);
        camera->Follow(ObjectOf(25));
        Frames(240);
    }
    camera->ReturnView(second);
    Frames(240);
    CHECK(Vector3::Distance(camera->GetPivot(), work) > 1);
    camera->ReturnView(first);
    Frames(240);
    CHECK(Vector3::Distance(camera->GetPivot(), work) < 0.1f);
    CHECK(GameCamera::GetRestrictions() == Restrictions::None);
}

TEST_CASE_FIXTURE(CameraTown, "A scene leads nobody who is free, and whoever was led finds back") {
    Vector3 work = camera->GetPivot();
    // The last one begins where the view is led already.
    for (bool isLed : {false, true, true}) {
        CAPTURE(isLed);
        auto* lesson = Scenes::Active()->AddObject("Lesson")->AddComponent<TutorialBase>();
        auto* target = lesson->GetObject()->AddComponent<TutorialActionSetTarget>();
        target->Data = {std::uint16_t(EntityDatabase::instance()->Item("lighthouse")->id)};
        auto* pause = lesson->GetObject()->AddComponent<TutorialActionPause>();
        lesson->Stages = {target, lesson->GetObject()->AddComponent<TutorialActionCameraMove>(), pause};
        lesson->RefreshLinks();
        if (isLed) GameCamera::Block(lesson, Restrictions::Clicks);
        lesson->Begin();
        Frames(400);
        CHECK((Vector3::Distance(camera->GetPivot(), work) > 1) == isLed);
        CHECK(pause->IsPlaying() == isLed);
        lesson->Stop();
    }
    Frames(400);
    CHECK(Vector3::Distance(camera->GetPivot(), work) < 0.1f);
}

TEST_CASE_FIXTURE(CameraTown, "The wheel zooms to what lies under the mouse") {
    Vector3 place{14, 0, 12};
    struct Row {
        float turned;
        bool isThere;
    };
    // There is no second level beyond the middle one.
    for (auto [turned, isThere] : {Row{1, true}, {1, false}, {-1, true}}) {
        CAPTURE(turned);
        Vector2 pointer = OnScreen(place);
        float before = camera->zoom();
        input.Push({.kind = InputKind::PointerMove, .position = pointer});
        input.Push({.kind = InputKind::Wheel, .position = pointer, .amount = turned});
        Frames(180);
        CHECK((std::abs(camera->zoom() - before) > 0.2f) == isThere);
        CHECK(Vector2::Distance(OnScreen(place), pointer) < 6);
    }
    // The next time it begins as far away as the player likes to be.
    input.Push({.kind = InputKind::Wheel, .position = {640, 360}, .amount = -1});
    Frames(180);
    Restart(10);
    Frames(180);
    CHECK(GameCamera::instance()->zoom() == 1);
}

TEST_CASE_FIXTURE(CameraTown, "The town is seen from where it was left") {
    camera->ShowInstant(grass);
    Frames(10);
    // That it has led him elsewhere is the game's affair.
    camera->BorrowView(NewOwner());
    camera->ShowInstant({5, 0, 25});
    Restart(10);
    Frames(60);
    auto isThere = [] { return Vector3::Distance(GameCamera::PointCamera(), grass) < 0.01f; };
    CHECK(isThere());
    for (const LooseValue& damaged : {LooseValue("far"), LooseValue(-90), LooseValue(1e300)}) {
        JsonObject view{{"x", damaged}, {"z", damaged}};
        PlayerData::Get()->Deserialize({{"view", view}});
        CHECK(isThere());
    }
    // A friend looks elsewhere.
    Player* friendly = Player::Create();
    PlayerData::Get(friendly)->Deserialize({{"view", JsonObject{{"x", 5}, {"z", 25}}}});
    CHECK(isThere());
}

TEST_CASE_FIXTURE(CameraTown, "Two fingers zoom, and the view comes to rest at a level") {
    Vector2 middle{640, 360};
    // From one point there is no telling how far they have gone.
    Press(middle, 0);
    Press(middle, 1);
    Frames(2);
    Move(middle + Vector2(100, 0), 1);
    Frames(2);
    CHECK(camera->zoom() == doctest::Approx(0.5f));
    Move(middle + Vector2(200, 0), 1);
    Frames(2);
    CHECK(camera->zoom() == doctest::Approx(0.2f));
    Move(middle + Vector2(220, 0), 1);
    Frames(1);
    Release(middle + Vector2(220, 0), 1);
    Release(middle, 0);
    Frames(300);
    CHECK(camera->zoom() == 0);
    Picture("camera_near");
    camera->Zoom(1, true);
    Frames(2);
    Picture("camera_far");
}

TEST_CASE_FIXTURE(CameraTown, "A pinch leads the way it went, also when the fingers rest before they lift") {
    struct Row {
        float zoom, distance, last, wanted;
    };
    for (auto [zoom, distance, last, wanted] : {Row{0.5f, 200, 260, 0},
                                                {0.5f, 200, 160, 1},
                                                {0.5f, 200, 202, 0.5f},
                                                {0, 200, 260, 0},
                                                {0, 300, 200, 0.5f},
                                                {1, 100, 200, 0.5f},
                                                {1, 100, 500, 0}}) {
        CAPTURE(zoom);
        CAPTURE(last);
        camera->Zoom(zoom, true);
        Press({400, 400}, 0);
        Press({400 + distance, 400}, 1);
        Frames(5);
        Move({400 + last, 400}, 1);
        Frames(10);
        Release({400 + last, 400}, 1);
        Release({400, 400}, 0);
        Frames(300);
        CHECK(camera->zoom() == wanted);
    }
}

TEST_CASE_FIXTURE(CameraTown, "Two fingers don't stop a zoom of the game, and can zoom after it") {
    camera->Zoom(GameCamera::ZoomLevel::Far);
    for (float wanted : {1.0f, 0.5f}) {
        for (int finger : {0, 1}) Press({500.0f + 200 * float(finger), 400}, finger);
        Frames(5);
        Move({800, 400}, 1);
        Frames(1);
        for (int finger : {0, 1}) Release({500.0f + 300 * float(finger), 400}, finger);
        Frames(300);
        CHECK(camera->zoom() == doctest::Approx(wanted));
    }
}

TEST_CASE_FIXTURE(CameraTown, "The finger that is left of a pinch scrolls, and taps nothing") {
    int taps = 0;
    Subscription tapped = GameCamera::OnClick.Subscribe([&](SceneObject*) { ++taps; });
    for (int lifted : {0, 1}) {
        for (float way : {0, 60}) {
            CAPTURE(lifted);
            CAPTURE(way);
            Vector2 places[] = {{500, 400}, {800, 400}};
            for (int finger : {0, 1}) Press(places[finger], finger);
            Frames(5);
            Release(places[lifted], lifted);
            Frames(5);
            Vector3 before = GameCamera::PointCamera();
            Move(places[1 - lifted] + Vector2(way, 0), 1 - lifted);
            Frames(2);
            CHECK((Vector3::Distance(GameCamera::PointCamera(), before) > 1) == (way > 0));
            Release(places[1 - lifted] + Vector2(way, 0), 1 - lifted);
            Frames(1);
            CHECK(taps == 0);
            // The next one does, however soon it comes.
            TapAt(places[0]);
            CHECK(std::exchange(taps, 0) == 1);
            Frames(40);
        }
    }
}

TEST_CASE_FIXTURE(CameraTown, "Beside the picture of a mushroom one taps the house behind it") {
    SceneObject* mushroom = FirstFind();
    mushroom->SetPosition(ObjectOf(43)->Position() + Vector3(0.5f, 0, 0.5f));
    camera->ShowInstant(mushroom->Position());
    Frames(2);
    const Rect seen = camera->ScreenRect(mushroom);
    auto at = [&](float way) {
        return camera->GetScreenPointObject(
            camera->camera()->ScreenRay(seen.Center() + Vector2(way * seen.width, 0)), 0);
    };
    CHECK(at(0) == mushroom);
    CHECK(at(0.6f) == ObjectOf(43));
}

TEST_CASE_FIXTURE(CameraTown, "However far the player scrolls, most of what he sees is the town") {
    std::vector<Ref<EntityBase>> standing = Player::Current()->Entities->GetEntities();
    for (auto [level, border] : {std::pair(GameCamera::ZoomLevel::Close, -1.0f),
                                 {GameCamera::ZoomLevel::Normal, 3.5f},
                                 {GameCamera::ZoomLevel::Far, 8.0f}}) {
        CAPTURE(border);
        camera->Zoom(level, true);
        camera->ShowInstant({12, 0, 12});
        for (int drag = 0; drag < 12; ++drag) {
            Press({640, 100});
            Frames(2);
            Move({640, 650});
            Frames(2);
            Release({640, 650});
            Frames(30);
        }
        CHECK(Vector3::Distance(camera->GetPivot(), {border, 0, border}) < 0.01f);
        Picture("camera_border_" + std::to_string(int(level)));
        for (const Ref<EntityBase>& entity : standing) {
            // Some come and go.
            auto data = entity ? entity->GetData<ComponentMapObjectData>() : nullptr;
            if (!data || !data->mapObject) continue;
            CAPTURE(entity->EntityData()->name);
            Vector3 position = data->mapObject->GetObject()->Position();
            camera->ShowInstant(
                camera->GetCameraPosition(position + camera->GetCenterOffset(data->mapObject)));
            Frames(1);
            CHECK(camera->IsWellSeen(position));
        }
    }

    // Borders of 40 by 10, turned around their middle.
    struct Row {
        float angle;
        Vector3 wanted, kept;
    };
    camera->borderMod = {0, 0};
    Vector3 centre(12, 0, 12);
    for (const Row& row : {Row{0, {100, 0, 0}, {20, 0, 0}},
                           {90, {100, 0, 0}, {5, 0, 0}},
                           {90, {0, 0, 100}, {0, 0, 20}},
                           {45, {100, 0, -100}, {14.142f, 0, -14.142f}},
                           {45, {100, 0, 100}, {3.536f, 0, 3.536f}}}) {
        CAPTURE(row.angle);
        camera->RefreshCameraConstraints(centre, 40, 10, row.angle);
        camera->ShowInstant(centre + row.wanted);
        Frames(1);
        CHECK(Vector3::Distance(GameCamera::PointCamera(), centre + row.kept) < 0.01f);
    }
}

TEST_CASE_FIXTURE(CameraTown, "At a border the town stops below the hand instead of sliding aside") {
    auto pull = [this](Vector2 way) {
        Vector2 start = Vector2(640, 360) - way / 2;
        Press(start);
        Frames(2);
        for (int step = 1; step <= 10; ++step) {
            Move(start + way * (float(step) / 10));
            Frames(1);
        }
        Release(start + way);
        Frames(60);
    };
    const Vector3 middle(18, 0, 18), nearBorder(1, 0, 12);
    camera->borderMod = {-1, -1};
    camera->ShowInstant(nearBorder);
    Frames(1);
    Vector2 before = OnScreen(nearBorder);
    pull({0, 400});
    Vector2 moved = OnScreen(nearBorder) - before;
    CHECK(moved.y > 20);
    CHECK(std::abs(moved.x) < 2);
    // Nor does a border hold the view on its way into a corner.
    for (Vector3 corner : {Vector3(-1, 0, -1), {37, 0, -1}, {37, 0, 37}, {-1, 0, 37}}) {
        CAPTURE(corner.x);
        CAPTURE(corner.z);
        camera->ShowInstant((corner + middle) / 2);
        Frames(1);
        for (int i = 0; i < 6; ++i) pull((OnScreen(middle) - OnScreen(corner)) * 0.2f);
        CHECK(Vector3::Distance(GameCamera::PointCamera(), corner) < 0.5f);
    }
}

TEST_CASE_FIXTURE(CameraTown, "Permissions win over restrictions, and who is gone restricts nothing") {
    SceneObject* strict = NewOwner();
    SceneObject* kind = NewOwner();
    GameCamera::Block(strict, Restrictions::Everything);
    GameCamera::Allow(kind, Restrictions::Clicks);
    CHECK(int(GameCamera::GetRestrictions()) == 14);

    // No window comes by itself.
    int opened = 0;
    GUIManager::Instance()->CallInQueue([&] { ++opened; });
    Frames(10);
    CHECK(opened == 0);

    DestroyNow(strict);
    GameCamera::UpdateRestrictions();
    CHECK(GameCamera::GetRestrictions() == Restrictions::None);
    Frames(10);
    CHECK(opened == 1);
}

TEST_CASE_FIXTURE(CameraTown, "While the interface is restricted, only what is allowed answers") {
    SceneObject* owner = NewOwner();
    int taps = 0;
    Subscription tapped = GameCamera::OnClick.Subscribe([&](SceneObject*) { ++taps; });
    UIDialog::Show("", {UIDialog::Label("")});
    Frames(30);
    GameCamera::Block(owner, Restrictions::UI);
    Tap("Dialog/Close");
    CHECK(GUIManager::IsWindowOpened<UIDialog>());
    GameCamera::Allow(owner, Restrictions::None, {}, {Scenes::Find("Interface/Dialog/Close")});
    Tap("Dialog/Close");
    CHECK_FALSE(GUIManager::IsWindowOpened<UIDialog>());
    // The town below got none of it.
    CHECK(taps == 0);
}

TEST_CASE_FIXTURE(CameraTown, "Of objects shown one after the other, only the last may be tapped") {
    SceneObject* first = NewOwner();
    camera->ShowObject(ObjectOf(43), first);
    Frames(90);
    CHECK(GameCamera::AllowedUI().size() == 1);
    camera->ShowObject(ObjectOf(25), camera);
    // The first owner's permission went with its object.
    REQUIRE(GameCamera::AllowedUI().size() == 1);
    CHECK(GameCamera::AllowedUI()[0] == ObjectOf(25));
    Frames(240);
    TapAt(OnScreen(grass));
    CHECK(GameCamera::AllowedUI().empty());
}
