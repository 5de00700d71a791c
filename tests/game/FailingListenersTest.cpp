#include <doctest/doctest.h>

#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Scripts/Entities/Behaviours/EntityBuilder.h"
#include "sdk/Scripts/Entities/Behaviours/EntityCollectable.h"
#include "sdk/Scripts/Entities/Behaviours/EntityHouse.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Map/ComponentMapObject.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Zones/Area.h"
#include "tests/game/TestTown.h"

namespace {

// Somebody hears of all that happens, and fails each time.
struct FailingTown : TestTown {
    std::vector<Subscription> listeners;

    FailingTown() {
        OpenLand();
        Give({Stack("coin", 5000), Stack("shovel", 1)});
        Listen(EntityBase::OnEntityCreate);
        Listen(EntityBase::OnEntityVisibility);
        Listen(EntityBuilder::OnGlobalConfirm);
        Listen(EntityBuilder::OnGlobalBuilt);
        Listen(EntityCollectable::OnCollected);
        Listen(Map::OnDragFinalize);
        Listen(ComponentJobQueueData::OnGlobalProduceBegin);
        Listen(ComponentJobQueueData::OnGlobalProduceFinish);
        Listen(ComponentJobQueueData::OnGlobalDropClaimed);
        Listen(Area::OnGlobalUnlocked);
    }
    template <class... Args>
    void Listen(Event<Args...>& event) {
        listeners.push_back(event.Subscribe([](Args...) { throw std::runtime_error("on purpose"); }));
    }
    EntitiesController& Town() { return *Player::Current()->Entities; }
    const EntityData* Row(const char* name) { return EntityDatabase::instance()->Item(name); }
    std::size_t Count(const char* name) { return Town().GetEntities(Row(name)).size(); }
};

}  // namespace

TEST_CASE_FIXTURE(FailingTown, "What is paid for comes once, whoever fails to hear of it") {
    ExpectError("on purpose");
    const Vector3 ground(16, 0, 9);
    SUBCASE("a house") {
        std::size_t houses = Count("house_1");
        EntityBuilder::CreateStatic(Row("house_1"), ground, true)->MapObject()->OnTap();
        Frames(300);
        CHECK(Count("house_1") == houses + 1);
        CHECK_FALSE(Town().GetEntity<EntityBuilder>());
    }
    SUBCASE("a bench out of the storage") {
        std::size_t benches = Count("bench");
        Town().AddEntityInStorage(Town().GetEntity("bench"));
        Press({640, 100});
        Frames(1);
        EntityBuilder* site = EntityBuilder::CreateDraggable(Row("bench"), false);
        site->MapObject()->GetObject()->SetPosition(ground);
        Map::instance()->OnObjectDragProgress();
        Release({640, 100});
        Map::instance()->DragAccept();
        CHECK(Count("bench") == benches);
        CHECK(Town().GetEntitiesInStorage().empty());
    }
    SUBCASE("a repair") {
        Ref<EntityHouse> cottage = Town().GetEntity<EntityHouse>();
        cottage->TryRepair(true);
        cottage->Job->DoCurrentJob();
        cottage->CompleteRepairing();
        CHECK(cottage->IsRepaired());
    }
    SUBCASE("a cleared boulder") {
        std::size_t boulders = Count("boulder");
        auto* boulder = static_cast<EntityCollectable*>(EntityBase::Create(Row("boulder"), ground));
        boulder->Lives = 1;
        boulder->Collect(false);
        Frames(300);
        CHECK(Count("boulder") == boulders);
    }
    SUBCASE("land and its reward") {
        AreaManager::GetArea(1)->Set(false, false);
        int experience = Items().Experience()->Count;
        AreaManager::GetArea(1)->DoUnlock();
        CHECK(AreaManager::GetArea(1)->Unlocked());
        CHECK(Items().Experience()->Count > experience);
    }
}
