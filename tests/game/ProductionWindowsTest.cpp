#include <doctest/doctest.h>

#include "engine/interface/Button.h"
#include "engine/interface/Image.h"
#include "game/Scripts/GUI/Cells/DragItemPrefab.h"
#include "game/Scripts/GUI/UIEventManager.h"
#include "game/Scripts/GUI/Windows/Production/DropPanel.h"
#include "game/Scripts/GUI/Windows/Production/UIFactory.h"
#include "game/Scripts/GUI/Windows/Production/UILastSeed.h"
#include "game/Scripts/GUI/Windows/Production/UIProgressInterface.h"
#include "game/Scripts/GUI/Windows/UIItemHInt.h"
#include "game/Scripts/GUI/Windows/UIReceipeHint.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Scripts/Bubbles/Bubbles.h"
#include "sdk/Scripts/Entities/Behaviours/EntityPlant.h"
#include "sdk/Scripts/Entities/Behaviours/EntityProducer.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/GUI/GUIList.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/GroupLayoutPool.h"
#include "sdk/Scripts/GUI/UIDialog.h"
#include "sdk/Scripts/GUI/UIDialogButton.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Items/PlayerItemsStorage.h"
#include "tests/game/WorkTown.h"

TEST_CASE_FIXTURE(WorkTown, "A workshop's window takes taps on its ribbon, and none above it") {
    GUIManager::OpenEntityInterface(All("bakery").front());
    Frames(60);
    for (Vector2 place : {Vector2(600, 357), {600, 385}, {460, 385}, {740, 385}}) {
        Move(place);
        Frames(2);
        CHECK(Pointer::IsOverInterface(0) == (place.y > 360));
    }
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
                // It may lie over the next one.
                WindowBase::Close<UIReceipeHint>();
                Frames(30);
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

TEST_CASE_FIXTURE(WorkTown, "Who goes on from the barn to the shop isn't called back to the bakery") {
    TapAt(At(All("bakery").front()));
    Frames(60);
    REQUIRE(GUIManager::GetOpened<UIFactory>());
    TapAt(MiddleOf(Scenes::Find("Interface/HUD")->FindChild("Storages")->GetChild(0)));
    Frames(60);
    auto* hint = GUIManager::GetWindow<UIItemHInt>();
    hint->Init(Stack("cheese", 1));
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
    // Whoever looks into the bank meanwhile comes back.
    TapAt(MiddleOf(Scenes::Find("Interface/HUD")->FindDescendant("Add")));
    Frames(60);
    CHECK_FALSE(GUIManager::GetOpened<UIFactory>());
    CHECK(Tap("Bank/Close"));
    Frames(60);
    REQUIRE(GUIManager::GetOpened<UIFactory>());
    int places = bakery->jobs->GetQueueSlots(), gems = Items().Gems()->Count;
    SceneObject* slots = Scenes::Find("Interface/Factory/Tasks/Slots");
    TapAt(MiddleOf(slots->GetChild(places - 1)->FindChild("Buy")));
    CHECK(bakery->jobs->GetQueueSlots() == places + 1);
    CHECK(Items().Gems()->Count < gems);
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
    CHECK_FALSE(GUIManager::GetOpened<UIFactory>());
}

TEST_CASE_FIXTURE(WorkTown, "A workshop with goods gives them and stays closed, and another one closes") {
    auto* mill = All("mill").front();
    mill->jobs->AddJob(ItemDatabase::instance()->Item("flour"));
    mill->jobs->DoCurrentJob();
    GUIManager::OpenEntityInterface(All("bakery").front());
    Frames(60);
    REQUIRE(GUIManager::GetOpened<UIFactory>());
    Look(mill, {0.5f, 0.75f});
    TapAt(At(mill));
    CHECK_FALSE(mill->IsReady());
    CHECK_FALSE(GUIManager::GetOpened<UIFactory>());
    Frames(60);
    TapAt(At(mill));
    CHECK(GUIManager::GetOpened<UIFactory>());
}

TEST_CASE_FIXTURE(WorkTown,
                  "A workshop is seen from near, and then the view is as far out as before the first") {
    Ref<GameCamera> camera = GameCamera::instance();
    camera->Zoom(GameCamera::ZoomLevel::Normal, true);
    for (const char* name : {"mill", "bakery"}) {
        GUIManager::GetWindow<UIFactory>()->Close();
        GUIManager::OpenEntityInterface(All(name).front());
        CHECK(GUIManager::GetOpened<UIFactory>()->GetTargets().front() == All(name).front());
        Frames(90);
        CHECK(camera->zoom() == 0);
        // What it makes, not what it needs.
        CHECK(bool(UIFeedBase::GetItemObject(ItemDatabase::instance()->Item("flour"), false)) ==
              (name == std::string("mill")));
    }
    GUIManager::GetWindow<UIFactory>()->Close();
    Frames(90);
    CHECK(camera->zoom() == 0.5f);
}

TEST_CASE_FIXTURE(WorkTown,
                  "Nothing can be dragged onto a field that grows, so its window makes room at once") {
    Ref<GameCamera> camera = GameCamera::instance();
    std::vector<EntityProducer*> fields = All("field");
    UIFarm* window = GUIManager::GetWindow<UIFarm>();
    window->AutoZoomIn = true;
    for (EntityProducer* field : fields) field->jobs->AddJob(ItemDatabase::instance()->Item("wheat"));
    TapAt(At(fields[0]));
    Frames(66);
    CHECK(Progress());
    CHECK_FALSE(UIFeedBase::CurrentFeedWindow);
    UIEventManager::onReciepeDragStart(1);
    CHECK_FALSE(window->IsDragging());
    CHECK(camera->zoom() == doctest::Approx(0.5));
}

TEST_CASE_FIXTURE(WorkTown, "What is shown in the place of something else isn't finished by a quick tap") {
    std::vector<EntityProducer*> fields = All("field");
    for (int i = 0; i < 2; ++i)
        fields[std::size_t(i)]->jobs->AddJob(600, ItemDatabase::instance()->Item("wheat")->id, 1);
    auto* window = GUIManager::GetWindow<UIProgressInterface>();
    int gems = Items().Gems()->Count;
    for (int i = 0; i < 2; ++i) {
        REQUIRE(window->Open(fields[std::size_t(i)]));
        Frames(10);
        TapAt(MiddleOf(window->speedUpButton->GetObject()));
        Frames(60);
    }
    CHECK(Items().Gems()->Count == gems);
    CHECK(Tap("Progress/Finish"));
    CHECK(Items().Gems()->Count < gems);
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
