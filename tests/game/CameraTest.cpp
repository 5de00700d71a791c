#include <doctest/doctest.h>

#include <cmath>
#include <utility>

#include "engine/scene/SceneObject.h"
#include "engine/view/SpriteRenderer.h"
#include "engine/world/BoxCollider.h"
#include "game/Scripts/GUI/Windows/Production/UIFactory.h"
#include "game/Scripts/GUI/Windows/Progress/UISettingsInterface.h"
#include "game/Tovrana/Entities/Behaviours/EntityFarm.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Scripts/Bubbles/BubbleButton.h"
#include "sdk/Scripts/ClickerManager/ClickerManager.h"
#include "sdk/Scripts/ClickerManager/ClickerObject.h"
#include "sdk/Scripts/Entities/Behaviours/EntityBusiness.h"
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
    // What its picture covers of the screen, from the top left.
    Rect Seen(SceneObject* object) {
        Vector3 corners[4];
        object->GetComponentInChildren<SpriteRenderer>()->Corners(corners);
        return Rect::FromCorners(OnScreen(corners[0]), OnScreen(corners[2]));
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

TEST_CASE_FIXTURE(CameraTown, "With each press on the same spot one reaches what stands behind") {
    SceneObject* barn = Player::Current()->Entities->GetEntity("barn")->ViewGameObject();
    camera->ShowInstant(barn->Position());
    Frames(2);
    // A well is hidden there.
    Move(OnScreen(barn->Position() + Vector3(-2, 0, -1)));
    Frames(1);
    SceneObject* well = Player::Current()->Entities->GetEntity("well")->ViewGameObject();
    for (SceneObject* expected : {barn, well, barn, well})
        CHECK(camera->GetScreenPointObjectAuto() == expected);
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

TEST_CASE_FIXTURE(CameraTown, "What a lesson allows can be reached behind something that hangs before it") {
    int taps = 0;
    Subscription tapped = House()->OnSelectSecond.Subscribe([&](bool) { ++taps; });
    SceneObject* veil = NewOwner();
    veil->layer = LayersManager::clickableLayer;
    veil->AddComponent<BoxCollider>();
    veil->SetPosition(ObjectOf(43)->Position() - camera->GetObject()->Rotation() * Vector3::Forward() * 5);
    GameCamera::Block(veil, Restrictions::Clicks);
    GameCamera::Allow(veil, Restrictions::None, {House()->Entity()});
    for (int expected : {0, 1}) {
        TapAt(OnScreen(ObjectOf(43)->Position()));
        CHECK(taps == expected);
    }
}

TEST_CASE_FIXTURE(CameraTown, "Where a lesson allows only a bakery, its loaf can be taken by the bubble") {
    Ref<EntityBusiness> bakery = Player::Current()->Entities->GetEntity<EntityBusiness>();
    REQUIRE(bakery->StartJob(ItemDatabase::instance()->Item("bread")));
    bakery->jobs->DoCurrentJob();
    Frames(90);
    SceneObject* lesson = NewOwner();
    GameCamera::Block(lesson, Restrictions::Clicks);
    GameCamera::Allow(lesson, Restrictions::None, {bakery});
    auto* bubble = bakery->BubbleNode()->GetComponentInChildren<BubbleButton>().Get();
    REQUIRE(bubble);
    TapAt(Seen(bubble->GetObject()).Center());
    CHECK_FALSE(bakery->IsReady());
}

TEST_CASE_FIXTURE(CameraTown, "A tap brings the view to the building, and the next one works on arrival") {
    int taps = 0;
    Subscription tapped = House()->OnSelectSecond.Subscribe([&](bool) { ++taps; });
    const Vector2 middle{640, 360};
    CHECK(Vector2::Distance(OnScreen(ObjectOf(43)->Position()), middle) > 100);
    for (int expected : {1, 2}) {
        TapAt(OnScreen(ObjectOf(43)->Position()));
        CHECK(taps == expected);
        Frames(180);
        CHECK(Vector2::Distance(OnScreen(ObjectOf(43)->Position()), middle) < 100);
    }
}

TEST_CASE_FIXTURE(CameraTown, "A way of 30 units takes 52 steps, as each covers a share of what is left") {
    int steps = 0;
    bool isThere = false;
    Subscription reached = camera->onCameraReach.Subscribe([&] { isThere = true; });
    camera->showApproachCurve = AnimationCurve::Linear(0, 0, 1, 1);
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

TEST_CASE_FIXTURE(CameraTown, "Who is no longer led along with something looks again at where he was") {
    const Vector3 own{8, 0, 8};
    camera->ShowInstant(own);
    Frames(2);
    camera->Follow(ObjectOf(43));
    Frames(120);
    CHECK(Vector3::Distance(camera->GetPivot(), own) > 2);
    // In a lesson the view can't be pulled away from it.
    SceneObject* lesson = NewOwner();
    GameCamera::Block(lesson, Restrictions::Clicks);
    Vector3 followed = camera->GetPivot();
    Press({640, 360});
    Frames(2);
    Move({900, 360});
    Frames(30);
    CHECK(Vector3::Distance(camera->GetPivot(), followed) < 0.1f);
    Release({900, 360});
    Frames(10);
    camera->StopFollow();
    Frames(1);
    CHECK(Vector3::Distance(camera->GetPivot(), own) < 0.1f);
    GameCamera::Unblock(lesson);
    // His own hand ends it where the view is.
    camera->Follow(ObjectOf(43));
    Frames(120);
    TapAt(OnScreen(grass));
    Frames(60);
    CHECK(Vector3::Distance(camera->GetPivot(), followed) < 0.1f);
    CHECK(GameCamera::GetRestrictions() == Restrictions::None);
}

TEST_CASE_FIXTURE(CameraTown, "A scene leads the view to its target, and goes on at once") {
    camera->Zoom(GameCamera::ZoomLevel::Far, true);
    auto* lesson = Scenes::Active()->AddObject("Lesson")->AddComponent<TutorialBase>();
    auto* target = lesson->GetObject()->AddComponent<TutorialActionSetTarget>();
    target->Data = {std::uint16_t(EntityDatabase::instance()->Item("lighthouse")->id)};
    auto* pause = lesson->GetObject()->AddComponent<TutorialActionPause>();
    lesson->Stages = {target, lesson->GetObject()->AddComponent<TutorialActionCameraMove>(), pause};
    lesson->RefreshLinks();
    lesson->Begin();
    CHECK(pause->IsPlaying());
    Frames(400);
    Vector3 place = Player::Current()->Entities->GetEntity("lighthouse")->ViewObjectWorldPosition();
    CHECK(Vector2::Distance(OnScreen(place), {640, 360}) < 200);
    CHECK(camera->zoom() == camera->GetZoomValue(GameCamera::ZoomLevel::Normal));
    lesson->Stop();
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
    // The next time it begins as it was authored.
    camera->ShowInstant(grass);
    Restart(10);
    Frames(180);
    camera = GameCamera::instance();
    CHECK(camera->zoom() == camera->GetZoomValue(GameCamera::ZoomLevel::Normal));
    CHECK(GameCamera::PointCamera() == camera->startingPosition);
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
    CHECK(camera->zoom() == doctest::Approx(0.25f));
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

TEST_CASE_FIXTURE(CameraTown, "A pinch goes on to the next level, outwards when the fingers rest") {
    struct Row {
        float zoom, distance, last;
        int rest;
        float wanted;
    };
    for (auto [zoom, distance, last, rest, wanted] : {Row{0.5f, 200, 260, 1, 0},
                                                      {0.5f, 200, 160, 1, 1},
                                                      {0.5f, 200, 260, 10, 1},
                                                      {1, 100, 500, 1, 0.5f},
                                                      {1, 100, 500, 10, 0.5f},
                                                      {0, 300, 200, 1, 0.5f},
                                                      {0, 200, 260, 10, 0}}) {
        CAPTURE(zoom);
        CAPTURE(last);
        CAPTURE(rest);
        camera->Zoom(zoom, true);
        Press({400, 400}, 0);
        Press({400 + distance, 400}, 1);
        Frames(5);
        Move({400 + last, 400}, 1);
        Frames(rest);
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
    const Rect seen = Seen(mushroom);
    auto at = [&](float way) {
        Move(seen.Center() + Vector2(way * seen.width, 0));
        Frames(1);
        return camera->GetScreenPointObject();
    };
    CHECK(at(0) == mushroom);
    CHECK(at(0.6f) == ObjectOf(43));
}

TEST_CASE_FIXTURE(CameraTown, "However far the player scrolls, the middle of the screen stays in the town") {
    for (int drag = 0; drag < 6; ++drag) {
        Press({640, 100});
        Frames(2);
        Move({640, 650});
        Frames(2);
        Release({640, 650});
        Frames(30);
    }
    Vector3 place = camera->GetPivot();
    CHECK(place.x == doctest::Approx(-1));
    CHECK(place.z == doctest::Approx(-1));
    Picture("camera_border");
    // Or a tap would bring it there, and the border take it back.
    std::vector<Ref<EntityBase>> standing = Player::Current()->Entities->GetEntities();
    for (const Ref<EntityBase>& entity : standing) {
        // Some come and go.
        auto data = entity ? entity->GetData<ComponentMapObjectData>() : nullptr;
        if (!data || !data->mapObject) continue;
        CAPTURE(entity->EntityData()->name);
        Vector3 position = data->mapObject->GetObject()->Position();
        Vector3 shown = camera->GetCameraPosition(position + camera->GetCenterOffset(data->mapObject));
        camera->ShowInstant(shown);
        Frames(1);
        CHECK(Vector3::Distance(GameCamera::PointCamera(), shown) < 0.01f);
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

TEST_CASE_FIXTURE(CameraTown, "Objects shown one after the other give the player's own zoom back") {
    SceneObject* first = NewOwner();
    camera->ShowObject(ObjectOf(43), first);
    Frames(90);
    CHECK(camera->zoom() < 0.4f);
    CHECK(GameCamera::AllowedUI().size() == 1);
    camera->ShowObject(ObjectOf(25), camera);
    Frames(240);
    // The first owner's permission went with its object.
    REQUIRE(GameCamera::AllowedUI().size() == 1);
    CHECK(GameCamera::AllowedUI()[0] == ObjectOf(25));
    CHECK(camera->zoom() < 0.4f);
    TapAt(OnScreen(grass));
    Frames(120);
    CHECK(GameCamera::AllowedUI().empty());
    CHECK(camera->zoom() == doctest::Approx(0.5f));
}

TEST_CASE_FIXTURE(CameraTown, "Who opens what he was shown, and closes it, has his own zoom back") {
    const float far = camera->GetZoomValue(GameCamera::ZoomLevel::Far);
    camera->Zoom(far, true);
    SceneObject* mill = Player::Current()->Entities->GetEntity("mill")->ViewGameObject();
    for (bool isNear : {false, true}) {
        for (int rest : {2, 11}) {
            CAPTURE(isNear);
            CAPTURE(rest);
            GUIManager::GetWindow<UIFactory>()->AutoZoomIn = isNear;
            camera->ShowObject(mill);
            Frames(120);
            CHECK(camera->zoom() < far - 0.1f);
            Vector2 finger = OnScreen(mill->Position() + Vector3(0, 0.8f, 0));
            // The own zoom may be on its way already when the window opens.
            Press(finger);
            Frames(rest);
            Release(finger);
            Frames(120);
            REQUIRE(GUIManager::IsWindowOpened<UIFactory>());
            CHECK(camera->zoom() == (isNear ? 0 : far));
            GUIManager::CloseAllWindows(true);
            Frames(120);
            CHECK(camera->zoom() == far);
        }
    }
}
