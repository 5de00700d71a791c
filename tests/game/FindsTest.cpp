#include <doctest/doctest.h>

#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Scripts/ClickerManager/ClickerManager.h"
#include "sdk/Scripts/ClickerManager/ClickerObject.h"
#include "sdk/Scripts/ClickerManager/ClickerObjectAnimal.h"
#include "sdk/Scripts/ClickerManager/ClickerSavedata.h"
#include "sdk/Scripts/ClickerManager/ItemObject.h"
#include "sdk/Scripts/Entities/Behaviours/EntityClicker.h"
#include "sdk/Scripts/Entities/Behaviours/EntityProducer.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Items/PlayerItemsStorage.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Map/MapObject.h"
#include "sdk/Scripts/Map/MapSimple.h"
#include "sdk/Scripts/Map/PathGrid.h"
#include "tests/game/TestTown.h"

namespace {

struct FindsTown : TestTown {
    FindsTown() { Frames(600); }
    // Brings it to the middle of the screen and taps it there.
    void TapThere(const Vector3& place) {
        GameCamera::instance()->ShowInstant(place);
        Frames(40);
        Picture("finds_before" + std::to_string(pictures));
        TapAt(OnScreen(place + Vector3(0, 0.2f, 0)));
        Frames(20);
        Picture("finds_after" + std::to_string(pictures++));
        Frames(180);
    }
    int Goods() {
        int sum = 0;
        for (const auto& storage : Items().Storages) sum += storage->CurrentAmount();
        return sum + Items().Coins()->Count;
    }
    int pictures = 0;
};

}  // namespace

TEST_CASE_FIXTURE(FindsTown,
                  "Finds on the meadow, a ripe bush and bread over the bakery are taken with a tap") {
    SceneObject* roadside = ClickerManager::Instance()->GetObject()->FindDescendant("Roadside");
    REQUIRE(roadside);
    auto find = roadside->GetComponentInChildren<ClickerObject>();
    REQUIRE(find);
    int before = Goods();
    TapThere(find->GetObject()->Position());
    CHECK(Goods() > before);

    auto bush = Player::Current()->Entities->GetEntity<EntityClicker>(
        [](EntityBase* entity) { return static_cast<EntityClicker*>(entity)->IsActive(); });
    REQUIRE(bush);
    before = Goods();
    TapThere(bush->ViewObjectWorldPosition());
    CHECK(Goods() > before);

    auto bakery = Player::Current()->Entities->GetEntity<EntityProducer>([](EntityBase* entity) {
        return entity->EntityData() == EntityDatabase::instance()->Item("bakery");
    });
    bakery->jobs->AddJob(ItemDatabase::instance()->Item("bread"));
    bakery->jobs->DoCurrentJob();
    Frames(90);
    int bread = Items().ItemCount("bread");
    GameCamera::instance()->ShowInstant(bakery->ViewObjectWorldPosition());
    Frames(40);
    Picture("finds_bread");
    TapAt(OnScreen(bakery->BubbleNode()->Position() + Vector3(0, 0.4f, 0)));
    Frames(120);
    Picture("finds_asleep");
    CHECK(Items().ItemCount("bread") == bread + 1);
    CHECK(bakery->IsIdle());
}

TEST_CASE_FIXTURE(FindsTown, "A house takes no find away: they lie beside it, where they can be seen") {
    ItemObject::Create(Stack("stone", 1), {14.5f, 0, 19.2f});
    auto meadow = [] {
        std::vector<SceneObject*> lying;
        for (const Ref<ClickerObject>& find : ClickerObject::Existing) lying.push_back(find->GetObject());
        for (const Ref<ItemObject>& item : ItemObject::Items) lying.push_back(item->GetObject());
        return lying;
    };
    std::size_t before = meadow().size();
    Map& map = *Map::instance();
    auto house = Player::Current()->Entities->GetEntity("house_1")->GetData<ComponentMapObjectData>();
    map.StartDrag(house->mapObject);
    house->mapObject->GetObject()->SetPosition({15, 0, 19});
    REQUIRE(map.OnObjectDragProgress());
    Frames(60);
    map.onDragEnd();
    REQUIRE(map.DragAccept());
    CHECK(meadow().size() >= before);
    // Others come after it.
    for (int round = 0; round < 5; ++round) {
        for (SceneObject* find : meadow()) {
            Vector3 place = find->Position();
            CAPTURE(place.x);
            CAPTURE(place.z);
            CHECK_FALSE(PathGrid::Active()->At(place)->mapObject);
            // A hedgehog may walk past behind it.
            if (find->GetComponent<ClickerObjectAnimal>()) continue;
            CHECK(MapSimple::instance()->GetObject(place, 0) != house->mapObject);
        }
        for (const Ref<ClickerObject>& find : std::vector(ClickerObject::Existing)) find->OnTap();
        Frames(600);
    }
    Picture("finds_beside_house");
}
