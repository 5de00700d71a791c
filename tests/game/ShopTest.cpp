#include <doctest/doctest.h>

#include "engine/interface/Button.h"
#include "engine/view/MeshRenderer.h"
#include "game/Scripts/GUI/Windows/Shop/ShopItem.h"
#include "game/Scripts/GUI/Windows/Shop/ShopWindow.h"
#include "game/Scripts/GUI/Windows/Shop/UIConfirmBuyEntity.h"
#include "game/Scripts/GUI/Windows/Storage/UINewStorage.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Scripts/Entities/Behaviours/EntityBuilder.h"
#include "sdk/Scripts/Entities/Behaviours/EntityYard.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Entities/EntityHelper.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/PooledScrollPanel.h"
#include "sdk/Scripts/GUI/UIDialog.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Highlighting/CollisionHighlight.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Map/MapObject.h"
#include "tests/game/TestTown.h"

namespace {

struct ShopTown : TestTown {
    ShopTown() {
        Frames(120);
        Items().AddItem(Stack("coin", 5000), nullptr, StatisticTag::DEBUG, ProcessMethod::NoCheck);
        Frames(120);
    }
    const EntityData* Row(const char* name) { return EntityDatabase::instance()->Item(name); }
    EntitiesController& Entities() { return *Player::Current()->Entities; }
    // Out of the shop's list to a point of the ground.
    void DragOut(const EntityData* row, const Vector3& place) {
        if (!GUIManager::GetOpened<ShopWindow>()) ShopWindow::Show(row);
        Frames(60);
        ShopWindow& shop = *ShopWindow::instance();
        SceneObject* cell = shop.GetItemObject(shop.GetItemPath(row), false);
        REQUIRE(cell);
        Frames(2);
        Vector2 from = MiddleOf(cell);
        Press(from);
        Frames(3);
        for (int i = 1; i <= 12; ++i) {
            Move(from + (OnScreen(place) - from) * (float(i) / 12));
            Frames(2);
        }
        Frames(30);
    }
    void Buy(const EntityData* row, const Vector3& place) {
        DragOut(row, place);
        Release(OnScreen(place));
        Frames(90);
    }
    Vector2 size{1280, 720};
};

}  // namespace

TEST_CASE_FIXTURE(ShopTown, "A house is dragged out of the shop, built under a tent, and opened") {
    int coins = Items().Coins()->Count;
    int houses = EntityHelper::Count(Row("house_1"));
    int price = EntityHelper::Price(Row("house_1"))->Count;
    CHECK(Tap("Main/Bar/Right/Shop"));
    Frames(60);
    REQUIRE(GUIManager::GetOpened<ShopWindow>());
    Picture("shop_0_open");
    Vector3 place{16, 0, 9};
    DragOut(Row("house_1"), place);
    Picture("shop_1_dragged");
    REQUIRE(Map::IsDragging());
    CHECK(Items().Coins()->Count == coins);
    Release(OnScreen(place));
    Frames(90);
    Picture("shop_2_placed");
    CHECK(Items().Coins()->Count == coins - price);
    auto site = Entities().GetEntity<EntityBuilder>();
    REQUIRE(site);
    CHECK(site->IsSet());
    CHECK_FALSE(site->IsComplete());
    Restart(10);
    site = Entities().GetEntity<EntityBuilder>();
    REQUIRE(site);
    CHECK(site->Entity() == Row("house_1"));
    site->BuildTimerComplete();
    Frames(60);
    CHECK(site->IsComplete());
    Picture("shop_3_ready");
    int experience = Items().Experience()->Count;
    TapAt(OnScreen(site->ViewObjectWorldPosition()));
    Frames(30);
    Picture("shop_4_opening");
    Frames(300);
    Picture("shop_5_built");
    CHECK(EntityHelper::Count(Row("house_1")) == houses + 1);
    CHECK(Items().Experience()->Count > experience);
    CHECK_FALSE(Entities().GetEntity<EntityBuilder>());
}

TEST_CASE_FIXTURE(ShopTown, "Two wells are bought in a row; one is stored, and comes back for nothing") {
    const EntityData* well = Row("well");
    int coins = Items().Coins()->Count, wells = EntityHelper::Count(well);
    int price = EntityHelper::Price(well)->Count;
    ShopWindow::Show(well);
    for (float z : {7.5f, 9.5f}) {
        // The shop has opened again for the second one.
        Frames(60);
        REQUIRE(GUIManager::GetOpened<ShopWindow>());
        Buy(well, {15.5f, 0, z});
    }
    CHECK(EntityHelper::Count(well) == wells + 2);
    CHECK(Items().Coins()->Count == coins - 2 * price);
    GUIManager::CloseAllWindows(true);
    Frames(60);

    Vector3 place = Entities().GetEntities(well).back()->ViewObjectWorldPosition();
    GameCamera::instance()->ShowInstant(place);
    Frames(30);
    // The finger may meet somebody who walks by.
    for (int i = 0; i < 5 && !GUIManager::GetOpened<UIConfirmBuyEntity>(); ++i) {
        Press(OnScreen(place));
        Frames(90);
        Release(OnScreen(place));
        Frames(60);
    }
    Picture("shop_7_moving");
    CHECK(Tap("Placing/Buttons/Store"));
    Frames(60);
    CHECK(EntityHelper::Count(well) == wells + 1);
    CHECK(Entities().GetEntitiesInStorage(well->id).size() == 1);

    int experience = Items().Experience()->Count;
    coins = Items().Coins()->Count;
    DragOut(well, place);
    Picture("shop_8_stored");
    Release(OnScreen(place));
    Frames(90);
    CHECK(Items().Coins()->Count == coins);
    CHECK(Items().Experience()->Count == experience);
    CHECK(EntityHelper::Count(well) == wells + 2);
    CHECK(Entities().GetEntitiesInStorage(well->id).empty());
    // The next one has to be bought again.
    Buy(well, {16.5f, 0, 11.5f});
    CHECK(EntityHelper::Count(well) == wells + 3);
    CHECK(Items().Coins()->Count == coins - price);
}

TEST_CASE_FIXTURE(ShopTown, "A purchase without room stays in the hand, and its window closed") {
    GameCamera::instance()->ShowInstant({1, 0, 1});
    Frames(10);
    Vector3 sea{-9, 0, -9};
    DragOut(Row("house_1"), sea);
    Release(OnScreen(sea));
    Frames(60);
    CHECK(GUIManager::GetOpened<UIConfirmBuyEntity>());
    // Land isn't offered to who is building.
    GameCamera::instance()->ShowInstant({27, 0, 17});
    Frames(10);
    TapAt(OnScreen({29, 0, 15}));
    Frames(30);
    CHECK_FALSE(GUIManager::GetOpened<UIDialog>());
    CHECK(GUIManager::GetOpened<UIConfirmBuyEntity>());
    GameCamera::instance()->ShowInstant({1, 0, 1});
    ShopWindow::Show(Row("well"));
    Frames(60);
    CHECK(Map::IsDragging());
    CHECK(GUIManager::GetOpened<ShopWindow>());
    CHECK_FALSE(GUIManager::GetOpened<UIConfirmBuyEntity>());
    GUIManager::CloseAllWindows(true);
    Frames(60);
    // Nobody is left with it: the next try brings the buttons back.
    Vector2 cell = OnScreen(Map::instance()->CurrenltyDragged()->GetObject()->Position());
    Press(cell);
    Frames(3);
    Move(cell + Vector2(30, 0));
    Frames(20);
    Release(cell + Vector2(30, 0));
    Frames(60);
    Picture("shop_no_room");
    CHECK(Tap("Placing/Buttons/No"));
    CHECK_FALSE(Map::IsDragging());
    CHECK_FALSE(Entities().GetEntity<EntityBuilder>());
}

TEST_CASE_FIXTURE(ShopTown, "A hen may be put down anywhere, for it goes home by itself") {
    Player::Current()->SetLevel(2);
    auto yard = Entities().GetEntity<EntityYard>();
    const std::size_t before = yard->Units.size();
    const Vector3 house = Entities().GetEntity("house_1")->ViewObjectWorldPosition();
    DragOut(Row("hen"), house);
    Picture("shop_hen");
    Release(OnScreen(house));
    Frames(90);
    CHECK(yard->Units.size() == before + 1);
}

TEST_CASE_FIXTURE(ShopTown, "Who has too few coins for a house is sold them for gems, or has no house") {
    const int price = EntityHelper::Price(Row("house_1"))->Count;
    Items().RemoveItem(Stack("coin", Items().Coins()->Count - price + 1), nullptr, StatisticTag::DEBUG);
    const int gems = Items().Gems()->Count;
    for (bool isBought : {false, true}) {
        Buy(Row("house_1"), {16, 0, 9});
        Picture("shop_gems");
        CHECK(Tap(isBought ? "Dialog/Buttons/dialog_button_default" : "Dialog/Close"));
        Frames(90);
        CHECK(Items().Coins()->Count == (isBought ? 0 : price - 1));
        CHECK(Items().Gems()->Count == gems - isBought);
        auto site = Entities().GetEntity<EntityBuilder>();
        CHECK((site && site->IsSet()) == isBought);
    }
}

TEST_CASE_FIXTURE(ShopTown, "However soon a bench is let go, nothing else is put onto its place") {
    const Vector3 place{16.5f, 0, 9.5f};
    ShopWindow::Show(Row("bench"));
    Frames(60);
    ShopWindow& shop = *ShopWindow::instance();
    Press(MiddleOf(shop.GetItemObject(shop.GetItemPath(Row("bench")), false)));
    Frames(3);
    while (!Map::IsDragging()) {
        Move(OnScreen(place));
        Frames(1);
    }
    // When the building takes its turn to be set up.
    Frames(8);
    Release(OnScreen(place));
    Frames(90);
    DragOut(Row("bench"), place);
    Release(OnScreen(place));
    Frames(90);
    std::vector<Vector3> places;
    for (EntityBase* bench : Entities().GetEntities(Row("bench")))
        places.push_back(bench->ViewObjectWorldPosition());
    REQUIRE(places.size() >= 2);
    CHECK(Vector3::Distance(places.back(), places[places.size() - 2]) > 0.9f);
}

TEST_CASE_FIXTURE(ShopTown, "A bench that was dropped over the sea shows no cell, and is dragged on") {
    GameCamera::instance()->ShowInstant({0, 0, 6});
    Frames(10);
    DragOut(Row("bench"), {-3, 0, 7});
    Release(OnScreen({-3, 0, 7}));
    Frames(60);
    const MapObject* held = Map::instance()->CurrenltyDragged();
    REQUIRE(held);
    CHECK_FALSE(CollisionHighlight::instance()->GetComponent<MeshRenderer>()->IsEnabled());
    Picture("shop_sea");
    Vector3 before = held->GetObject()->Position();
    Vector2 cell = OnScreen(before);
    Press(cell);
    Frames(3);
    Move(cell + Vector2(200, 0));
    Frames(20);
    CHECK(Vector3::Distance(held->GetObject()->Position(), before) > 1);
}

TEST_CASE_FIXTURE(ShopTown, "(i) tells how many people a house brings, and a second tap closes its card") {
    ShopWindow::Show(Row("house_1"));
    Frames(60);
    ShopWindow& shop = *ShopWindow::instance();
    SceneObject* cell = shop.GetItemObject(shop.GetItemPath(Row("house_1")));
    for (bool isShown : {true, false}) {
        cell->FindDescendant("Info")->GetComponent<Button>()->onClick();
        CHECK(cell->FindDescendant("Hint")->IsActive() == isShown);
        CHECK(cell->FindDescendant("People")->IsActiveInScene() == isShown);
    }
}

TEST_CASE_FIXTURE(ShopTown,
                  "Cards that were dragged out of sight lie in their places when they are seen again") {
    ShopWindow::Show(Row("well"));
    Frames(60);
    Vector2 from(150, 560);
    for (int way : {-1, -1, -1, 1, 1, 1}) {
        Press(from);
        for (int i = 1; i <= 10; ++i) {
            Move(from + Vector2(4, float(way * 40)) * float(i));
            Frames(1);
        }
        Release(from + Vector2(40, float(way * 400)));
        Frames(way < 0 ? 2 : 60);
        from.y = way < 0 ? 560 : 160;
    }
    Picture("shop_scrolled");
    for (ShopItem* card : ShopWindow::instance()->GetObject()->GetComponentsInChildren<ShopItem>())
        CHECK(card->dragger->OwnPosition().Length() < 0.1f);
}

TEST_CASE_FIXTURE(ShopTown, "The storage shows what lies in it") {
    Items().AddItem(Stack("wheat", 9), nullptr, StatisticTag::DEBUG);
    Items().AddItem(Stack("flour", 4), nullptr, StatisticTag::DEBUG);
    UINewStorage::Show(Items().GetStorage(Stack("wheat", 1)->id()));
    Frames(90);
    Picture("storage");
    CHECK(UINewStorage::TargetStorage() != nullptr);
    WindowBase::Close<UINewStorage>();
    Frames(30);
    CHECK(UINewStorage::TargetStorage() == nullptr);
}

TEST_CASE_FIXTURE(ShopTown, "What is new stays so until the player has left its list") {
    std::vector<int>& news = Player::Current()->NewBuildingList;
    const int house = Row("house_1")->id, well = Row("well")->id, tree = Row("garden_christmas_tree")->id;
    news = {house, well, tree};
    ShopWindow::Show(Row("well"));
    Frames(60);
    CHECK(news.size() == 3);
    WindowBase::Close<ShopWindow>();
    CHECK(news == std::vector{house});
}

TEST_CASE_FIXTURE(ShopTown, "What can be bought comes first, by its level") {
    auto sell = [this](const char* name, std::vector<std::pair<int, int>> packs) {
        auto* row = const_cast<EntityData*>(Row(name));
        row->shopPacks.resize(packs.size(), row->shopPacks.front());
        for (std::size_t i = 0; i < packs.size(); ++i) {
            row->shopPacks[i].level = packs[i].first;
            row->shopPacks[i].maxSelfCount = packs[i].second;
        }
    };
    int owned = EntityHelper::Count(Row("house_1"));
    sell("house_1", {{1, owned + 1}, {3, owned + 3}});
    sell("house_2", {{2, EntityHelper::Count(Row("house_2")) + 2}});
    sell("house_3", {{4, 10}});
    Items().AddItem(Stack("experience", 80), nullptr, StatisticTag::DEBUG, ProcessMethod::NoCheck);
    REQUIRE(Player::Current()->level() == 3);
    std::vector<int> ids{Row("house_1")->id, Row("house_2")->id, Row("house_3")->id};
    using Rows = std::vector<const EntityData*>;
    CHECK(ShopWindow::FillItems(ids) == Rows{Row("house_1"), Row("house_2"), Row("house_3")});
    // The next one of it needs a higher level.
    Buy(Row("house_1"), {16, 0, 9});
    CHECK(ShopWindow::FillItems(ids) == Rows{Row("house_2"), Row("house_1"), Row("house_3")});
}

TEST_CASE("A tab with nothing for sale isn't there") {
    TestTown town;
    ShopWindow::Show();
    std::size_t tabs = ShopWindow::instance()->Categories.size();
    ShopCategory empty;
    empty.Category = {EntityCategory::Customer};
    auto* second = ShopWindow::instance()->GetObject()->Copy()->GetComponent<ShopWindow>().Get();
    second->Categories.push_back(empty);
    second->OnWake();
    CHECK(second->Categories.size() == tabs);
    DestroyNow(second->GetObject());
}
