#include <doctest/doctest.h>

#include "engine/interface/Button.h"
#include "engine/interface/Image.h"
#include "engine/view/LineRenderer.h"
#include "game/Scripts/Drops/ToolsDropper.h"
#include "game/Scripts/GUI/SoaringText.h"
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
#include "sdk/Scripts/Localization/Language.h"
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

TEST_CASE_FIXTURE(WorkTown, "Fields on the way to the tapped one follow it, and without it they are meant") {
    std::vector<EntityProducer*> fields = All("field");
    Items().AddItem(Stack("wheat", 10), nullptr, StatisticTag::DEBUG);
    TapAt(At(fields[0]));
    Frames(40);
    Stroke({fields[4], fields[5]}, "work_missed");
    CHECK(fields[0]->IsIdle());
    for (std::size_t met : {4u, 5u}) CHECK(fields[met]->IsWorking());
    TapAt(At(fields[0]));
    Frames(40);
    Stroke({fields[2], fields[3], fields[0]}, "work_on_the_way");
    for (std::size_t passed : {0u, 2u, 3u}) CHECK(fields[passed]->IsWorking());
}

TEST_CASE_FIXTURE(WorkTown, "Fields on the way ask for no seeds that the player lacks") {
    std::vector<EntityProducer*> fields = All("field");
    Items().RemoveItem(Stack("wheat", Items().ItemCount("wheat") - 2), nullptr, StatisticTag::DEBUG);
    TapAt(At(fields[0]));
    Frames(40);
    Stroke({fields[3], fields[4], fields[5], fields[0]}, "work_few_seeds");
    CHECK(fields[0]->IsWorking());
    CHECK(std::ranges::count_if(fields, &EntityProducer::IsWorking) <= 2);
    CHECK_FALSE(GUIManager::IsWindowOpened<UIDialog>());
}

TEST_CASE_FIXTURE(WorkTown, "Who feeds his sheep isn't led on to the fields") {
    EntityBase* pen = EntityBase::Create(EntityDatabase::instance()->Item("sheep_pen"), {10.5f, 0, 19.5f});
    Frames(20);
    REQUIRE(GUIManager::OpenEntityInterface(pen));
    CHECK(UIFeedBase::CurrentFeedWindow->GetTargets() == std::vector{pen});
}

TEST_CASE_FIXTURE(WorkTown, "Who has sown one field goes on with the others, as long as there are seeds") {
    std::vector<EntityProducer*> fields = All("field");
    struct Row {
        // Carrots come with the third.
        int level;
        int wheat;
        bool goesOn;
    };
    for (const Row& row : {Row{1, 1, false}, {1, 3, true}, {3, 1, true}}) {
        CAPTURE(row.level);
        CAPTURE(row.wheat);
        Player::Current()->SetLevel(row.level);
        Items().RemoveItem(Stack("wheat", Items().ItemCount("wheat") - row.wheat), nullptr,
                           StatisticTag::DEBUG);
        EntityProducer* field = fields[0];
        TapAt(At(field));
        Frames(40);
        Stroke({field}, "work_last_seed");
        CHECK(field->IsWorking());
        CHECK(bool(GUIManager::GetOpened<UIFarm>()) == row.goesOn);
        GUIManager::CloseAllWindows(true);
        Frames(60);
        field->jobs->DoCurrentJob();
        field->TryCollect(nullptr);
    }
}

TEST_CASE_FIXTURE(WorkTown, "The basket stays as long as a ripe field is in sight") {
    std::vector<EntityProducer*> fields = All("field");
    EntityBase::Create(EntityDatabase::instance()->Item("field"), {28, 0, 28});
    for (EntityProducer* field : All("field")) {
        field->jobs->AddJob(ItemDatabase::instance()->Item("wheat"));
        field->jobs->DoCurrentJob();
    }
    TapAt(At(fields[0]));
    Frames(60);
    Stroke({fields[0]}, "work_basket");
    CHECK(fields[0]->IsIdle());
    Frames(60);
    REQUIRE(GUIManager::GetOpened<UIFarm>());
    // He may go on with any of them.
    Press(MiddleOf(UIFeedBase::GetItemObject(nullptr, true)));
    Frames(3);
    Move(At(fields[4]));
    Frames(20);
    CHECK(fields[4]->IsIdle());
    Release(At(fields[4]));
    Frames(60);
    Stroke(fields, "work_basket_again");
    for (EntityProducer* field : fields) CHECK(field->IsIdle());
    CHECK_FALSE(GUIManager::GetOpened<UIFarm>());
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

TEST_CASE_FIXTURE(WorkTown, "Who reaches for a basket that has just gone doesn't pull the town") {
    EntityProducer* field = All("field").front();
    for (int frames : {1, 90}) {
        CAPTURE(frames);
        field->jobs->AddJob(ItemDatabase::instance()->Item("wheat"));
        field->jobs->DoCurrentJob();
        TapAt(At(field));
        Frames(60);
        Vector2 basket = MiddleOf(UIFeedBase::GetItemObject(nullptr, true));
        // So slowly that nobody would take the next press for a second tap.
        Stroke(std::vector(12, field), "work_one_field");
        REQUIRE_FALSE(UIFeedBase::GetItemObject(nullptr, true));
        Frames(frames);
        Vector3 view = GameCamera::PointCamera();
        Press(basket);
        Frames(2);
        Move(basket + Vector2(100, 0));
        Frames(10);
        Release(basket + Vector2(100, 0));
        CHECK((GameCamera::PointCamera() == view) == (frames == 1));
        Frames(60);
    }
}

TEST_CASE_FIXTURE(WorkTown, "Finds of the harvest that don't fit open no window over the town") {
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
    int shown = GUIManager::GetWindow<UIDialog>()->ShownCount();
    Stroke(fields, "work_full_warehouse");
    for (EntityProducer* field : fields) CHECK(field->IsIdle());
    CHECK(SoaringText::instance()->text->text == Language::Get("find_lost"));
    CHECK(GUIManager::GetWindow<UIDialog>()->ShownCount() == shown);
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
        // There are more fields to sow.
        CHECK(bool(UIFeedBase::CurrentFeedWindow) == !isPinch);
        CHECK(Vector3::Distance(GameCamera::PointCamera(), before) < 0.1f);
        CHECK(camera->zoom() == (isPinch ? 0 : 0.5f));
    }
}

TEST_CASE_FIXTURE(WorkTown, "A harvest that fills the barn ends there, and no window steals the next tap") {
    std::vector<EntityProducer*> fields = All("field");
    fields.resize(2);
    for (EntityProducer* field : fields) {
        field->jobs->AddJob(ItemDatabase::instance()->Item("wheat"));
        field->jobs->DoCurrentJob();
    }
    const PlayerItems::Storage& barn = *Items().GetStorage(ItemDatabase::instance()->Item("wheat")->id);
    int harvest = fields[0]->GetDrop().front()->Count;
    // All but one of the second harvest would fit, too.
    int corn = barn.Size() - barn.CurrentAmount() - (2 * harvest - 1);
    Items().AddItem(Stack("corn", corn), nullptr, StatisticTag::DEBUG);
    TapAt(At(fields[0]));
    Frames(60);
    Stroke(fields, "work_full");
    CHECK_FALSE(fields[0]->IsReady());
    CHECK(fields[1]->IsReady());
    CHECK(SoaringText::instance()->IsActive());
    Frames(60);
    CHECK_FALSE(GUIManager::AnyWindowsOpened(false, false));
    // Alone it isn't taken either, but there is time for an offer.
    TapAt(At(fields[1]));
    Frames(60);
    Stroke({fields[1]}, "work_full_alone");
    CHECK(fields[1]->IsReady());
    CHECK(GUIManager::GetOpened<UIDialog>());
}

TEST_CASE_FIXTURE(WorkTown, "Fields that lie below the seeds can be sown, too") {
    std::vector<EntityProducer*> fields = All("field");
    Look(fields[0], {0.5f, 0.35f});
    TapAt(At(fields[0]));
    Frames(60);
    REQUIRE(UIFeedBase::CurrentFeedWindow);
    Rect tray = RectangleNode::Of(UIFeedBase::CurrentFeedWindow->GetObject())->ScreenRect();
    auto isHidden = [&](EntityProducer* field) { return At(field).y > 720 - tray.Max().y; };
    std::vector<EntityProducer*> hidden;
    std::ranges::copy_if(fields, std::back_inserter(hidden), isHidden);
    REQUIRE(hidden.size() > 1);
    for (EntityProducer* field : fields) {
        if (field != fields[0] && !isHidden(field))
            field->jobs->AddJob(ItemDatabase::instance()->Item("wheat"));
    }
    Vector2 seed = MiddleOf(UIFeedBase::GetItemObject(nullptr, true)), below = At(hidden[1]);
    Press(seed);
    Frames(3);
    for (int i = 1; i <= 10; ++i) {
        Move(seed + (below - seed) * (float(i) / 10));
        Frames(2);
    }
    Release(below);
    Frames(40);
    CHECK(hidden[1]->IsWorking());
    Stroke({fields[0], hidden[0]}, "work_below");
    CHECK(hidden[0]->IsWorking());
    // Who wants the others, too, must see them first.
    CHECK_FALSE(UIFeedBase::CurrentFeedWindow);
}

TEST_CASE_FIXTURE(WorkTown, "A field that the seeds hide isn't sown when they are lifted") {
    std::vector<EntityProducer*> fields = All("field");
    GameCamera::instance()->Zoom(GameCamera::ZoomLevel::Close);
    Frames(60);
    auto seeds = [&] {
        TapAt(At(fields[0]));
        Frames(60);
        return MiddleOf(UIFeedBase::GetItemObject(nullptr, true));
    };
    EntityProducer* hidden = *std::ranges::max_element(
        fields, {}, [&](EntityProducer* field) { return (At(field) - At(fields[0])).Length(); });
    Vector2 place = seeds();
    PressKey("Escape");
    Frames(60);
    Look(hidden, {place.x / 1280, 1 - place.y / 720});
    REQUIRE((seeds() - At(hidden)).Length() < 10);
    Stroke({fields[0]}, "work_hidden");
    CHECK(fields[0]->IsWorking());
    CHECK_FALSE(hidden->IsWorking());
}

TEST_CASE_FIXTURE(WorkTown, "A slow hand, too, sows no field that the seeds hide") {
    std::vector<EntityProducer*> fields = All("field");
    Look(fields[0], {0.5f, 0.35f});
    TapAt(At(fields[0]));
    Frames(60);
    Vector2 at = MiddleOf(UIFeedBase::GetItemObject(nullptr, true));
    EntityProducer* hidden = *std::ranges::min_element(
        fields, {}, [&](EntityProducer* field) { return (At(field) - at).Length(); });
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
