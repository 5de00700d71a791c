#include <doctest/doctest.h>

#include "engine/motion/Animator.h"
#include "game/Tovrana/Entities/Behaviours/EntityFarm.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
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
    CHECK(field->TryCollect(nullptr));
    CHECK(town.Items().ItemCount("wheat") == 3);
    CHECK(field->GetViewComponent<Animator>()->StateName() == "harvest");
    CHECK(town.errors == "");
}
