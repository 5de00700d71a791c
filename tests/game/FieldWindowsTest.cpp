#include <doctest/doctest.h>

#include "engine/interface/Button.h"
#include "engine/interface/Image.h"
#include "engine/view/LineRenderer.h"
#include "game/Scripts/Drops/ToolsDropper.h"
#include "game/Scripts/GUI/Windows/Production/UIFarm.h"
#include "game/Scripts/GUI/Windows/Production/UIProgressInterface.h"
#include "game/Scripts/GUI/Windows/Production/UISpeedUpButton.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Scripts/Entities/Behaviours/EntityProducer.h"
#include "sdk/Scripts/GUI/GUIList.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/GroupLayoutPool.h"
#include "sdk/Scripts/GUI/UIDialog.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Items/PlayerItemsStorage.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "tests/game/WorkTown.h"

TEST_CASE_FIXTURE(WorkTown, "One stroke plants six fields, another harvests them") {
    std::vector<EntityProducer*> fields = All("field");
    REQUIRE(fields.size() == 6);
    Items().AddItem(Stack("wheat", 10), nullptr, StatisticTag::DEBUG);
    int wheat = Items().ItemCount("wheat");
    TapAt(At(fields[0]));
    Frames(40);
    Picture("work_0_seeds");
    Stroke(fields, "work_1_planting");
    for (EntityProducer* field : fields) CHECK(field->IsWorking());
    CHECK(Items().ItemCount("wheat") == wheat - 6);
    CHECK_FALSE(UIFeedBase::CurrentFeedWindow);
    TapAt(At(fields[1]));
    Frames(60);
    Picture("work_2_growing");
    REQUIRE(GUIManager::GetOpened<UIProgressInterface>());
    CHECK(UIProgressInterface::GetElement<UIProgressInterface>()->GetTargets().size() == 6);
    // A tap on the grass puts it away.
    TapAt({300, 230});
    CHECK_FALSE(Progress());
    for (EntityProducer* field : fields) field->jobs->DoCurrentJob();
    Frames(90);
    TapAt(At(fields[0]));
    Frames(40);
    Picture("work_3_ripe");
    wheat = Items().ItemCount("wheat");
    Stroke(fields, "work_4_harvest");
    Frames(200);
    CHECK(Items().ItemCount("wheat") == wheat + 18);
}

TEST_CASE_FIXTURE(WorkTown, "A stroke over fields does nothing before it comes to the tapped one") {
    std::vector<EntityProducer*> fields = All("field");
    TapAt(At(fields[0]));
    Frames(40);
    Stroke({fields[4], fields[5]}, "work_missed");
    for (EntityProducer* field : fields) CHECK(field->IsIdle());
    REQUIRE(UIFeedBase::CurrentFeedWindow);
    Stroke({fields[5], fields[0], fields[1]}, "work_on_the_way");
    for (std::size_t i : {0u, 1u}) CHECK(fields[i]->IsWorking());
    CHECK(fields[5]->IsIdle());
    CHECK_FALSE(UIFeedBase::CurrentFeedWindow);
}

TEST_CASE_FIXTURE(WorkTown,
                  "Fields for which there are seeds are sown at once, the next when its seed is bought") {
    std::vector<EntityProducer*> fields = All("field");
    Items().RemoveItem(Stack("wheat", Items().ItemCount("wheat") - 2), nullptr, StatisticTag::DEBUG);
    TapAt(At(fields[0]));
    Frames(40);
    Stroke({fields[0], fields[1], fields[2]}, "work_few_seeds");
    CHECK(std::ranges::count_if(fields, &EntityProducer::IsWorking) == 2);
    CHECK(Tap("Dialog/Buttons/dialog_button_default"));
    for (std::size_t i : {0u, 1u, 2u}) CHECK(fields[i]->IsWorking());
}

TEST_CASE_FIXTURE(WorkTown, "Who feeds his sheep sees their feed, and isn't led on to the fields") {
    EntityBase* pen = EntityBase::Create(EntityDatabase::instance()->Item("sheep_pen"), {10.5f, 0, 19.5f});
    Frames(20);
    REQUIRE(GUIManager::OpenEntityInterface(pen));
    CHECK(UIFeedBase::CurrentFeedWindow->GetTargets() == std::vector{pen});
    CHECK(UIFeedBase::GetItemObject(ItemDatabase::instance()->Item("feed"), false));
}

TEST_CASE_FIXTURE(WorkTown, "On a slow device a quick stroke misses no field that it crosses") {
    std::vector<EntityProducer*> fields = All("field");
    // They lie in two rows of three.
    std::ranges::sort(fields, {}, [](EntityProducer* field) {
        Vector3 place = field->ViewObjectWorldPosition();
        return std::pair(place.x, place.z);
    });
    EntityProducer *first = fields[0], *last = fields[4];
    TapAt(At(first));
    Frames(40);
    SceneObject* cell = UIFeedBase::GetItemObject(nullptr, true);
    REQUIRE(cell);
    Press(MiddleOf(cell));
    Frames(3);
    for (EntityProducer* field : {first, last}) {
        Move(At(field));
        Frames(1);
    }
    Release(At(last));
    Frames(30);
    auto isBetween = [&](EntityProducer* field) {
        return DistanceToLine(At(field), At(first), At(last)) < 20;
    };
    CHECK(std::ranges::count_if(fields, isBetween) > 2);
    for (EntityProducer* field : fields) {
        if (isBetween(field)) CHECK(field->IsWorking());
    }
}

TEST_CASE_FIXTURE(WorkTown, "A find without room for it ends the harvest, and a larger storage is offered") {
    std::vector<EntityProducer*> fields = All("field");
    for (DropSetting& drop : ToolsDropper::Instance()->FarmDrops.DropChance) drop.Chance = 100;
    Items().AddItem(Stack("log", 40), nullptr, StatisticTag::DEBUG, ProcessMethod::NoCheck);
    for (EntityProducer* field : fields) {
        field->jobs->AddJob(ItemDatabase::instance()->Item("wheat"));
        field->jobs->DoCurrentJob();
    }
    Frames(90);
    REQUIRE(GUIManager::OpenEntityInterface(fields[0]));
    Frames(40);
    Stroke(fields, "work_full_warehouse");
    CHECK(fields[0]->IsIdle());
    CHECK(fields[1]->IsReady());
    CHECK(GUIManager::GetOpened<UIDialog>());
}

TEST_CASE_FIXTURE(WorkTown, "A basket has no pages to turn") {
    EntityProducer* field = All("field").front();
    field->jobs->AddJob(ItemDatabase::instance()->Item("wheat"));
    field->jobs->DoCurrentJob();
    REQUIRE(GUIManager::OpenEntityInterface(field));
    Frames(30);
    CHECK_FALSE(Tap("Farm/Pager/Next"));
}

TEST_CASE_FIXTURE(WorkTown, "A line leads from field to field, rather on than back") {
    std::vector<EntityProducer*> fields = All("field");
    for (int i = 3; i < 6; ++i)
        fields[std::size_t(i)]->SetViewObjectWorldPosition({float(12 + 2 * (i - 3)), 0, 18});
    GameCamera::instance()->SetZoom(0.5f);
    UIFarm* window = GUIManager::GetWindow<UIFarm>();
    REQUIRE(window->Open(fields[0]));
    const std::vector<Vector3>& points = window->LineDrawer->points;
    REQUIRE(points.size() == 33);
    Vector3 first = fields[0]->ViewObjectWorldPosition();
    static constexpr Vector3 corners[] = {{0, 0, 0}, {2, 0, 0}, {4, 0, 0}, {4, 0, 3}, {2, 0, 3}};
    for (std::size_t i = 0; i < 5; ++i) CHECK(points[i * 8] - points[0] == corners[i]);
    CHECK(first == Vector3(12, 0, 15));
    Frames(150);
    Picture("work_line");
    window->Close();
    CHECK_FALSE(window->LineDrawer->IsEnabled());
}

TEST_CASE_FIXTURE(WorkTown, "After a pinch or a sowing the view stays as it is") {
    EntityProducer* field = All("field").front();
    Ref<GameCamera> camera = GameCamera::instance();
    for (bool isPinch : {true, false}) {
        CAPTURE(isPinch);
        camera->Zoom(GameCamera::ZoomLevel::Normal, true);
        Look(field, {0.6f, 0.2f});
        TapAt(At(field));
        Frames(60);
        Vector3 before = GameCamera::PointCamera();
        if (isPinch) {
            for (int finger : {0, 1}) Press({500.0f + 300 * float(finger), 300}, finger);
            Frames(2);
            Move({1100, 300}, 1);
            Frames(1);
            for (int finger : {0, 1}) Release({500.0f + 600 * float(finger), 300}, finger);
            Frames(180);
            before = GameCamera::PointCamera();
        } else {
            Stroke({field}, "work_stays");
            CHECK(field->IsWorking());
        }
        Frames(180);
        CHECK_FALSE(UIFeedBase::CurrentFeedWindow);
        CHECK(Vector3::Distance(GameCamera::PointCamera(), before) < 0.1f);
        CHECK(camera->zoom() == (isPinch ? 0 : 0.5f));
    }
}

TEST_CASE_FIXTURE(WorkTown, "A harvest that fills the barn leaves the rest, and a larger one is offered") {
    std::vector<EntityProducer*> fields = All("field");
    fields.resize(2);
    for (EntityProducer* field : fields) {
        field->jobs->AddJob(ItemDatabase::instance()->Item("wheat"));
        field->jobs->DoCurrentJob();
    }
    const PlayerItems::Storage& barn = *Items().GetStorage(ItemDatabase::instance()->Item("wheat")->id);
    int harvest = fields[0]->GetDrop().front()->Count;
    // All but one of the second harvest would fit, too.
    int corn = barn.MaxCapacity() - barn.CurrentAmount() - (2 * harvest - 1);
    Items().AddItem(Stack("corn", corn), nullptr, StatisticTag::DEBUG);
    TapAt(At(fields[0]));
    Frames(60);
    Stroke(fields, "work_full");
    CHECK_FALSE(fields[0]->IsReady());
    CHECK(fields[1]->IsReady());
    CHECK(GUIManager::GetOpened<UIDialog>());
}

TEST_CASE_FIXTURE(WorkTown, "Fields that lie below the seeds can be sown, too") {
    std::vector<EntityProducer*> fields = All("field");
    TapAt(At(fields[0]));
    Frames(60);
    Look(fields[0], {0.5f, 0.35f});
    REQUIRE(UIFeedBase::CurrentFeedWindow);
    Rect tray = RectangleNode::Of(UIFeedBase::CurrentFeedWindow->GetObject())->ScreenRect();
    auto isHidden = [&](EntityProducer* field) { return At(field).y > 720 - tray.Max().y; };
    std::vector<EntityProducer*> hidden;
    std::ranges::copy_if(fields, std::back_inserter(hidden), isHidden);
    REQUIRE(hidden.size() > 1);
    Stroke({fields[0], hidden[0], hidden[1]}, "work_below");
    for (std::size_t i : {0u, 1u}) CHECK(hidden[i]->IsWorking());
}

TEST_CASE_FIXTURE(WorkTown, "A field that the seeds hide isn't sown when they are lifted") {
    std::vector<EntityProducer*> fields = All("field");
    GameCamera::instance()->Zoom(GameCamera::ZoomLevel::Close);
    Frames(60);
    EntityProducer* hidden = *std::ranges::max_element(
        fields, {}, [&](EntityProducer* field) { return (At(field) - At(fields[0])).Length(); });
    TapAt(At(fields[0]));
    Frames(60);
    Vector2 seeds = MiddleOf(UIFeedBase::GetItemObject(nullptr, true));
    Look(hidden, {seeds.x / 1280, 1 - seeds.y / 720});
    REQUIRE((seeds - At(hidden)).Length() < 10);
    Stroke({fields[0]}, "work_hidden");
    CHECK(fields[0]->IsWorking());
    CHECK_FALSE(hidden->IsWorking());
}

TEST_CASE_FIXTURE(WorkTown, "A slow hand, too, sows no field that the seeds hide") {
    std::vector<EntityProducer*> fields = All("field");
    TapAt(At(fields[0]));
    Frames(60);
    Vector2 at = MiddleOf(UIFeedBase::GetItemObject(nullptr, true));
    EntityProducer* hidden = *std::ranges::min_element(
        fields, {}, [&](EntityProducer* field) { return (At(field) - at).Length(); });
    Look(hidden, {at.x / 1280, 1 - at.y / 720});
    Press(at);
    Frames(2);
    for (EntityProducer* goal : {hidden, fields[0]}) {
        while ((At(goal) - at).Length() > 2) {
            at = at + (At(goal) - at).Normalised() * 1.8f;
            Move(at);
            Frames(1);
        }
    }
    Release(at);
    Frames(30);
    CHECK(fields[0]->IsWorking());
    CHECK_FALSE(hidden->IsWorking());
}

TEST_CASE_FIXTURE(WorkTown, "All that grows is finished for less than one by one") {
    std::vector<EntityProducer*> fields = All("field");
    int seconds[] = {600, 50, 250}, wheat = ItemDatabase::instance()->Item("wheat")->id;
    for (std::size_t i = 0; i < 3; ++i) fields[i]->jobs->AddJob(seconds[i], wheat, 1);
    // What the window showed before leaves nothing behind.
    auto* window = GUIManager::GetWindow<UIProgressInterface>();
    REQUIRE(window->Open(Clocks::time + 9, 9, "Pause", {}, {}));
    CHECK_FALSE(window->speedUpButton->GetObject()->IsActive());
    window->Close();
    Frames(30);
    bool isPointedAt = false;
    UISpeedUpButton::OnShow = [&] {
        isPointedAt = UISpeedUpButton::GotTarget(UISpeedUpButton::Entities{fields[0]});
    };
    TapAt(At(fields[0]));
    CHECK(isPointedAt);
    Wait(10);
    REQUIRE(Progress());
    CHECK(Shown("Bar/Time") == Clocks::SecToTime(float(fields[0]->jobs->GetCurrentJob()->Timer())));
    CHECK(Shown("Finish/Price") == "3");
    CHECK(Shown("All/What/Count") == "x3");
    CHECK(Shown("All/Finish/Price") == "4");
    Wait(45);
    CHECK(Shown("All/What/Count") == "x2");
    CHECK(UISpeedUpButton::GotTarget(UISpeedUpButton::Entities{fields[2]}));
    CHECK_FALSE(UISpeedUpButton::GotTarget(UISpeedUpButton::Entities{fields[4]}));
    int gems = Items().Gems()->Count;
    CHECK(Tap("Progress/All/Finish"));
    CHECK(Items().Gems()->Count == gems - 4);
    for (std::size_t i = 0; i < 3; ++i) CHECK_FALSE(fields[i]->IsWorking());
}

TEST_CASE_FIXTURE(WorkTown, "A window that collects with a tap never stays open") {
    UIFarm* window = GUIManager::GetWindow<UIFarm>();
    window->CollectInTap = true;
    EntityProducer* field = All("field").front();
    field->jobs->AddJob(ItemDatabase::instance()->Item("wheat"));
    field->jobs->DoCurrentJob();
    Frames(30);
    int wheat = Items().ItemCount("wheat");
    for (int tap = 0; tap < 2; ++tap) {
        window->Open(field);
        CHECK_FALSE(window->IsOpened());
        CHECK(Items().ItemCount("wheat") == wheat + 3);
    }
    CHECK_FALSE(UIFeedBase::CurrentFeedWindow);
}
