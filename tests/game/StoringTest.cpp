#include <doctest/doctest.h>

#include "engine/interface/Button.h"
#include "engine/interface/Image.h"
#include "engine/interface/Label.h"
#include "game/Scripts/GUI/Windows/ItemDropInterface.h"
#include "game/Scripts/GUI/Windows/Production/UIFactory.h"
#include "game/Scripts/GUI/Windows/Production/UIFeedBase.h"
#include "game/Scripts/GUI/Windows/Shop/UIConfirmBuyEntity.h"
#include "game/Scripts/GUI/Windows/Storage/StorageItem.h"
#include "game/Scripts/GUI/Windows/Storage/UIMoveBuildingsInStorage.h"
#include "game/Scripts/GUI/Windows/Storage/UINewStorage.h"
#include "game/Scripts/GUI/Windows/Storage/UISaleItem.h"
#include "game/Scripts/GUI/Windows/UIVoteInterface.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Scripts/Entities/Behaviours/EntityBuilder.h"
#include "sdk/Scripts/Entities/Behaviours/EntityCollectable.h"
#include "sdk/Scripts/Entities/EntityHelper.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/UIDialog.h"
#include "sdk/Scripts/GUI/UIDialogButton.h"
#include "sdk/Scripts/Items/PlayerItemsStorage.h"
#include "sdk/Scripts/Map/Map.h"
#include "tests/game/TestTown.h"

namespace {

struct StoringTown : TestTown {
    StoringTown() { Frames(120); }
    EntitiesController& Entities() { return *Player::Current()->Entities; }
    const EntityData* Row(const char* name) { return EntityDatabase::instance()->Item(name); }
    // Answers where the finger rests then.
    Vector2 Lift(EntityBase* building) {
        GameCamera::instance()->ShowInstant(building->ViewObjectWorldPosition());
        Frames(30);
        Vector2 at = OnScreen(building->ViewObjectWorldPosition() + Vector3(0, 0.5f, 0));
        Press(at);
        Frames(90);
        REQUIRE(Map::IsDragging());
        return at;
    }
    void CarryToStorage(EntityBase* building) {
        Vector2 at = Lift(building), goal = MiddleOf(Scenes::Find("Interface/Main/Bar/Right/Storage"));
        for (int i = 1; i <= 10; ++i) {
            Move(at + (goal - at) * (float(i) / 10));
            Frames(2);
        }
        Picture("storing_carried");
        Release(goal);
        Frames(60);
    }
};

// With three boulders side by side.
struct BoulderTown : StoringTown {
    BoulderTown() {
        for (float z : {7.5f, 8.5f, 9.5f}) {
            auto* boulder = static_cast<EntityCollectable*>(
                EntityBase::Create(Row("boulder"), {15.5f, 0, z}, 0, &Entities()));
            boulder->ViewObjectCreate();
            boulders.push_back(boulder);
        }
        GameCamera::instance()->ShowInstant({15.5f, 0, 7.5f});
        Frames(60);
    }
    void OwnShovels(int count) {
        const ItemData* shovel = ItemDatabase::instance()->Item("shovel");
        Items().RemoveItem(shovel, Items().ItemCount("shovel"), nullptr, StatisticTag::DEBUG);
        if (count > 0) Items().AddItem(Stack("shovel", count), nullptr, StatisticTag::DEBUG);
    }
    void Stroke() {
        REQUIRE(GUIManager::OpenEntityInterface(boulders[0]));
        Frames(30);
        Vector2 at = MiddleOf(Scenes::Find("Interface/Garbage/Cells"));
        Press(at);
        Frames(3);
        for (EntityCollectable* boulder : boulders) {
            Vector2 goal = OnScreen(boulder->ViewObjectWorldPosition() + Vector3(0, 0.1f, 0));
            for (int i = 1; i <= 6; ++i) {
                Move(at + (goal - at) * (float(i) / 6));
                Frames(1);
            }
            at = goal;
        }
        Frames(5);
        Picture("garbage_stroke");
        Release(at);
        Frames(60);
    }

    std::vector<Ref<EntityCollectable>> boulders;
};

}  // namespace

TEST_CASE_FIXTURE(StoringTown,
                  "A building that is let go over the storage button is stored if the player says so") {
    EntityBase* well = EntityBase::Create(Row("well"), {14.5f, 0, 7.5f}, 0, &Entities());
    well->ViewObjectCreate();
    Frames(30);
    Vector3 place = well->ViewObjectWorldPosition();
    CarryToStorage(well);
    REQUIRE(GUIManager::GetOpened<UIMoveBuildingsInStorage>());
    Picture("storing_question");
    CHECK(Tap("StoreBuilding/No"));
    Frames(60);
    CHECK(well->ViewObjectWorldPosition() == place);
    CHECK_FALSE(Map::IsDragging());
    CHECK(Entities().GetEntitiesInStorage().empty());
    // It is also tapped while the building waits for its new place.
    Release(Lift(well) + Vector2(60, 0));
    Frames(60);
    REQUIRE(Map::IsDragging());
    CHECK(Tap("Main/Bar/Right/Storage"));
    Frames(60);
    CHECK(Tap("StoreBuilding/No"));
    Frames(60);
    CHECK(well->ViewObjectWorldPosition() == place);
    CarryToStorage(well);
    CHECK(Tap("StoreBuilding/Ok"));
    Tap("StoreBuilding/Ok");
    Frames(60);
    CHECK(Entities().GetEntitiesInStorage(Row("well")->id).size() == 1);
}

TEST_CASE_FIXTURE(StoringTown, "Goods and stored buildings are sold for coins, once") {
    int wheat = Items().ItemCount("wheat"), coins = Items().Coins()->Count;
    UINewStorage::Show(nullptr);
    Frames(60);
    for (StorageItem* cell : Scenes::Find("Interface/Storage")->GetComponentsInChildren<StorageItem>()) {
        if (cell->MyItem()->name() == "wheat") cell->saleButton->Press();
    }
    Frames(60);
    UISaleItem* sale = GUIManager::GetOpened<UISaleItem>();
    REQUIRE(sale);
    CHECK(sale->Count() == wheat / 2);
    CHECK(Tap("Sale/Up"));
    CHECK(Tap("Sale/Sell"));
    Tap("Sale/Sell");
    int sold = wheat / 2 + 1;
    CHECK(Items().ItemCount("wheat") == wheat - sold);
    CHECK(Items().Coins()->Count == coins + sold * 4);
    CHECK(GUIManager::GetOpened<UINewStorage>());
    Entities().AddEntityInStorage(Entities().GetEntity("well"));
    coins = Items().Coins()->Count;
    int price = Row("well")->SellPrice(Player::Current())->Count / 2;
    CHECK(price > 0);
    sale->Init(Row("well"));
    static_cast<WindowBase*>(sale)->Open();
    Frames(60);
    CHECK(Tap("Sale/Sell"));
    Tap("Sale/Sell");
    CHECK(Entities().GetEntitiesInStorage().empty());
    CHECK(Items().Coins()->Count == coins + price);
    // The back key leads nowhere.
    sale->Init(Stack("wheat", 1));
    static_cast<WindowBase*>(sale)->Open();
    Frames(60);
    PressKey("Escape");
    Frames(60);
    CHECK_FALSE(GUIManager::GetOpened<UINewStorage>());
}

TEST_CASE_FIXTURE(StoringTown, "The storage sells tools, but not the joy of the Christmas tree") {
    auto* store = Items().GetStorage("store_misc");
    store->Clear();
    Give({Stack("joy", 80), Stack("nail", 1)});
    UINewStorage::Show(store);
    Frames(60);
    std::string sold;
    for (StorageItem* cell : Scenes::Find("Interface/Storage")->GetComponentsInChildren<StorageItem>()) {
        if (cell->saleButton->GetObject()->IsActive()) sold += cell->MyItem()->name() + " ";
    }
    CHECK(sold == "nail ");
}

TEST_CASE_FIXTURE(StoringTown, "Whoever stores and sells buildings never has more than before") {
    Player::Current()->SetLevel(8);
    Give({Stack("coin", 10'000)});
    const EntityData* type = Row("house_3");
    int coins = Items().Coins()->Count;
    for (int i = 0; i < 3; ++i) {
        Items().RemoveItem(EntityHelper::Price(type), nullptr, StatisticTag::DEBUG);
        EntityBase::Create(type, {float(4 * i), 0, 12});
    }
    for (int i = 0; i < 3; ++i) Entities().AddEntityInStorage(Entities().GetEntities(type).back());
    auto* sale = GUIManager::GetWindow<UISaleItem>();
    sale->Init(type);
    for (int count = 1; count <= 3; ++count, sale->Up())
        CHECK(sale->priceText->text == std::to_string(count * sale->GetEntityPriceCoin()));
    sale->SaleItem();
    CHECK(Entities().GetEntitiesInStorage(type->id).empty());
    CHECK(Items().Coins()->Count < coins);
}

TEST_CASE_FIXTURE(StoringTown, "The storage shows its goods in its own order, and none that has run out") {
    auto cells = [this] {
        Frames(60);
        std::string counts;
        for (StorageItem* cell : Scenes::Find("Interface/Storage")->GetComponentsInChildren<StorageItem>()) {
            if (cell->MyItem()) counts += cell->MyItem()->name() + " " + cell->countText->text + ", ";
        }
        return counts;
    };
    Items().GetStorage()->Clear();
    for (const char* name : {"corn", "wheat", "carrot"})
        Items().AddItem(Stack(name, 1), nullptr, StatisticTag::DEBUG);
    UINewStorage::Show(nullptr);
    CHECK(cells() == "corn 1, wheat 1, carrot 1, ");
    Scenes::Find("Interface/Storage")->GetComponentsInChildren<StorageItem>().front()->saleButton->Press();
    Frames(60);
    CHECK(Tap("Sale/Sell"));
    CHECK(cells() == "wheat 1, carrot 1, ");
}

TEST_CASE_FIXTURE(StoringTown, "A stored building that is sold while it is in the hand can't be put down") {
    std::size_t benches = Entities().GetEntities(Row("bench")).size();
    Entities().AddEntityInStorage(Entities().GetEntity("bench"));
    // Over the sea it stays in the hand.
    GameCamera::instance()->ShowInstant({0, 0, 0});
    Move({1, 1});
    Frames(1);
    Ref<EntityBuilder> site = EntityBuilder::CreateDraggable(Row("bench"), false);
    CHECK_FALSE(Map::instance()->DragAccept());
    CHECK(Entities().RemoveEntityFromStorage(Row("bench")));
    site->MapObject()->GetObject()->SetPosition({14.5f, 0, 7.5f});
    Map::instance()->OnObjectDragProgress();
    Map::instance()->DragAccept();
    Frames(5);
    CHECK_FALSE(site);
    CHECK(Entities().GetEntities(Row("bench")).size() == benches - 1);
}

TEST_CASE_FIXTURE(StoringTown, "What comes out of the storage goes back where it can't stand") {
    Entities().AddEntityInStorage(Entities().GetEntity("bench"));
    GameCamera::instance()->ShowInstant({0, 0, 0});
    for (bool hasKeys : {false, true}) {
        Move({1, 1});
        Frames(1);
        EntityBuilder::CreateDraggable(Row("bench"), false);
        Frames(30);
        CHECK(Map::IsDragging());
        Picture("storing_no_room");
        if (hasKeys) {
            PressKey("Escape");
        } else {
            CHECK(Tap("Placing/Buttons/No"));
        }
        Frames(60);
        CHECK_FALSE(Map::IsDragging());
        CHECK(Entities().GetEntitiesInStorage(Row("bench")->id).size() == 1);
    }
}

TEST_CASE_FIXTURE(StoringTown,
                  "A house that is moved is sold with its fence, or goes back to where it stood") {
    Ref<EntityBase> house = Entities().GetEntity("house_1");
    int coins = Items().Coins()->Count;
    int houses = EntityHelper::Count(Row("house_1"));
    const Vector3 before = house->ViewObjectWorldPosition();
    auto offer = [&] {
        Release(Lift(house) + Vector2(200, 0));
        Frames(30);
        CHECK(house->ViewObjectWorldPosition() != before);
        CHECK(Tap("Placing/Buttons/Sell"));
        Frames(60);
    };
    offer();
    CHECK(Tap("SaleBuilding/No"));
    Frames(60);
    CHECK_FALSE(Map::IsDragging());
    CHECK(house->ViewObjectWorldPosition() == before);
    offer();
    CHECK(Tap("SaleBuilding/Ok"));
    Tap("SaleBuilding/Ok");
    Frames(60);
    CHECK(WindowBase::Opened().empty());
    CHECK(EntityHelper::Count(Row("house_1")) == houses - 1);
    CHECK(Items().Coins()->Count >= coins + 75);
}

TEST_CASE_FIXTURE(StoringTown,
                  "What a building has made, or was paid to make, stays the player's when it goes") {
    // There is no room left for it.
    Give({Stack("wheat", 10000), Item::Gems(100)});
    struct Case {
        const char *building, *made;
        int jobs;
        ItemList owed;
    };
    // One is done, the next is in work.
    for (const Case& one : {
             Case{"bakery",
                  "bread",
                  2,
                  {Stack("bread", 1), Stack("experience", 2), Stack("flour", 2), Item::Gems(10)}},
             Case{"field", "carrot", 1, {Stack("carrot", 3), Stack("experience", 1)}},
             Case{"apple_tree", "apple", 1, {Stack("apple", 3), Stack("experience", 2)}},
         }) {
        for (bool isSold : {true, false}) {
            EntityBase* building = EntityBase::Create(Row(one.building), {14.5f, 0, 7.5f}, 0, &Entities());
            INFO(building->name() << (isSold ? " sold" : " stored"));
            building->ViewObjectCreate();
            auto queue = building->GetData<ComponentJobQueueData>();
            queue->SlotPurchase();
            for (int i = 0; i < one.jobs; ++i)
                REQUIRE(queue->AddJob(ItemDatabase::instance()->Item(one.made)));
            queue->DoCurrentJob();
            std::vector<int> expected;
            for (const SharedItem& item : one.owed)
                expected.push_back(Items().ItemCount(item->id()) + item->Count);
            isSold ? Entities().SaleEntity(building, Item::Coins(40))
                   : (void)Entities().AddEntityInStorage(building);
            std::vector<int> owned;
            for (const SharedItem& item : one.owed) owned.push_back(Items().ItemCount(item->id()));
            CHECK(owned == expected);
        }
    }
}

TEST_CASE_FIXTURE(BoulderTown, "One price buys the tools for all that a stroke has met") {
    OwnShovels(0);
    Items().AddItem(Item::GemId(), 50, nullptr, StatisticTag::DEBUG);
    Stroke();
    REQUIRE(GUIManager::GetOpened<UIDialog>());
    Picture("garbage_buy");
    int gems = Items().Gems()->Count;
    GUIManager::GetOpened<UIDialog>()
        ->GetObject()
        ->GetComponentInChildren<UIDialogButton>()
        ->Button->onClick();
    Frames(120);
    CHECK(Items().Gems()->Count < gems);
    CHECK(Items().ItemCount("shovel") == 0);
    for (EntityCollectable* boulder : boulders) CHECK(boulder->Lives == 1);
}

TEST_CASE_FIXTURE(BoulderTown, "Each boulder costs one tool in a stroke, and what is missing is offered") {
    // Each takes two blows.
    OwnShovels(1);
    Stroke();
    CHECK(boulders[0]->Lives == 1);
    CHECK(Items().ItemCount("shovel") == 0);
    CHECK(Tap("Dialog/Close"));
    Frames(200);
    for (std::size_t i : {1u, 2u}) CHECK(boulders[i]->Lives == 2);
    OwnShovels(3);
    Stroke();
    CHECK_FALSE(GUIManager::GetOpened<UIDialog>());
    CHECK(boulders[0]->Lives == 0);
    for (std::size_t i : {1u, 2u}) CHECK(boulders[i]->Lives == 1);
}

TEST_CASE_FIXTURE(StoringTown,
                  "What the player got is shown one after another, and then flies to its counter") {
    ItemDropInterface& window = *ItemDropInterface::instance();
    window.Show(Stack("axe", 1)->id(), 2);
    window.Show(Stack("axe", 1)->id(), 5);
    window.Show(Stack("saw", 1)->id(), 1);
    Frames(30);
    REQUIRE(window.IsOpened());
    Picture("drop_axe");
    // What lies in the town can be tapped meanwhile.
    TapAt({640, 360});
    Frames(60);
    CHECK_FALSE(window.IsOpened());
    CHECK(GUIManager::GetOpened<UIFactory>());
    GUIManager::CloseAllWindows(true);
    Frames(60);
    REQUIRE(window.IsOpened());
    CHECK(window.itemImage->sprite == Stack("saw", 1)->Data()->icon);
    TapAt(MiddleOf(window.itemImage->GetObject()));
    Frames(30);
    CHECK_FALSE(window.IsOpened());
}

TEST_CASE_FIXTURE(StoringTown, "Only who goes to the store has voted") {
    int votes = 0;
    for (const char* button : {"Close", "No", "Escape", "Vote"}) {
        UIVoteInterface::Show([&] { ++votes; });
        Frames(60);
        REQUIRE(GUIManager::GetOpened<UIVoteInterface>());
        if (button == std::string("Escape")) {
            PressKey(button);
        } else {
            CHECK(Tap(std::string("Vote/") + button));
        }
        Frames(60);
        CHECK_FALSE(GUIManager::GetOpened<UIVoteInterface>());
        CHECK(votes == (button == std::string("Vote")));
        GUIManager::CloseAllWindows(true);
        Frames(30);
    }
}
