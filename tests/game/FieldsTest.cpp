#include <doctest/doctest.h>

#include "engine/motion/Animator.h"
#include "engine/view/SpriteRenderer.h"
#include "game/Scripts/GUI/Windows/Production/UIFeedBase.h"
#include "game/Tovrana/Entities/Behaviours/EntityFarm.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Scripts/Bubbles/BubbleNode.h"
#include "sdk/Scripts/Bubbles/Bubbles.h"
#include "sdk/Scripts/ClickerManager/BuyableClickersManager.h"
#include "sdk/Scripts/Entities/Behaviours/EntityMovingProducer.h"
#include "sdk/Scripts/Entities/Behaviours/EntityPlant.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Entities/TableItem.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Map/ComponentMapObject.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Units/Unit.h"
#include "tests/game/TestTown.h"

TEST_CASE("a field can always be planted, and shows how far its crop is") {
    TestTown town;
    auto field = Player::Current()->Entities->GetEntity<EntityFarm>();
    const ItemData* wheat = ItemDatabase::instance()->Item("wheat");
    int owned = town.Items().ItemCount("wheat");
    CHECK_FALSE(EntityFarm::IsAllSpent(wheat));
    REQUIRE(town.Items().RemoveItem(wheat, owned, nullptr, StatisticTag::DEBUG));
    CHECK(EntityFarm::IsAllSpent(wheat));
    CHECK(field->StartJob(wheat));
    // It grows, so another field gets none for nothing.
    CHECK_FALSE(EntityFarm::IsAllSpent(wheat));
    CHECK(town.Items().ItemCount("wheat") == 0);
    std::string shown;
    for (int second = 0; second < 22; ++second) {
        std::string state = field->GetViewComponent<Animator>()->StateName();
        if (!shown.ends_with(state + " ")) shown += state + " ";
        if (second == 10) town.Picture("field");
        town.Frames(60);
    }
    CHECK(shown == "grow_1 grow_2 grow_3 ready ");
    town.Picture("harvest");
    // What is ripe isn't ploughed under.
    field->StartJob(ItemDatabase::instance()->Item("carrot"));
    CHECK_FALSE(field->IsWorking());
    CHECK(town.Items().ItemCount("carrot") == 0);
    CHECK(field->TryCollect(nullptr));
    CHECK(town.Items().ItemCount("wheat") == 3);
    CHECK(field->GetViewComponent<Animator>()->StateName() == "harvest");
}

TEST_CASE("who has no carrots left can plant one garden, and no second") {
    TestTown town;
    const ItemData* carrot = ItemDatabase::instance()->Item("carrot");
    town.Items().RemoveItem(carrot, town.Items().ItemCount("carrot"), nullptr, StatisticTag::DEBUG);
    const EntityData* row = EntityDatabase::instance()->Item("vegetable_garden");
    EntityBase::Create(row, {15, 0, 20});
    EntityBase::Create(row, {15, 0, 23});
    auto gardens = Player::Current()->Entities->GetEntities<EntityProducer>(row);
    CHECK(gardens[0]->CanStart(carrot->GetRecipe()));
    // Though the fields grow them from a later level.
    GUIManager::OpenEntityInterface(gardens[0]);
    CHECK(UIFeedBase::GetItemObject(carrot, false));
    CHECK(gardens[0]->StartJob(carrot));
    CHECK_FALSE(gardens[1]->CanStart(carrot->GetRecipe()));
}

TEST_CASE("trees and animals are after a restart what they were") {
    TestTown town;
    auto tree = [] { return Player::Current()->Entities->GetEntity<EntityPlant>(); };
    auto sheep = [] { return Player::Current()->Entities->GetEntity<EntityMovingProducer>(); };
    town.Frames(130 * 60);
    town.Picture("apples");
    CHECK(tree()->GotDrop());
    int apples = town.Items().ItemCount("apple");
    TableItem::OnClick(tree()->GetViewComponentInChildren<TableItem>());
    CHECK(town.Items().ItemCount("apple") == apples + 1);
    EntityBase::Create(EntityDatabase::instance()->Item("sheep_white"), {20.5f, 0, 3.5f});
    sheep()->OnBuilt();
    CHECK(GameCamera::CurrentZoomTargets().front() == sheep()->ViewGameObject());
    town.Frames(5);
    const ItemData* feed = ItemDatabase::instance()->Item("feed");
    auto wishes = Bubbles::GetBubbles<IconBubble>(sheep()->BubbleNode(), true);
    REQUIRE(wishes.size() == 1);
    CHECK(wishes[0]->icon->sprite == feed->icon);
    town.Items().AddItem(Stack("feed", 5), nullptr, StatisticTag::DEBUG);
    REQUIRE(sheep()->StartJob(feed));
    town.Restart(10);
    CHECK(tree()->Lives == 4);
    CHECK(tree()->GotDrop());
    CHECK(sheep()->Charges() == 4);
    CHECK(sheep()->IsReady());
    // It went to its meadow, and walks there as long as it is fed.
    CHECK(sheep()->Unit->IsWalking());
    CHECK(BuyableClickersManager::Instance->GetNearestArea(sheep()).Contains(sheep()->ViewObjectPosition()));
}

TEST_CASE("A sheep makes way for a house") {
    TestTown town;
    town.Frames(120);
    Ref<EntityBase> house = Player::Current()->Entities->GetEntity("house_1");
    MapObject* held = house->GetData<ComponentMapObjectData>()->mapObject;
    Vector3 place;
    REQUIRE(Map::FindFreeSpace(held, house->ViewObjectWorldPosition() + Vector3(4, 0, 4), place, 12));
    auto* sheep = EntityBase::Create(EntityDatabase::instance()->Item("sheep_white"), place);
    town.Frames(30);
    sheep->SetViewObjectWorldPosition(place);
    CHECK(Map::CheckFreeSpace(held, place));
    Map::instance()->StartDrag(held);
    held->GetObject()->SetPosition(place);
    CHECK(Map::instance()->DragAccept());
    town.Frames(30);
    CHECK(Vector3::Distance(house->ViewObjectWorldPosition(), place) < 0.1f);
    CHECK_FALSE(Map::IsHidden(sheep->ViewObjectWorldPosition()));
    // Behind the house it isn't in the way of what is put down elsewhere.
    place = house->ViewObjectWorldPosition() - Vector3(1.5f, 0, 1.5f);
    sheep->SetViewObjectWorldPosition(place);
    CHECK(Map::IsHidden(place));
    Map::OnDragFinalize(nullptr);
    CHECK(sheep->ViewObjectWorldPosition() == place);
}
