#include <doctest/doctest.h>

#include "engine/interface/Button.h"
#include "engine/interface/Image.h"
#include "engine/interface/Label.h"
#include "engine/view/LineRenderer.h"
#include "game/Scripts/Drops/ToolsDropper.h"
#include "game/Scripts/GUI/Cells/DragItemPrefab.h"
#include "game/Scripts/GUI/SoaringText.h"
#include "game/Scripts/GUI/UIEventManager.h"
#include "game/Scripts/GUI/Windows/Production/DropPanel.h"
#include "game/Scripts/GUI/Windows/Production/UIFactory.h"
#include "game/Scripts/GUI/Windows/Production/UILastSeed.h"
#include "game/Scripts/GUI/Windows/Production/UIProgressInterface.h"
#include "game/Scripts/GUI/Windows/Production/UISpeedUpButton.h"
#include "game/Scripts/GUI/Windows/UIItemHInt.h"
#include "game/Scripts/GUI/Windows/UIReceipeHint.h"
#include "game/Scripts/Payment.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Scripts/Bubbles/Bubbles.h"
#include "sdk/Scripts/Bubbles/IconBubble.h"
#include "sdk/Scripts/Entities/Behaviours/EntityBuilder.h"
#include "sdk/Scripts/Entities/Behaviours/EntityPlant.h"
#include "sdk/Scripts/Entities/Behaviours/EntityProducer.h"
#include "sdk/Scripts/Entities/Behaviours/EntityYard.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/GUI/GUIList.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/GroupLayoutPool.h"
#include "sdk/Scripts/GUI/UIDialog.h"
#include "sdk/Scripts/GUI/UIDialogButton.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Items/PlayerItemsStorage.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "tests/game/TestTown.h"

namespace {

struct WorkTown : TestTown {
    WorkTown() { Frames(120); }
    std::vector<EntityProducer*> All(const char* name) {
        return Player::Current()->Entities->GetEntities<EntityProducer>(
            EntityDatabase::instance()->Item(name));
    }
    Vector2 At(const EntityBase* entity) { return OnScreen(entity->ViewObjectWorldPosition()); }
    // It is seen there, in shares of the screen from the left and from the bottom.
    void Look(const EntityBase* entity, Vector2 share) {
        Vector3 place = entity->ViewObjectWorldPosition();
        GameCamera::instance()->ShowInstant(place);
        Frames(1);
        GameCamera::instance()->ShowInstant(place * 2 - GameCamera::PointViewport2World(share));
        Frames(30);
    }
    // Both windows share what is under way.
    UIProgressInterface* Progress() { return GUIManager::GetOpened<UIProgressInterface>(); }
    std::string Shown(const char* path) {
        return Scenes::Find(std::string("Interface/Progress/") + path)->GetComponent<Label>()->text;
    }
    static float DistanceToLine(Vector2 point, Vector2 from, Vector2 to) {
        Vector2 way = to - from, off = point - from;
        return std::abs(way.x * off.y - way.y * off.x) / way.Length();
    }
    // Lifts the first cell and passes it over the producers.
    void Stroke(const std::vector<EntityProducer*>& producers, const char* picture) {
        SceneObject* cell = UIFeedBase::GetItemObject(nullptr, true);
        REQUIRE(cell);
        Vector2 at = MiddleOf(cell);
        Press(at);
        Frames(3);
        for (EntityProducer* producer : producers) {
            for (int i = 1; i <= 6; ++i) {
                Move(at + (At(producer) - at) * (float(i) / 6));
                Frames(1);
            }
            at = At(producer);
        }
        Frames(2);
        Picture(picture);
        Release(at);
        Frames(30);
    }
};

}  // namespace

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

TEST_CASE_FIXTURE(WorkTown, "A workshop's window takes taps on its ribbon, and none above it") {
    GUIManager::OpenEntityInterface(All("bakery").front());
    Frames(60);
    for (Vector2 place : {Vector2(600, 357), {600, 385}, {460, 385}, {740, 385}}) {
        Move(place);
        Frames(2);
        CHECK(Pointer::IsOverInterface(0) == (place.y > 360));
    }
}

TEST_CASE_FIXTURE(WorkTown, "Who takes ready goods one after the other doesn't reach what is behind them") {
    EntityProducer* bakery = All("bakery").front();
    GUIManager::OpenEntityInterface(bakery);
    for (const char* goods : {"bread", "pie", "apple_pie", "cake"}) {
        bakery->jobs->AddJob(ItemDatabase::instance()->Item(goods));
        bakery->jobs->DoCurrentJob();
    }
    Frames(60);
    std::vector<Vector2> places;
    for (auto* tile : GUIManager::GetOpened<UIFactory>()->DropPanel->DropItemsList->ActiveItems()) {
        places.push_back(MiddleOf(tile->GetObject()));
    }
    REQUIRE(places.size() == 4);
    for (Vector2 place : places) {
        TapAt(place);
        CHECK_FALSE(bakery->IsReady());
        CHECK(GUIManager::GetOpened<UIFactory>());
        Frames(20);
    }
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

TEST_CASE_FIXTURE(WorkTown, "A seed is back in its place when its window closes in mid-drag") {
    for (const char* name : {"field", "bakery"}) {
        CAPTURE(name);
        REQUIRE(GUIManager::OpenEntityInterface(All(name).front()));
        Frames(40);
        auto cell = UIFeedBase::GetItemObject(nullptr, true)->GetComponent<DragItemPrefab>();
        Vector2 at = MiddleOf(cell->GetObject());
        Press(at);
        Frames(3);
        Move(at + Vector2(90, -90));
        Frames(3);
        REQUIRE(cell->IsDragged());
        GUIManager::CloseAllWindows(true);
        Frames(60);
        CHECK_FALSE(cell->IsDragged());
        CHECK(cell->image->GetObject()->IsChildOf(cell->GetObject()));
        Release(at);
        Frames(3);
    }
}

TEST_CASE_FIXTURE(WorkTown, "Recipes stay in their places when others join them, and each tells of itself") {
    std::string told;
    for (const char* name : {"field", "bakery"}) {
        Vector2 before;
        for (int level : {1, 10}) {
            Player::Current()->SetLevel(level);
            REQUIRE(GUIManager::OpenEntityInterface(All(name).front()));
            Frames(40);
            Vector2 place = MiddleOf(UIFeedBase::GetItemObject(nullptr, true));
            if (level == 10) CHECK(place == before);
            before = place;
            Picture(name + std::to_string(level));
            for (const Ref<SceneObject>& cell :
                 UIFeedBase::CurrentFeedWindow->RecieptItems->ActiveElements()) {
                if (level == 1) continue;
                TapAt(MiddleOf(cell));
                auto* hint = GUIManager::GetOpened<UIReceipeHint>();
                told += hint ? hint->titleText->text + ", " : "nothing, ";
            }
            GUIManager::CloseAllWindows(true);
            Frames(40);
        }
    }
    CHECK(told == "Wheat, Carrots, Corn, Bread, Pie, Apple pie, Cake, ");
}

TEST_CASE("A recipe that is let go over its own cell isn't baked, however fine the screen is") {
    for (float scale : {1.0f, 2.0f}) {
        TestTown town(Vector2(1280, 720) * scale);
        Ref<EntityBase> bakery = Player::Current()->Entities->GetEntity("bakery");
        REQUIRE(GUIManager::OpenEntityInterface(bakery));
        town.Frames(40);
        Vector2 at = town.MiddleOf(UIFeedBase::GetItemObject(nullptr, true));
        auto drag = [&](float from, float to) {
            town.Press(at + Vector2(from * scale, 0));
            town.Frames(3);
            for (float x = from; x <= to; x += 5) {
                town.Move(at + Vector2(x * scale, 0));
                town.Frames(1);
            }
            town.Release(at + Vector2(to * scale, 0));
            town.Frames(3);
            return bakery->GetData<ComponentJobQueueData>()->GotJob();
        };
        CHECK_FALSE(drag(-30, 15));
        CHECK(drag(0, 150));
    }
}

TEST_CASE_FIXTURE(WorkTown, "A basket has no pages to turn") {
    EntityProducer* field = All("field").front();
    field->jobs->AddJob(ItemDatabase::instance()->Item("wheat"));
    field->jobs->DoCurrentJob();
    REQUIRE(GUIManager::OpenEntityInterface(field));
    Frames(30);
    CHECK_FALSE(Tap("Farm/Pager/Next"));
}

TEST_CASE_FIXTURE(WorkTown, "What the bakery lacks something for is pale until it is there") {
    Items().RemoveItem(Stack("flour", Items().ItemCount("flour")), nullptr, StatisticTag::DEBUG);
    TapAt(At(All("bakery")[0]));
    Frames(60);
    auto bread = UIFeedBase::GetItemObject(ItemDatabase::instance()->Item("bread"), true);
    REQUIRE(bread);
    auto isPale = [&] { return bread->GetComponent<DragItemPrefab>()->image->color.a < 1; };
    CHECK(isPale());
    Items().AddItem(Stack("flour", 9), nullptr, StatisticTag::DEBUG);
    CHECK_FALSE(isPale());
}

TEST_CASE_FIXTURE(WorkTown, "A workshop comes back also when something has got ready meanwhile") {
    EntityProducer* bakery = All("bakery").front();
    bakery->jobs->AddJob(ItemDatabase::instance()->Item("bread"));
    TapAt(At(bakery));
    Frames(60);
    CHECK(Tap("HUD/Right/Coins/Add"));
    bakery->jobs->DoCurrentJob();
    CHECK(Tap("Bank/Close"));
    Frames(60);
    CHECK(GUIManager::GetOpened<UIFactory>());
    CHECK(bakery->IsReady());
}

TEST_CASE_FIXTURE(WorkTown, "How long something takes is told beside it, not under the finger") {
    Player::Current()->SetLevel(2);
    EntitiesController& town = *Player::Current()->Entities;
    EntityBase *field = town.GetEntity("field"), *hen = town.GetEntity("hen");
    field->GetData<ComponentJobQueueData>()->AddJob(ItemDatabase::instance()->Item("wheat"));
    hen->GetData<ComponentJobQueueData>()->AddJob(ItemDatabase::instance()->Item("egg"));
    GameCamera& camera = *GameCamera::instance();
    for (EntityBase* tapped : {field, hen->Parent()}) {
        for (float height : {0.5f, 0.25f}) {
            Look(tapped, {0.5f, height});
            TapAt(At(tapped));
            Frames(60);
            Picture("work_time");
            REQUIRE(Progress());
            Rect panel = RectangleNode::Of(Progress()->GetObject())->ScreenRect();
            CHECK_FALSE(panel.Overlaps(camera.ScreenRect(tapped->ViewGameObject())));
            GUIManager::CloseAllWindows(true);
        }
    }
}

TEST_CASE_FIXTURE(WorkTown, "A workshop that comes back can be closed at once, but sells nothing yet") {
    EntityProducer* bakery = All("bakery").front();
    TapAt(At(bakery));
    SceneObject* slots = Scenes::Find("Interface/Factory/Tasks/Slots");
    Frames(60);
    SceneObject* place = slots->GetChild(bakery->jobs->GetQueueSlots() - 1)->FindChild("Buy");
    for (SceneObject* next : {place, Scenes::Find("Interface/Factory/Close")}) {
        CHECK(Tap("HUD/Right/Coins/Add"));
        Frames(60);
        CHECK(Tap("Bank/Close"));
        TapAt(MiddleOf(next));
        CHECK_FALSE(GUIManager::GetOpened<UIDialog>());
        CHECK(bool(GUIManager::GetOpened<UIFactory>()) == (next == place));
    }
}

TEST_CASE_FIXTURE(WorkTown, "Who goes on from the barn to the shop isn't called back to the bakery") {
    TapAt(At(All("bakery").front()));
    Frames(60);
    REQUIRE(GUIManager::GetOpened<UIFactory>());
    TapAt(MiddleOf(Scenes::Find("Interface/HUD")->FindChild("Storages")->GetChild(0)));
    Frames(60);
    auto* hint = GUIManager::GetWindow<UIItemHInt>();
    hint->InitStored(EntityDatabase::instance()->Item("bench"));
    Frames(60);
    TapAt(MiddleOf(hint->ShowButton->GetObject()));
    Frames(60);
    CHECK(Tap("Shop/Close"));
    Frames(60);
    CHECK_FALSE(GUIManager::GetOpened<UIFactory>());
}

TEST_CASE_FIXTURE(WorkTown, "A recipe is dragged into the bakery's queue") {
    Items().AddItem(Stack("flour", 9), nullptr, StatisticTag::DEBUG);
    EntityProducer* bakery = All("bakery").front();
    int flour = Items().ItemCount("flour");
    TapAt(At(bakery));
    Frames(60);
    Picture("work_5_bakery");
    REQUIRE(GUIManager::GetOpened<UIFactory>());
    // Whoever looks into the bank or the barn meanwhile comes back.
    SceneObject* hud = Scenes::Find("Interface/HUD");
    for (auto [button, close] : {std::pair(hud->FindDescendant("Add"), "Bank/Close"),
                                 std::pair(hud->FindChild("Storages")->GetChild(0), "Storage/Close")}) {
        TapAt(MiddleOf(button));
        Frames(60);
        CHECK_FALSE(GUIManager::GetOpened<UIFactory>());
        CHECK(Tap(close));
        Frames(60);
        REQUIRE(GUIManager::GetOpened<UIFactory>());
    }
    // Who touches the price of another place by accident is asked first.
    int places = bakery->jobs->GetQueueSlots(), gems = Items().Gems()->Count;
    for (bool isBought : {false, true}) {
        SceneObject* slots = Scenes::Find("Interface/Factory/Tasks/Slots");
        TapAt(MiddleOf(slots->GetChild(places - 1)->FindChild("Buy")));
        Frames(30);
        Picture("work_slot");
        CHECK(Tap(isBought ? "Dialog/Buttons/dialog_button_default" : "Dialog/Close"));
        Frames(60);
        REQUIRE(GUIManager::GetOpened<UIFactory>());
        CHECK(bakery->jobs->GetQueueSlots() == places + isBought);
        CHECK((Items().Gems()->Count < gems) == isBought);
    }
    Stroke({bakery}, "work_6_baking");
    CHECK(bakery->IsWorking());
    CHECK(Items().ItemCount("flour") == flour - 2);
    Stroke({bakery}, "work_7_baking");
    Frames(30);
    Picture("work_8_queue");
    CHECK(bakery->jobs->GetJobs().size() == 2);
    // A tap that comes too late for one job doesn't pay for the next.
    gems = Items().Gems()->Count;
    bakery->jobs->DoCurrentJob();
    TapAt(MiddleOf(Scenes::Find("Interface/Factory/Tasks/Finish")));
    CHECK(Items().Gems()->Count == gems);
    CHECK(bakery->jobs->GetJobs().size() == 1);
    Frames(90);
    Picture("work_9_done");
    int bread = Items().ItemCount("bread");
    SceneObject* goods = Scenes::Find("Interface/Factory/Goods");
    TapAt(MiddleOf(goods->GetChild(0)));
    CHECK(Items().ItemCount("bread") == bread + 1);
    CHECK(GUIManager::GetOpened<UIFactory>());
}

TEST_CASE_FIXTURE(WorkTown,
                  "A workshop whose goods have only just got ready gives them, and opens as it did before") {
    auto* mill = All("mill").front();
    GameCamera::instance()->ShowInstant(mill->ViewObjectWorldPosition());
    enum Moment { JustReady, Seen, SecondSack, Lesson };
    for (Moment moment : {JustReady, Seen, SecondSack, Lesson}) {
        CAPTURE(moment);
        for (int sack = 0; sack < (moment == SecondSack ? 2 : 1); ++sack) {
            if (sack > 0) Frames(120);
            mill->jobs->AddJob(ItemDatabase::instance()->Item("flour"));
            mill->jobs->DoCurrentJob();
        }
        Frames(moment == Seen ? 120 : 30);
        if (moment == Lesson) {
            GameCamera::Block(mill, MapRestrictions::Clicks);
            GameCamera::Allow(mill, MapRestrictions::None, {mill});
        }
        TapAt(At(mill));
        GameCamera::Unblock(mill);
        GameCamera::Disallow(mill);
        CHECK_FALSE(mill->IsReady());
        CHECK(bool(GUIManager::GetOpened<UIFactory>()) == (moment == JustReady));
        GUIManager::CloseAllWindows(true);
        Frames(60);
    }
}

TEST_CASE_FIXTURE(WorkTown, "Who takes something in the town goes on in his workshop") {
    EntityProducer* bakery = All("bakery").front();
    auto* mill = All("mill").front();
    EntityBuilder* tent =
        EntityBuilder::CreateStatic(EntityDatabase::instance()->Item("well"), {14.5f, 0, 7.5f}, true);
    GameCamera::instance()->Zoom(GameCamera::ZoomLevel::Far, true);
    mill->jobs->AddJob(ItemDatabase::instance()->Item("flour"));
    mill->jobs->DoCurrentJob();
    Look(tent, {0.5f, 0.75f});
    GUIManager::OpenEntityInterface(bakery);
    Frames(90);
    Picture("work_and_take");
    TapAt(At(mill));
    CHECK_FALSE(mill->IsReady());
    CHECK(GUIManager::GetOpened<UIFactory>());
    auto yard = Player::Current()->Entities->GetEntity<EntityYard>();
    yard->Units[0]->jobs->AddJob(ItemDatabase::instance()->Item("egg"));
    yard->Units[0]->jobs->DoCurrentJob();
    Frames(60);
    Vector2 egg = OnScreen(
        Bubbles::GetBubbles<IconBubble>(yard->BubbleNode(), true).at(0)->GetObject()->ToWorld({0, 0.4f, 0}));
    // An impatient finger taps twice.
    for (int tap = 0; tap < 2; ++tap) {
        TapAt(egg);
        Frames(20);
        CHECK_FALSE(yard->Units[0]->jobs->GotDrop());
        CHECK(GUIManager::GetOpened<UIFactory>());
    }
    Ref<EntityBuilder> site = tent;
    TapAt(At(tent));
    // The tent may have to land from a jump first.
    for (int frame = 0; frame < 300 && site; ++frame) Frames(1);
    CHECK_FALSE(site);
    CHECK(GUIManager::GetOpened<UIFactory>());
    SUBCASE("The sea has nothing") {
        TapAt({200, 150});
    }
    SUBCASE("Who moves a workshop needs the room") {
        Player::Current()->SetLevel(Map::instance()->minDragLevel);
        mill->jobs->AddJob(ItemDatabase::instance()->Item("flour"));
        mill->jobs->DoCurrentJob();
        Press(At(mill));
        Frames(90);
        CHECK(Map::instance()->CurrenltyDragged());
        Release(At(mill));
    }
    CHECK_FALSE(GUIManager::GetOpened<UIFactory>());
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

TEST_CASE_FIXTURE(WorkTown, "From one workshop to the next the view stays as it is") {
    Ref<GameCamera> camera = GameCamera::instance();
    for (float zoom : {1.0f, 0.5f}) {
        camera->Zoom(zoom, true);
        Look(All("bakery").front(), {0.5f, 0.52f});
        Vector3 place = GameCamera::PointCamera();
        for (const char* name : {"bakery", "mill"}) {
            TapAt(At(All(name).front()));
            Frames(60);
            REQUIRE(GUIManager::GetOpened<UIFactory>());
            CHECK(GUIManager::GetOpened<UIFactory>()->GetTargets().front() == All(name).front());
            CHECK(GameCamera::PointCamera() == place);
            CHECK(camera->zoom() == zoom);
        }
        // What it makes, not what it needs.
        CHECK(UIFeedBase::GetItemObject(ItemDatabase::instance()->Item("flour"), false));
        GUIManager::CloseAllWindows(true);
        Frames(60);
    }
    CHECK(errors == "");
}

TEST_CASE_FIXTURE(WorkTown, "A window that is made to zoom gives the view back") {
    Ref<GameCamera> camera = GameCamera::instance();
    Vector3 place = GameCamera::PointCamera();
    std::vector<EntityProducer*> fields = All("field");
    UIFarm* window = GUIManager::GetWindow<UIFarm>();
    window->AutoZoomIn = true;
    TapAt(At(fields[0]));
    Frames(66);
    CHECK(camera->zoom() == 0);
    PressKey("Escape");
    Frames(240);
    CHECK(camera->zoom() == doctest::Approx(0.5));
    CHECK(Vector3::Distance(GameCamera::PointCamera(), place) < 0.1f);

    // Nothing can be dragged onto a field that grows, so its window makes room at once.
    for (EntityProducer* field : fields) field->jobs->AddJob(ItemDatabase::instance()->Item("wheat"));
    TapAt(At(fields[0]));
    Frames(66);
    CHECK(Progress());
    CHECK_FALSE(UIFeedBase::CurrentFeedWindow);
    UIEventManager::onReciepeDragStart(1);
    CHECK_FALSE(window->IsDragging());
    CHECK(camera->zoom() == doctest::Approx(0.5));
}

TEST_CASE_FIXTURE(WorkTown, "A tap leaves the view alone, and its window lies beside what was tapped") {
    auto* tree = EntityBase::Create(EntityDatabase::instance()->Item("old_tree"), {15.5f, 0, 10.5f});
    Frames(20);
    for (EntityBase* tapped : {static_cast<EntityBase*>(All("field").front()), tree}) {
        for (Vector2 place : {Vector2(0.7f, 0.45f), {0.6f, 0.2f}, {0.45f, 0.15f}, {0.36f, 0.97f}}) {
            CAPTURE(place.x);
            Look(tapped, place);
            Vector3 before = GameCamera::PointCamera();
            TapAt(At(tapped));
            Frames(60);
            REQUIRE(UIFeedBase::CurrentFeedWindow);
            CHECK(GameCamera::PointCamera() == before);
            Picture("work_beside_" + std::to_string(int(place.x * 100)) + (tapped == tree ? "_tree" : ""));
            auto window = UIFeedBase::CurrentFeedWindow->GetComponent<RectangleNode>();
            Rect covered = window->ScreenRect();
            CHECK_FALSE(covered.Overlaps(GameCamera::instance()->ScreenRect(tapped->ViewGameObject())));
            // Where nothing is in its way it is always in the same place.
            if (place.y > 0.4f) CHECK(covered.Center().x == 640);
            CHECK(covered.x >= 0);
            CHECK(covered.Max().x <= 1280);
            PressKey("Escape");
            Frames(60);
            CHECK(GameCamera::PointCamera() == before);
        }
    }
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

TEST_CASE_FIXTURE(WorkTown, "What is shown in the place of something else isn't finished by a quick tap") {
    std::vector<EntityProducer*> fields = All("field");
    for (int i = 0; i < 2; ++i)
        fields[std::size_t(i)]->jobs->AddJob(600, ItemDatabase::instance()->Item("wheat")->id, 1);
    auto* window = GUIManager::GetWindow<UIProgressInterface>();
    int gems = Items().Gems()->Count;
    for (int i = 0; i < 2; ++i) {
        REQUIRE(window->Open(fields[std::size_t(i)]));
        Frames(30);
        TapAt(MiddleOf(window->speedUpButton->GetObject()));
        Frames(60);
    }
    CHECK(Items().Gems()->Count == gems);
    CHECK(Tap("Progress/Finish"));
    CHECK(Items().Gems()->Count < gems);
}

TEST_CASE_FIXTURE(WorkTown, "A tap on its way to a window that ends doesn't reach what is behind it") {
    EntityProducer* field = All("field")[0];
    field->jobs->AddJob(5, ItemDatabase::instance()->Item("wheat")->id, 1);
    TapAt(At(field));
    Frames(60);
    REQUIRE(Progress());
    Vector2 button = MiddleOf(Progress()->speedUpButton->GetObject());
    // The bakery opens with any tap.
    Look(All("bakery")[0], {button.x / 1280, 1 - button.y / 720});
    while (Progress()) Frames(1);
    Frames(30);
    TapAt(button);
    Frames(30);
    CHECK_FALSE(GUIManager::GetOpened<UIFactory>());
    Frames(60);
    TapAt(button);
    Frames(30);
    CHECK(GUIManager::GetOpened<UIFactory>());
}

TEST_CASE_FIXTURE(WorkTown, "Missing feed is offered for gems, and given back when the animal is gone") {
    int feed = ItemDatabase::instance()->Item("feed")->id;
    Items().RemoveItem(feed, Items().ItemCount(feed), nullptr, StatisticTag::DEBUG);
    Items().AddItem(Item::GemId(), 50, nullptr, StatisticTag::DEBUG);
    Items().AddItem(Stack("experience", 1600), nullptr, StatisticTag::DEBUG, ProcessMethod::NoCheck);
    Frames(200);
    GUIManager::CloseAllWindows(true);
    for (bool isGone : {false, true}) {
        EntityBase::Create(EntityDatabase::instance()->Item("sheep_white"), {20.5f, 0, 18.5f});
        Frames(20);
        Ref<EntityProducer> sheep = All("sheep_white").back();
        // In plain sight.
        sheep->SetViewObjectWorldPosition({16, 0, 9});
        GameCamera::instance()->ShowInstant({16, 0, 9});
        REQUIRE(GUIManager::OpenEntityInterface(sheep));
        Frames(30);
        Stroke({sheep}, "work_no_feed");
        REQUIRE(GUIManager::GetOpened<UIDialog>());
        Picture("work_buy_feed");
        CHECK_FALSE(sheep->IsWorking());
        int gems = Items().Gems()->Count;
        if (isGone) sheep->Destroy(false, true);
        auto button =
            GUIManager::GetOpened<UIDialog>()->GetObject()->GetComponentInChildren<UIDialogButton>();
        button->Button->onClick();
        Frames(30);
        CHECK(Items().Gems()->Count < gems);
        CHECK(Items().ItemCount(feed) == (isGone ? 5 : 0));
        if (isGone) continue;
        CHECK(sheep->IsWorking());
        sheep->Destroy(false, true);
    }
}

TEST_CASE_FIXTURE(WorkTown, "A growing tree tells how long it takes, a dead one is cleared with its tool") {
    auto* tree = Player::Current()->Entities->GetEntity<EntityPlant>().Get();
    GUIManager::OpenEntityInterface(tree);
    REQUIRE(Progress());
    CHECK(Progress()->GetTargets().front() == tree);
    Picture("work_tree");
    Progress()->Close();
    while (!tree->IsDead()) {
        if (tree->jobs->GotJob()) tree->jobs->DoCurrentJob();
        tree->OnTap(true);
    }
    int axes = Items().ItemCount("axe");
    Items().RemoveItem(ItemDatabase::instance()->Item("axe"), axes, nullptr, StatisticTag::DEBUG);
    Items().AddItem(Stack("axe", 1), nullptr, StatisticTag::DEBUG);
    GameCamera::instance()->ShowInstant(tree->ViewObjectWorldPosition());
    Frames(60);
    Ref<EntityPlant> living = tree;
    Frames(200);
    TapAt(At(tree));
    Picture("work_dead_tree");
    SceneObject* cell = UIFeedBase::GetItemObject(nullptr, true);
    REQUIRE(cell);
    Vector2 at = MiddleOf(cell);
    Press(at);
    Frames(3);
    Move(At(tree));
    // It lies under the finger while it is cleared, which takes one axe and nothing more.
    Frames(30);
    Release(At(tree));
    for (int frame = 0; frame < 300 && living; ++frame) Frames(1);
    CHECK_FALSE(living);
    // The axe doesn't work on without it.
    Frames(40);
    CHECK_FALSE(Scenes::FindAnywhere("axe_at_work(Clone)"));
    CHECK(Items().ItemCount("axe") == 0);
    CHECK_FALSE(GUIManager::GetOpened<UIDialog>());
    CHECK_FALSE(UIFeedBase::CurrentFeedWindow);
}

TEST_CASE_FIXTURE(WorkTown, "Who taps a tree once more than it has apples doesn't open it") {
    auto* tree = Player::Current()->Entities->GetEntity<EntityPlant>().Get();
    if (tree->jobs->GotJob()) tree->jobs->DoCurrentJob();
    REQUIRE(tree->GotDrop());
    GameCamera::instance()->ShowInstant(tree->ViewObjectWorldPosition());
    Frames(200);
    while (tree->GotDrop()) TapAt(At(tree));
    TapAt(At(tree));
    Frames(30);
    CHECK(WindowBase::Opened().empty());
    Frames(90);
    TapAt(At(tree));
    Frames(30);
    CHECK_FALSE(WindowBase::Opened().empty());
}

TEST_CASE_FIXTURE(WorkTown, "With a dead tree cleared, the axe waits for any other") {
    std::vector<Ref<EntityPlant>> trees = {Player::Current()->Entities->GetEntity<EntityPlant>()};
    Vector3 place = trees[0]->ViewObjectWorldPosition();
    for (float way : {3.0f, -3.0f}) {
        EntityBase* other = EntityBase::Create(trees[0]->EntityData(), place + Vector3(way, 0, 0));
        trees.emplace_back(dynamic_cast<EntityPlant*>(other));
    }
    Frames(20);
    for (const Ref<EntityPlant>& tree : trees) {
        // This harvest is its last.
        tree->Lives = 0;
        if (tree->jobs->GotJob()) tree->jobs->DoCurrentJob();
        while (tree->GotDrop()) REQUIRE(tree->OnTap(true));
    }
    Items().AddItem(Stack("axe", 3), nullptr, StatisticTag::DEBUG);
    GameCamera::instance()->ShowInstant(place);
    Frames(200);
    TapAt(At(trees[0]));
    for (int i : {0, 2, 1}) {
        CAPTURE(i);
        SceneObject* cell = UIFeedBase::GetItemObject(nullptr, true);
        REQUIRE(cell);
        Press(MiddleOf(cell));
        Frames(3);
        Move(At(trees[std::size_t(i)]));
        Frames(3);
        Release(At(trees[std::size_t(i)]));
        Frames(3);
        CHECK(trees[std::size_t(i)]->CurrentAnimation);
    }
    CHECK_FALSE(UIFeedBase::CurrentFeedWindow);
}

TEST_CASE_FIXTURE(WorkTown, "The last goods are used only when the player says so, and once") {
    std::string said;
    auto ask = [&] {
        UILastSeed::Show([&] { said += "yes "; }, [&] { said += "no "; },
                         {Stack("wheat", 1), Stack("corn", 2)});
        Frames(40);
    };
    ask();
    Picture("work_last");
    CHECK(Tap("LastSeed/No"));
    ask();
    CHECK(Tap("LastSeed/Ok"));
    Tap("LastSeed/Ok");
    CHECK(said == "no yes ");
    CHECK_FALSE(GUIManager::GetOpened<UILastSeed>());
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
