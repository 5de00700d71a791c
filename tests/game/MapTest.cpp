#include <doctest/doctest.h>

#include "engine/base/Numbers.h"
#include "engine/view/SortingGroup.h"
#include "engine/view/SpriteRenderer.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Scripts/Bubbles/Bubbles.h"
#include "sdk/Scripts/Bubbles/IconBubble.h"
#include "sdk/Scripts/Entities/Behaviours/EntityBuilder.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Entities/EntityView.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Map/MapObject.h"
#include "sdk/Scripts/Map/MapSimple.h"
#include "sdk/Scripts/Map/PathGrid.h"
#include "sdk/Scripts/Zones/AreaManager.h"
#include "tests/game/TestTown.h"

namespace {

// Identities in the new town.
constexpr std::uint16_t house = 27;
constexpr std::uint16_t longHouse = 31;

struct MapTown : TestTown {
    Map& map() { return *Map::instance(); }
    EntityBase* Entity(std::uint16_t id) { return Player::Current()->Entities->GetEntityByID(id); }
    Ref<ComponentMapObjectData> Data(std::uint16_t id) {
        return Entity(id)->GetData<ComponentMapObjectData>();
    }
    MapObject* Shown(std::uint16_t id) { return Data(id)->mapObject; }

    MapObject* Lift(std::uint16_t id) {
        map().StartDrag(Shown(id));
        return Shown(id);
    }
    // As a finger moves what it holds.
    bool MoveTo(MapObject* object, float x, float z) {
        object->GetObject()->SetPosition({x, 0, z});
        return map().OnObjectDragProgress();
    }
    void Close(bool isWalkable) {
        for (GraphNode& node : PathGrid::Active()->Cells()) node.SetWalkable(isWalkable);
    }
};

std::string Text(const Vector3& place) {
    return FormatNumber(place.x) + " " + FormatNumber(place.z);
}
std::string Place(const MapObject* object) {
    return Text(object->GetObject()->Position());
}

}  // namespace

TEST_CASE("Places snap to the middles or edges of cells") {
    struct Row {
        float place, size, snapped;
    };
    for (Row row : {Row{2.5f, 2, 2},
                    {3.5f, 2, 4},
                    {-2.5f, 2, -2},
                    {2.7f, 3, 2.5f},
                    {2.7f, 2.2f, 2.5f},
                    {-0.1f, 1, -0.5f}}) {
        CAPTURE(row.place);
        CHECK(Map::SnapToNavGrid({row.place, 5, 0}, {row.size, 1, 2}).x == row.snapped);
    }
}

TEST_CASE_FIXTURE(MapTown, "A building that is dropped on another one finds a place beside it") {
    std::string order;
    Map::BeforeDragEnd.Add(&map(), [&](bool&) { order += "release "; });
    Map::OnDragEnd.Add(&map(), [&](MapObject*) { order += "end "; });
    bool isAllowed = false;
    Map::BeforeDragConfirm.Add(&map(), [&](bool& answer) {
        order += "confirm ";
        answer = isAllowed;
    });
    map().onObjectDeselect.Add(&map(), [&](MapObject*) { order += "deselect "; });
    Map::OnDragFinalize.Add(&map(), [&](MapObject*) { order += "final "; });
    MapObject* object = Shown(house);
    map().StartDrag(object, [&] { order += "callback"; });
    CHECK(MoveTo(object, 15, 9) == true);
    // On a birch.
    CHECK(MoveTo(object, 13, 19) == false);
    order.clear();
    map().onDragEnd();
    map().OnObjectDragEnd();
    CHECK(map().DragAccept() == false);
    CHECK(map().CurrenltyDragged() == object);
    isAllowed = true;
    CHECK(map().DragAccept() == true);
    CHECK(order == "release end confirm confirm deselect final callback");
    CHECK(map().currentMode() == Map::MapControlMode::Normal);
    // It has the cells on which it stands, and no others.
    REQUIRE(object->Nodes.size() == 4);
    for (GraphNode& node : PathGrid::Active()->Cells()) {
        bool isIts = std::ranges::count(object->Nodes, &node) > 0;
        CHECK((node.mapObject == object) == isIts);
    }
    CHECK(Map::CheckFreeSpace(object, object->GetObject()->Position()));
}

TEST_CASE_FIXTURE(
    MapTown, "Without a free place a building goes back to where it last could stand, turned as it was") {
    MapObject* object = Lift(longHouse);
    CHECK(MoveTo(object, 5, 8.5f) == false);
    Close(false);
    for (GraphNode* node : Map::GetNodes({{15, 0, 9.5f}, {2, 1, 3}})) node->SetWalkable(true);
    CHECK(MoveTo(object, 15, 9.5f) == true);
    map().DoFlip();
    CHECK(object->MapSize().x == 3);
    CHECK(MoveTo(object, 12.5f, 12) == false);
    SUBCASE("at once") {
        CHECK(map().DragAccept() == true);
        CHECK(map().currentMode() == Map::MapControlMode::Normal);
    }
    SUBCASE("after a tap on empty ground was refused") {
        bool isRefusing = true;
        Map::BeforeDragCancel.Add(&map(), [&](bool& isAllowed, bool) {
            CHECK(isAllowed);
            isAllowed = !isRefusing;
        });
        map().NormalMode();
        CHECK(map().CurrenltyDragged() == object);
        CHECK(map().DragAccept() == false);
        isRefusing = false;
        map().NormalMode();
        CHECK(map().currentMode() == Map::MapControlMode::Normal);
    }
    CHECK(Place(object) == "15 9.5");
    CHECK(object->IsFlipped() == false);
    CHECK(object->MapSize().x == 2);
}

TEST_CASE_FIXTURE(MapTown, "A save keeps a building where it stood until it is put down") {
    Lift(house);
    MoveTo(Shown(house), 15, 9);
    map().DoFlip();
    SUBCASE("the game is killed") {
        Player::Current()->Save();
        Restart(1);
        CHECK(Place(Shown(house)) == "8 6");
        CHECK(Shown(house)->IsFlipped() == false);
    }
    SUBCASE("it is put down") {
        map().DragAccept();
        Restart(1);
        CHECK(Place(Shown(house)) == "15 9");
        CHECK(Shown(house)->IsFlipped() == true);
    }
    SUBCASE("the move is taken back") {
        map().DragCancel();
        Restart(1);
        CHECK(Place(Shown(house)) == "8 6");
    }
    SUBCASE("its view is made anew") {
        Entity(house)->ViewObjectDestroy();
        Entity(house)->ViewObjectCreate();
        Frames(2);
        CHECK(map().currentMode() == Map::MapControlMode::Normal);
        CHECK(Place(Shown(house)) == "8 6");
        MoveTo(Lift(house), 15, 9);
        map().DragAccept();
        Restart(1);
        CHECK(Place(Shown(house)) == "15 9");
    }
    SUBCASE("the building is gone") {
        Entity(house)->Destroy(false, true);
        Frames(2);
        CHECK(map().currentMode() == Map::MapControlMode::Normal);
        Lift(longHouse);
        map().DragCancel();
        CHECK(Place(Shown(longHouse)) == "5 15.5");
    }
}

TEST_CASE_FIXTURE(MapTown, "A new building that is given up over another one leaves it its ground") {
    MapObject* below = Shown(house);
    Press(OnScreen(below->GetObject()->Position()));
    Frames(1);
    REQUIRE(EntityBuilder::CreateDraggable(EntityDatabase::instance()->Item("house_1"), true));
    map().DragCancel();
    Frames(5);
    REQUIRE(below->Nodes.size() == 4);
    for (const GraphNode* node : below->Nodes) CHECK(node->mapObject == below);
}

TEST_CASE_FIXTURE(MapTown, "A saved size that no building can have is ignored") {
    Data(house)->Deserialize({{"x", 1e9f}, {"y", 3.0f}, {"z", 2.0f}});
    CHECK(Data(house)->MapSize().x == 2);
}

TEST_CASE_FIXTURE(MapTown, "Houses keep a ring of free ground") {
    MapObject* object = Shown(house);
    CHECK(object->SafetyNodes.size() == 12);
    CHECK(object->BonusNodes.size() == 12 + 16);
    GraphNode* beside = Map::GetNode(9, 5);
    CHECK(beside->GetMapObjectBySafetyNode() == object);
    CHECK(Map::NodeIsAvailable(Shown(35), beside) == false);
    CHECK(Map::NodeIsAvailable(object, Map::GetNode(7, 5)) == true);
    // Every building on open land may be put back where it stands.
    for (const Ref<EntityBase>& entity : Player::Current()->Entities->GetEntities()) {
        auto data = entity->GetData<ComponentMapObjectData>();
        if (!data || !data->mapObject || !data->Settings()->Foundation) continue;
        const Area* land = AreaManager::FindArea(entity->ViewObjectWorldPosition());
        if (!land || !land->Unlocked()) continue;
        CAPTURE(entity->ToString());
        CHECK(Map::CheckFreeSpace(data->mapObject, entity->ViewObjectWorldPosition()));
    }
    Entity(house)->Destroy(false, true);
    Frames(2);
    CHECK(beside->GetMapObjectBySafetyNode() == nullptr);
    CHECK(Map::GetNode(7, 5)->mapObject == nullptr);
}

TEST_CASE_FIXTURE(MapTown, "Nothing is put on rails, or where pirates wait") {
    // Beside the road, on land that is open from the start.
    const Vector3 rails(19.5f, 0, 7.5f);
    REQUIRE_FALSE(PathGrid::Active()->At(rails)->Walkable());
    EntityBuilder* bench =
        EntityBuilder::CreateStatic(EntityDatabase::instance()->Item("bench"), {14.5f, 0, 7.5f}, true);
    CHECK_FALSE(Map::CheckFreeSpace(bench->MapObject(), rails));
    OpenLand();
    const Vector3 wait = Player::Current()->Entities->GetEntity("pirate_zone")->ViewObjectWorldPosition();
    CHECK_FALSE(Map::CheckFreeSpace(bench->MapObject(), wait));
}

TEST_CASE_FIXTURE(MapTown, "What a lesson blocked leaves nothing behind when both end together") {
    const Vector3 place{15.5f, 0, 9.5f};
    EntityBase* well = EntityBase::Create(EntityDatabase::instance()->Item("well"), place);
    auto data = well->GetData<ComponentMapObjectData>();
    data->IsClickableSet(&map(), false, 50);
    Frames(60);
    Subscription lesson =
        EntityBase::OnEntityDestroy.Subscribe([&](EntityBase*, bool) { data->IsClickableReset(&map()); });
    well->Destroy(false, true);
    Frames(1);
    CHECK(MapSimple::instance()->GetObjects(place, 0).empty());
}

TEST_CASE_FIXTURE(MapTown, "A tap on a roof finds the house, not what stands behind it") {
    MapSimple& picks = *MapSimple::instance();
    auto at = [&](float x, float z) -> std::string {
        IMapObject* found = picks.GetObject({x, 0, z}, 0);
        auto* object = dynamic_cast<MapObject*>(found);
        return object ? object->Entity()->ToString() : "nobody";
    };
    // The ground behind the town hall, (5, 8) to (9, 12), is hidden by it.
    CHECK(at(7, 10) == "town_hall - 21");
    CHECK(at(4, 7) == "town_hall - 21");
    CHECK(at(9.5f, 12.5f) == "bench - 61");
    CHECK(at(10.5f, 12.5f) == "nobody");
    Data(21)->IsClickableSet(&map(), false, 5);
    CHECK(at(7, 10) == "nobody");
    Data(21)->IsClickableReset(&map());
    CHECK(at(8.5f, 5.5f) == "house_1 - 27");
    Lift(house);
    MoveTo(Shown(house), 15, 9);
    CHECK(at(8.5f, 5.5f) == "nobody");
    CHECK(at(15, 9) == "house_1 - 27");
    // Its roof hangs before that of the bakery.
    MoveTo(Shown(house), 15, 8);
    CHECK(at(13.4f, 6.6f) == "house_1 - 27");
    // At the edge of the grid, roofs are seen before what lies beyond it.
    MoveTo(Shown(house), 1, 10);
    CHECK(at(-0.5f, 8.5f) == "house_1 - 27");
}

TEST_CASE_FIXTURE(MapTown, "A tap beside a gable finds what is seen there") {
    auto at = [&](float x, float z) -> std::string {
        Vector3 place = Camera::Main()->WorldToScreen({x, 0, z});
        SceneObject* found =
            GameCamera::instance()->GetScreenPointObject(Camera::Main()->ScreenRay(Vector2(place)), 0);
        return found ? found->GetComponent<MapObject>()->Entity()->ToString() : "nobody";
    };
    // Soil that the barn leaves free, and its wall.
    CHECK(at(16.8f, 14.8f) == "field - 51");
    CHECK(at(18.2f, 14.8f) == "barn - 71");
    // Where only grass is behind a house, a finger needn't be exact.
    CHECK(at(7.1f, 4.1f) == "house_1 - 27");
}

TEST_CASE_FIXTURE(MapTown,
                  "The highest vote says whether a building can be tapped, of equal ones the latest") {
    struct Vote {
        int blocker;
        bool isClickable;
        std::uint8_t priority;
    };
    struct Row {
        Vote first, second;
        bool result;
    };
    Object* blockers[] = {&map(), MapSimple::instance()};
    for (const Row& row : {Row{{0, false, 5}, {1, true, 5}, true}, Row{{0, true, 2}, {1, false, 2}, false},
                           Row{{0, false, 5}, {1, true, 3}, false}, Row{{0, false, 5}, {0, true, 1}, true}}) {
        for (const Vote& vote : {row.first, row.second})
            Data(house)->IsClickableSet(blockers[vote.blocker], vote.isClickable, vote.priority);
        CHECK(Shown(house)->IsClickable() == row.result);
        for (Object* blocker : blockers) Data(house)->IsClickableReset(blocker);
        CHECK(Shown(house)->IsClickable() == true);
    }
}

TEST_CASE_FIXTURE(MapTown, "Everybody who listens first hears of a tap, and one who takes it keeps it") {
    int heard = 0;
    bool isTaken = true;
    Data(house)->OnSelectFirst.Add(&map(), [&](bool) { return ++heard, isTaken; });
    Data(house)->OnSelectFirst.Add(&map(), [&](bool) { return ++heard, false; });
    Data(house)->OnSelectSecond.Add(&map(), [&](bool) { heard += 10; });
    Shown(house)->OnTap();
    CHECK(heard == 2);
    isTaken = false;
    Shown(house)->OnTap();
    CHECK(heard == 14);
}

TEST_CASE_FIXTURE(MapTown, "What is lifted is drawn over the houses before it, until it is put down") {
    auto* tree = EntityBase::Create(EntityDatabase::instance()->Item("apple_tree"), {15, 0, 9}, 0,
                                    Player::Current()->Entities);
    Frames(2);
    auto group = tree->ViewGameObject()->GetComponentInChildren<SortingGroup>();
    REQUIRE(group);
    map().StartDrag(tree->GetData<ComponentMapObjectData>()->mapObject);
    CHECK(group->sortingLayer > 0);
    map().DragAccept();
    CHECK(group->sortingLayer == 0);
}

TEST_CASE_FIXTURE(MapTown, "A turned building is mirrored, also after it was hidden") {
    SceneObject* model = Entity(house)->ViewObject->GetObject()->FindChild("Model");
    for (bool isFlipped : {true, false}) {
        Data(house)->SetIsFlipped(isFlipped);
        model->SetActive(false);
        model->SetActive(true);
        CHECK((model->LocalScale().x < 0) == isFlipped);
    }
}

TEST_CASE_FIXTURE(MapTown, "While the town is arranged only foundations are seen") {
    EntityView* view = Entity(house)->ViewObject;
    SceneObject* model = view->GetObject()->FindChild("Model");
    int parts = view->GetObject()->ChildCount();
    view->ShowFoundation();
    view->ShowFoundation();
    auto picture = model->GetComponentInChildren<SpriteRenderer>();
    CHECK_FALSE(picture->IsEnabled());
    CHECK(view->GetObject()->ChildCount() == parts + 4);
    IconBubble* bubble = Bubbles::GetBubbles<IconBubble>(view->BubbleNode(), true).at(0);
    auto frame = bubble->icon->GetObject()->GetParent()->GetComponent<SpriteRenderer>();
    CHECK(bubble->icon->WorldBounds().Size().y < frame->WorldBounds().Size().y);
    // Also over what is as small as its icon.
    EntityView* bench = Player::Current()->Entities->GetEntity("bench")->ViewObject;
    bench->ShowFoundation();
    CHECK_FALSE(Bubbles::GetBubbles<IconBubble>(bench->BubbleNode(), true).empty());
    Picture("foundation");
    view->HideFoundation();
    Frames(1);
    CHECK(picture->IsEnabled());
    CHECK(view->GetObject()->ChildCount() == parts);
}
