#include <doctest/doctest.h>

#include <algorithm>

#include "engine/interface/Label.h"
#include "game/Scripts/GUI/Cells/DragItemPrefab.h"
#include "game/Scripts/GUI/Windows/Production/UIFeedAnimalInterface.h"
#include "game/Scripts/GUI/Windows/Production/UIProgressInterface.h"
#include "game/Scripts/GUI/Windows/Shop/ShopWindow.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Scripts/Entities/Behaviours/EntityBuilder.h"
#include "sdk/Scripts/Entities/Behaviours/EntityYard.h"
#include "sdk/Scripts/Entities/Components/ComponentJobQueueData.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/GroupLayoutPool.h"
#include "sdk/Scripts/GUI/UIDialog.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/Units/UnitPathMono.h"
#include "tests/game/TestTown.h"

namespace {

struct YardTown : TestTown {
    YardTown() {
        Frames(120);
        Items().AddItem(Stack("experience", 20), nullptr, StatisticTag::DEBUG);
        Items().AddItem(Stack("feed", 10), nullptr, StatisticTag::DEBUG);
        Frames(200);
        GUIManager::CloseAllWindows(true);
        Frames(30);
    }
    EntityYard* Yard() { return Player::Current()->Entities->GetEntity<EntityYard>(); }
    ComponentJobQueueData& Jobs(std::size_t hen) { return *Yard()->Units[hen]->jobs; }
    UIFeedAnimalInterface* Window() { return GUIManager::GetOpened<UIFeedAnimalInterface>(); }
    UIProgressInterface* Progress() { return GUIManager::GetOpened<UIProgressInterface>(); }
    std::string Shown(const char* path) {
        return Scenes::Find(std::string("Interface/Progress/") + path)->GetComponent<Label>()->text;
    }
    std::vector<std::uint16_t> Ids() {
        std::vector<std::uint16_t> ids;
        for (const Ref<EntityAnimal>& hen : Yard()->Units) ids.push_back(hen->ID());
        return ids;
    }
    // Passes a cell over all hens.
    void Stroke(int cell) {
        Vector2 at = MiddleOf(Window()->RecieptItems->getElement(cell));
        Press(at);
        Frames(3);
        for (const Ref<EntityAnimal>& hen : std::vector(Yard()->Units)) {
            for (int i = 0; i <= 6; ++i) {
                Vector2 goal = OnScreen(hen->ViewObjectWorldPosition() + Vector3(0, 0.15f, 0));
                Move(at + (goal - at) * (float(i) / 6));
                Frames(1);
            }
            Frames(1);
            at = OnScreen(hen->ViewObjectWorldPosition());
        }
        Release(at);
        Frames(20);
    }
    std::vector<int> Cells() {
        std::vector<int> ids;
        for (const Ref<SceneObject>& cell : Window()->RecieptItems->ActiveElements()) {
            ids.push_back(cell->GetComponent<DragItemPrefab>()->ItemId());
        }
        return ids;
    }
};

}  // namespace

TEST_CASE_FIXTURE(YardTown, "Hens are fed with one stroke, and the basket comes when the first is done") {
    REQUIRE(Yard()->Units.size() == 2);
    GameCamera::instance()->ShowInstant(Yard()->ViewObjectWorldPosition());
    Frames(60);
    TapAt(OnScreen(Yard()->ViewObjectWorldPosition()));
    Frames(60);
    Picture("yard_0_hungry");
    REQUIRE(Window());
    int egg = Stack("egg", 1)->id(), feed = Items().ItemCount("feed"), eggs = Items().ItemCount("egg");
    CHECK(Cells() == std::vector{egg});
    Stroke(0);
    CHECK(Items().ItemCount("feed") == feed - 2);
    REQUIRE(Progress());
    CHECK(Progress()->GetTargets().size() == 2);
    CHECK(Cells().empty());
    Picture("yard_1_fed");
    Vector3 before = Yard()->Units[0]->ViewObjectWorldPosition();

    for (std::size_t hen : {0u, 1u}) Jobs(hen).ClearJobs();
    Jobs(0).AddJob(90, egg, 1);
    Jobs(1).AddJob(30, egg, 1);
    CHECK(Shown("Bar/Time") == Clocks::SecToTime(30));
    float way = 0;
    for (int second = 0; second < 31; ++second) {
        Frames(60);
        way = std::max(way, (Yard()->Units[0]->ViewObjectWorldPosition() - before).Length());
    }
    CHECK(way > 0.2f);
    Picture("yard_2_basket");
    REQUIRE(Progress());
    int left = Jobs(0).GetCurrentJob()->Timer();
    CHECK(left == 59);
    CHECK(Shown("Bar/Time") == Clocks::SecToTime(float(left)));
    CHECK(Cells() == std::vector{-1});
    Stroke(0);
    Frames(60);
    CHECK(Items().ItemCount("egg") == eggs + 1);
    // The hen that is free now wants to be fed.
    CHECK(Cells() == std::vector{egg});
}

TEST_CASE_FIXTURE(YardTown, "Food that is missing for some hens is paid when the stroke ends") {
    int feed = Stack("feed", 1)->id();
    Items().RemoveItem(feed, Items().ItemCount(feed) - 1, nullptr, StatisticTag::DEBUG);
    GUIManager::OpenEntityInterface(Yard());
    Frames(30);
    Stroke(0);
    CHECK(Jobs(0).GotJob());
    CHECK_FALSE(Jobs(1).GotJob());
    CHECK(Tap("Dialog/Buttons/dialog_button_default"));
    CHECK(Jobs(1).GotJob());
    CHECK(Items().ItemCount(feed) == 0);
}

TEST_CASE_FIXTURE(YardTown, "Eggs wait while the storage is full, and a larger one is offered") {
    int egg = Stack("egg", 1)->id();
    Jobs(0).AddJob(60, egg, 1);
    Jobs(0).DoCurrentJob();
    Items().AddItem(Stack("wheat", 100), nullptr, StatisticTag::DEBUG, ProcessMethod::NoCheck);
    GameCamera::instance()->ShowInstant(Yard()->ViewObjectWorldPosition());
    Frames(60);
    REQUIRE(GUIManager::OpenEntityInterface(Yard()));
    Frames(30);
    int eggs = Items().ItemCount("egg");
    Stroke(0);
    CHECK(GUIManager::GetOpened<UIDialog>());
    CHECK(Items().ItemCount("egg") == eggs);
    CHECK(Jobs(0).GotDrop());
}

TEST_CASE_FIXTURE(YardTown,
                  "With a yard go the hens that came with it; others are kept until a yard takes them") {
    EntityBase::Create(Yard()->UnitType, Yard()->ViewObjectPosition());
    Frames(10);
    std::vector<std::uint16_t> hens = Ids();
    REQUIRE(hens.size() == 3);
    Restart(10);
    REQUIRE(Yard());
    CHECK(Ids() == hens);
    for (const Ref<EntityAnimal>& hen : Yard()->Units) CHECK(hen->ViewObject);

    const EntityData* row = Yard()->EntityData();
    int eggs = Items().ItemCount("egg");
    Jobs(0).AddJob(60, Stack("egg", 1)->id(), 1);
    Jobs(0).DoCurrentJob();
    Player::Current()->Entities->SaleEntity(Yard(), Item::Coins(1));
    CHECK(Items().ItemCount("egg") == eggs + 1);
    Frames(5);
    Restart(10);
    CHECK_FALSE(Yard());
    auto left = Player::Current()->Entities->GetEntities<EntityAnimal>();
    REQUIRE(left.size() == 1);
    CHECK(left[0]->ID() == hens[2]);
    CHECK_FALSE(left[0]->ViewObject);
    EntityBase::Create(row, {16, 0, 9});
    Frames(10);
    REQUIRE(Ids().size() == 3);
    CHECK(Ids()[2] == hens[2]);
    CHECK(Yard()->Units[2]->ViewObject);
}

TEST_CASE_FIXTURE(YardTown, "Hens turn with the picture of their yard") {
    auto offset = [this](const SceneObject* object) {
        return object->Position() - Yard()->ViewObjectPosition();
    };
    auto stand = [&] { return offset(Yard()->PathData()->DefaultPositions.back()->GetObject()); };
    Vector3 hen = offset(Yard()->Units[0]->ViewGameObject()), south = stand();
    Yard()->Map->SetIsFlipped(true);
    CHECK(Vector3::Distance(offset(Yard()->Units[0]->ViewGameObject()), {hen.z, hen.y, hen.x}) < 0.01f);
    Restart(10);
    CHECK(Vector3::Distance(stand(), {south.z, south.y, south.x}) < 0.01f);
}

TEST_CASE_FIXTURE(YardTown, "Hens are for sale as long as a yard has room for one") {
    Player::Current()->SetLevel(5);
    const EntityData *hen = Yard()->UnitType, *house = Yard()->EntityData();
    for (int houses : {1, 2}) {
        CAPTURE(houses);
        if (houses > 1) {
            Ref<EntityBase> site = EntityBuilder::CreateStatic(house, {16, 0, 9}, true);
            CHECK(hen->CanBuy() != EntityData::CanBuyResult::Success);
            site->Destroy(false, true);
            EntityBase::Create(house, {16, 0, 9});
        }
        Frames(10);
        while (EntityAnimal::FindYard(hen, {})) {
            REQUIRE(hen->CanBuy() == EntityData::CanBuyResult::Success);
            EntityBase::Create(hen, {});
            Frames(10);
        }
        CHECK(hen->CanBuy() != EntityData::CanBuyResult::Success);
    }
}

TEST_CASE_FIXTURE(YardTown, "A new hen goes where there is room, and an empty yard offers one") {
    EntityYard* first = Yard();
    const EntityData* hen = first->UnitType;
    Vector3 place = first->ViewObjectWorldPosition();
    auto* second = static_cast<EntityYard*>(EntityBase::Create(first->EntityData(), {16, 0, 9}));
    Frames(10);
    CHECK(second->Units.size() == 2);
    for (int i = 0; i < 3; ++i) EntityBase::Create(hen, place);
    Frames(10);
    CHECK(first->Units.size() == 4);
    CHECK(second->Units.size() == 3);
    CHECK(EntityAnimal::FindYard(hen, place) == second);
    EntityBase::Create(hen, place);
    Frames(10);
    CHECK_FALSE(EntityAnimal::FindYard(hen, place));
    first->UnitAdd(second->Units[0], true);
    CHECK(first->Units.size() == 4);

    std::vector<Ref<EntityAnimal>> sold = second->Units;
    for (const Ref<EntityAnimal>& each : sold) each->Destroy(false, true);
    CHECK(second->Units.empty());
    GUIManager::OpenEntityInterface(second);
    Frames(60);
    CHECK_FALSE(Window());
    CHECK(GUIManager::GetOpened<ShopWindow>());
    Picture("yard_3_shop");
}

TEST_CASE_FIXTURE(YardTown, "A cell that is hardly moved takes none of the others away") {
    Jobs(0).AddJob(60, Stack("egg", 1)->id(), 1);
    Jobs(0).DoCurrentJob();
    REQUIRE(GUIManager::OpenEntityInterface(Yard()));
    Frames(60);
    REQUIRE(Cells().size() == 2);
    // What lies below it is no animal.
    Vector2 at = MiddleOf(Window()->RecieptItems->getElement(0));
    Vector3 place = Player::Current()->Entities->GetEntity("bakery")->ViewObjectWorldPosition();
    GameCamera::instance()->ShowInstant(place);
    Frames(1);
    Vector3 below = GameCamera::PointViewport2World({at.x / 1280, 1 - at.y / 720});
    GameCamera::instance()->ShowInstant(place * 2 - below);
    Frames(30);
    Press(at);
    Frames(3);
    for (float way : {8.0f, 16.0f, 24.0f}) {
        Move(at - Vector2(0, way));
        Frames(2);
    }
    Release(at - Vector2(0, 24));
    Frames(30);
    REQUIRE(Window());
    for (const Ref<SceneObject>& cell : Window()->RecieptItems->ActiveElements()) CHECK(cell->IsActive());
}
