#include <doctest/doctest.h>

#include "engine/motion/Animator.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Scripts/Entities/Behaviours/EntityBusiness.h"
#include "sdk/Scripts/Entities/Components/ComponentJobQueueData.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "tests/game/TestTown.h"

namespace {

ComponentJobQueueData& Bakery() {
    return *Player::Current()->Entities->GetEntity("bakery")->GetData<ComponentJobQueueData>();
}

bool IsWorking() {
    return Bakery().Entity()->GetViewComponent<Animator>()->StateName() == "work";
}

}  // namespace

TEST_CASE("bread is baked while the player is away, and waits") {
    TestTown town;
    const ItemData* bread = ItemDatabase::instance()->Item("bread");
    std::size_t standing = Player::Current()->Entities->GetEntities().size();
    CHECK_FALSE(IsWorking());
    REQUIRE(Bakery().AddJob(bread));
    town.Frames(2);
    CHECK(IsWorking());

    town.Restart(10);
    CHECK(Player::Current()->Entities->GetEntities().size() == standing);
    CHECK(IsWorking());
    CHECK(Bakery().GetCurrentJob()->Timer() <= 20);

    town.Restart(3600);
    CHECK_FALSE(IsWorking());
    REQUIRE(Bakery().GetDrop().size() == 1);
    town.Restart(10);
    CHECK(Bakery().ClaimDropAll());
    CHECK(town.Items().ItemCount("bread") == 1);
}

TEST_CASE("The bonus for who comes early takes no room from the products") {
    TestTown town;
    EntityBase::Create(EntityDatabase::instance()->Item("dairy"), {15, 0, 20});
    auto dairy = [] {
        return dynamic_cast<EntityBusiness*>(Player::Current()->Entities->GetEntity("dairy").Get());
    };
    for (int made = 1; made <= dairy()->maxDropLenght(); ++made) {
        CHECK_FALSE(dairy()->DropIsFull());
        dairy()->jobs->AddJob(ItemDatabase::instance()->Item("butter"));
        dairy()->jobs->DoCurrentJob();
        CHECK(dairy()->GetDrop().size() == std::size_t(2 * made));
        town.Restart(1);
    }
    CHECK(dairy()->DropIsFull());
    // Who buys a place for a job has one more for its product, too.
    town.Items().AddItem(Stack("gem", 100), nullptr, StatisticTag::DEBUG);
    REQUIRE(dairy()->jobs->SlotPurchase());
    CHECK_FALSE(dairy()->DropIsFull());
}
