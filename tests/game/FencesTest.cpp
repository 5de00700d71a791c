#include <doctest/doctest.h>

#include <functional>

#include "engine/interface/Label.h"
#include "engine/motion/Animator.h"
#include "engine/view/SpriteRenderer.h"
#include "game/Scripts/GUI/SoaringText.h"
#include "game/Scripts/HouseFence/FenceView.h"
#include "game/Scripts/HouseFence/HouseFenceBuilder.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Scripts/Bubbles/BubbleGroup.h"
#include "sdk/Scripts/Entities/Behaviours/EntityBuilder.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/UIConfirmAction.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"
#include "sdk/Scripts/Map/MapObject.h"
#include "sdk/Scripts/Networking/ServerDataTransfer.h"
#include "sdk/Scripts/Units/NavAgent.h"
#include "sdk/Scripts/Units/TownUnit.h"
#include "tests/game/TestTown.h"

namespace {

// In the sample town this house has a fence from the start.
constexpr std::uint16_t fenced = 31;
constexpr std::uint16_t bare = 43;

struct FenceTown : TestTown {
    FenceTown() { Frames(120); }

    HouseFenceBuilder& Fences() { return *HouseFenceBuilder::Instance(); }
    EntitiesController& Entities() { return *Player::Current()->Entities; }
    const EntityData* Row(const char* name) { return EntityDatabase::instance()->Item(name); }
    Vector3 PlaceOf(std::uint16_t house) { return Entities().GetEntityByID(house)->ViewObjectPosition(); }
    std::size_t Pieces(std::uint16_t house) {
        SharedFence fence = Fences().GetFenceByHouseID(house);
        return fence ? fence->FenceTiles.size() : 0;
    }
    // As if the player had let go of it there.
    Ref<EntityBuilder> Buy(const char* name, const Vector3& place, bool takeMoney = true) {
        Press({640, 100});
        Frames(1);
        Ref<EntityBuilder> site = EntityBuilder::CreateDraggable(Row(name), takeMoney);
        site->MapObject()->GetObject()->SetPosition(place);
        Map::instance()->OnObjectDragProgress();
        Map::instance()->onDragEnd();
        Release({640, 100});
        Frames(2);
        return site;
    }
};

struct EmptyGround : FenceTown {
    EmptyGround() {
        Entities().BeforeDeserialize();
        for (GraphNode& node : PathGrid::Active()->Cells()) {
            node.SetTag(GroundTag::Plain);
            node.SetWalkable(true);
        }
    }

    std::uint16_t Build(const char* name, const Vector3& place) {
        EntityBase* entity = EntityBase::Create(Row(name), place, 0, &Entities());
        Frames(20);
        return entity->ID();
    }
    GraphNode& Node(int x, int z) { return *Map::GetNode(x, z); }
    // The ground from x 5 and z 5 on, a row for each z. Pieces are named by their side, two of them are a
    // corner; gates are G, the house is H, other things are o.
    std::string Plan(std::uint16_t house) {
        std::string plan;
        for (int z = 5; z < 13; ++z) {
            for (int x = 5; x < 13; ++x) plan += Sign(house, &Node(x, z));
            plan += '\n';
        }
        return plan;
    }

private:
    char Sign(std::uint16_t house, const GraphNode* node) {
        char sign = '.';
        if (const MapObject* standing = node->mapObject) sign = standing->Entity()->ID() == house ? 'H' : 'o';
        int pieces = 0;
        for (const FenceTile& tile : Fences().GetFenceByHouseID(house)->FenceTiles) {
            if (tile.Node != node) continue;
            bool isGate = tile.go->GetComponent<SpriteRenderer>()->sprite == tile.View->Door;
            sign = ++pieces == 2 ? '+' : isGate ? 'G' : "udlr"[int(tile.Direction)];
        }
        return sign;
    }
};

}  // namespace

TEST_CASE_FIXTURE(EmptyGround, "A fence runs around its house, and gives way to what is there before it") {
    struct Case {
        const char* name;
        std::function<void()> prepare;
        const char* plan;
    };
    const Case cases[] = {
        {"open ground and a bench",
         [&] {
             Build("bench", {8.5f, 0, 6.5f});
         },
         "........\n"
         ".+uuuu+.\n"
         ".r....l.\n"
         ".r.HH.l.\n"
         ".r.HH.l.\n"
         ".r....l.\n"
         ".+dddd+.\n"
         "........\n"},
        {"a road on one side, a footpath on another",
         [&] {
             Node(8, 6).SetTag(GroundTag::Road);
             for (int z : {10, 11, 12}) Node(9, z).SetTag(GroundTag::Footpath);
         },
         "........\n"
         "........\n"
         ".+uuuu+.\n"
         ".r.HH.l.\n"
         ".r.HH.l.\n"
         ".r....l.\n"
         ".+ddGd+.\n"
         "........\n"},
        {"a road that touches a corner", [&] { Node(6, 6).SetTag(GroundTag::Sidewalk); },
         "........\n"
         "..+uuu+.\n"
         "..r...l.\n"
         "..rHH.l.\n"
         "..rHH.l.\n"
         "..r...l.\n"
         "..+ddd+.\n"
         "........\n"},
        {"another house, and land that isn't the player's",
         [&] {
             Build("house_1", {13, 0, 9});
             Node(8, 11).area = 1;
         },
         "........\n"
         ".+uuu+..\n"
         ".r...l..\n"
         ".r.HHl.o\n"
         ".r.HHl.o\n"
         ".+ddd+..\n"
         "........\n"
         "........\n"},
        {"a fountain that reaches out",
         [&] {
             Build("fountain", {8, 0, 6});
         },
         "..oo....\n"
         "..oo....\n"
         ".+uuuu+.\n"
         ".r.HH.l.\n"
         ".r.HH.l.\n"
         ".r....l.\n"
         ".+dddd+.\n"
         "........\n"},
    };
    for (const Case& c : cases) {
        CAPTURE(c.name);
        std::uint16_t house = Build("house_1", {9, 0, 9});
        c.prepare();
        Fences().AddFence(Row("fence_wood"), house);
        CHECK(Plan(house) == c.plan);
        Entities().BeforeDeserialize();
        for (int i = 0; i < 8 * 8; ++i) {
            GraphNode& node = Node(5 + i % 8, 5 + i / 8);
            node.SetTag(GroundTag::Plain);
            node.area = 0;
        }
    }
}

TEST_CASE_FIXTURE(EmptyGround, "A gate opens for who walks through it, and closes again") {
    std::uint16_t house = Build("house_1", {9, 0, 9});
    for (int z : {10, 11, 12}) Node(9, z).SetTag(GroundTag::Footpath);
    Fences().AddFence(Row("fence_wood"), house);
    auto gate =
        std::ranges::find_if(Fences().GetFenceByHouseID(house)->FenceTiles, &HouseFenceBuilder::IsEntrace);
    SceneObject* walker = Scenes::Active()->AddObject("Walker");
    walker->SetPosition(Node(9, 10).position);
    walker->AddComponent<NavAgent>();
    auto* unit = walker->AddComponent<TownUnit>();
    unit->MoveAroundWithNavigator = true;
    REQUIRE(unit->Move(Node(9, 12).position));
    std::string states;
    for (int frame = 0; frame < 300; ++frame) {
        std::string state = gate->go->GetComponent<Animator>()->StateName() + " ";
        if (!states.ends_with(state)) states += state;
        if (frame == 70) Picture("fence_gate");
        Frames(1);
    }
    CHECK(states == "closedGate openGate closedGate ");
    CHECK(Vector3::Distance(walker->Position(), Node(9, 12).position) < 0.1f);
}

TEST_CASE_FIXTURE(FenceTown, "A fence is bought for a house, once") {
    std::string reports;
    Subscription reported = EntityBuilder::OnGlobalConfirm.Subscribe(
        [&](EntityBuilder*, bool isAccepted) { reports += isAccepted ? "yes " : "no "; });
    int coins = Items().Coins()->Count;
    int price = Row("fence_wood")->GetPrice()->Count;
    // Beside the house will do.
    Ref<EntityBuilder> site = Buy("fence_wood", PlaceOf(bare) + Vector3(1.5f, 0, 0.5f));
    Frames(5);
    CHECK_FALSE(site);
    CHECK(reports == "yes ");
    CHECK(Items().Coins()->Count == coins - price);
    CHECK(Pieces(bare) > 12);
    Frames(60);
    Picture("fence_bought");

    Buy("fence_wood", PlaceOf(bare) + Vector3(0.5f, 0, 0.5f));
    Frames(5);
    CHECK(std::exchange(reports, "") == "yes no ");
    CHECK(Items().Coins()->Count == coins - price);

    Items().RemoveItem(Items().Coins()->id(), Items().Coins()->Count, nullptr, StatisticTag::DEBUG);
    Buy("fence_white", PlaceOf(bare) + Vector3(0.5f, 0, 0.5f));
    Frames(20);
    // The coins are offered for gems.
    CHECK(Tap("Dialog/Close"));
    CHECK(reports == "no ");
    CHECK(Fences().FenceExists(bare, Row("fence_wood")->id));
}

TEST_CASE_FIXTURE(FenceTown, "A fence gives way to a house beside it only as long as that is there") {
    std::size_t alone = Pieces(fenced);
    Ref<EntityBase> house = Entities().GetEntityByID(bare);
    Ref<MapObject> shown = house->GetData<ComponentMapObjectData>()->mapObject;
    Map& map = *Map::instance();
    for (bool isBeside : {true, false}) {
        const Vector3 before = PlaceOf(bare);
        map.StartDrag(shown);
        shown->GetObject()->SetPosition(isBeside ? Vector3(2, 0, 15) : Vector3(16, 0, 9));
        REQUIRE(map.OnObjectDragProgress());
        map.onDragEnd();
        REQUIRE(map.DragAccept());
        CHECK(PlaceOf(bare) != before);
        CHECK((Pieces(fenced) < alone) == isBeside);
    }
}

TEST_CASE_FIXTURE(FenceTown, "A stored house leaves its fence for another one") {
    const EntityData* wood = Row("fence_wood");
    REQUIRE(Fences().FenceExists(fenced, wood->id));
    Entities().AddEntityInStorage(Entities().GetEntityByID(fenced));
    CHECK(SoaringText::instance()->text->text == Language::Get("fence_stored"));
    Player::Current()->Save();
    Restart(10);
    Frames(120);
    CHECK(Entities().GetEntitiesInStorage(wood->id).size() == 1);
    int coins = Items().Coins()->Count;
    // Beside no house it stays in the storage.
    for (const Vector3& place : {Vector3(2.5f, 0, 15.5f), PlaceOf(bare)}) {
        CHECK(Entities().GetEntitiesInStorage(wood->id).size() == 1);
        Buy("fence_wood", place, false);
    }
    CHECK(Entities().GetEntitiesInStorage(wood->id).empty());
    CHECK(Fences().FenceExists(bare, wood->id));
    CHECK(Items().Coins()->Count == coins);
}

TEST_CASE_FIXTURE(EmptyGround, "A fence gives way to a new house once, when that is put down") {
    std::uint16_t house = Build("house_1", {9, 0, 9});
    Fences().AddFence(Row("fence_wood"), house);
    std::size_t free = Pieces(house);
    Ref<EntityBuilder> site = Buy("house_1", {12, 0, 9});
    std::size_t narrow = Pieces(house);
    CHECK(narrow < free);
    Frames(60);
    site->BuildTimerComplete();
    site->DoOnSelect();
    Frames(300);
    CHECK_FALSE(site);
    CHECK(Pieces(house) == narrow);
}

TEST_CASE_FIXTURE(FenceTown, "A fence around a building site stays when the house is there") {
    Ref<EntityBuilder> site = Buy("house_1", {16, 0, 9});
    Frames(30);
    Buy("fence_wood", site->ViewObjectPosition());
    std::size_t pieces = Pieces(site->ID());
    CHECK(pieces > 12);
    site->BuildTimerComplete();
    site->Build();
    CHECK_FALSE(site);
    CHECK(Pieces(Entities().GetEntities(Row("house_1")).back()->ID()) == pieces);
}

TEST_CASE_FIXTURE(FenceTown, "A tapped fence can be taken away") {
    GameCamera::instance()->ShowInstant(PlaceOf(fenced));
    Frames(10);
    const FenceTile& tile = Fences().GetFenceByHouseID(fenced)->FenceTiles.back();
    Vector2 piece = OnScreen(tile.Node->position);
    TapAt(piece);
    Frames(40);
    Picture("fence_selected");
    CHECK(Fences().SelectedFence->HouseId == fenced);
    SceneObject* button = Fences().DeleteButton->GetObject();
    REQUIRE(button->IsActive());
    GameCamera::OnEmptyClick();
    CHECK_FALSE(button->IsActive());
    TapAt(piece);
    REQUIRE(button->IsActive());
    GameCamera::OnClick(Entities().GetEntityByID(bare)->ViewGameObject());
    CHECK_FALSE(button->IsActive());
    TapAt(piece);
    Frames(40);
    REQUIRE(button->IsActive());
    TapAt(OnScreen(button->Position()));
    REQUIRE(GUIManager::IsWindowOpened<UIConfirmAction>());
    CHECK_FALSE(button->IsActive());
    Frames(30);
    Picture("fence_question");
    REQUIRE(Tap("Confirm/Cancel"));
    CHECK(Pieces(fenced) > 12);
    Frames(60);
    TapAt(piece);
    Frames(30);
    TapAt(OnScreen(button->Position()));
    Frames(30);
    REQUIRE(Tap("Confirm/Confirm"));
    CHECK(Pieces(fenced) == 0);
    Restart(10);
    CHECK(Fences().Fences().empty());
}

TEST_CASE_FIXTURE(FenceTown, "A finger that rests on a fence's bin goes on to the house behind it") {
    GameCamera::instance()->ShowInstant(PlaceOf(fenced));
    Frames(10);
    TapAt(OnScreen(Fences().GetFenceByHouseID(fenced)->FenceTiles.back().Node->position));
    Frames(40);
    REQUIRE(Fences().DeleteButton->GetObject()->IsActive());
    Press(OnScreen(Fences().DeleteButton->GetObject()->Position()));
    Frames(200);
    CHECK(Map::IsDragging());
}

TEST_CASE_FIXTURE(FenceTown, "Fences follow their houses, and are there after a restart and a visit") {
    auto laid = [this] {
        std::string places;
        for (const FenceTile& tile : Fences().GetFenceByHouseID(fenced)->FenceTiles)
            places += std::to_string(tile.Node->nodeIndex) + " ";
        return places;
    };
    std::string before = laid();
    auto house = Entities().GetEntityByID(fenced)->GetData<ComponentMapObjectData>()->mapObject;
    Press({640, 100});
    Frames(1);
    Map::instance()->StartDrag(house);
    // Let go beyond the edge of the land, then carried on.
    house->GetObject()->SetPosition({16, 0, 60});
    Map::instance()->OnObjectDragProgress();
    Map::instance()->onDragEnd();
    house->GetObject()->SetPosition({16, 0, 8.5f});
    Map::instance()->OnObjectDragProgress();
    Release({640, 100});
    CHECK(Map::instance()->DragAccept());
    Frames(5);
    CHECK(laid() != before);
    before = laid();
    Fences().AddFence(Row("fence_white"), bare);
    Player::Current()->Save();
    Restart(10);
    Frames(120);
    CHECK(laid() == before);
    CHECK(Fences().FenceExists(bare, Row("fence_white")->id));

    ServerDataTransfer::SaveDataOnPref("42", Player::param(), "42");
    // The others end before the friend's town is all there.
    for (int length : {180, 9, 10, 11, 12, 13}) {
        Players::LoadFriend("42");
        Frames(length);
        REQUIRE(Player::Active() != Player::Current());
        CHECK(Fences().Fences().size() == 2);
        CHECK(Pieces(fenced) == 0);
        Player::Current()->Save();
        Players::ReturnHome();
        Frames(180);
        CHECK(laid() == before);
    }

    // It goes into the storage with its house, and isn't there for the next one with the same number.
    auto build = [this] { return EntityBase::Create(Row("house_1"), {16, 0, 9}, 0, &Entities()); };
    Ref<EntityBase> newHouse = build();
    std::uint16_t number = newHouse->ID();
    Frames(30);
    Fences().AddFence(Row("fence_white"), number);
    CHECK(Pieces(number) > 0);
    REQUIRE(Entities().AddEntityInStorage(newHouse, true));
    CHECK(Pieces(number) == 0);
    newHouse = build();
    REQUIRE(newHouse->ID() == number);
    CHECK_FALSE(Fences().GetFenceByHouseID(number));
    // Nor for whoever has it after a restart.
    Frames(30);
    Fences().AddFence(Row("fence_white"), number);
    REQUIRE(Entities().AddEntityInStorage(newHouse, true));
    Player::Current()->Save();
    Restart(10);
    Frames(120);
    CHECK(Fences().Fences().size() == 2);
}
