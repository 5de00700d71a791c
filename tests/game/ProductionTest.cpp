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

TEST_CASE("A workshop takes as many goods as it has places at first, the bonus among them") {
    TestTown town;
    for (const char* name : {"bakery", "dairy"}) {
        CAPTURE(name);
        const EntityData* row = EntityDatabase::instance()->Item(name);
        auto* workshop = dynamic_cast<EntityBusiness*>(EntityBase::Create(row, {15, 0, 20}));
        REQUIRE(workshop);
        CHECK(workshop->maxDropLenght == 3);
        town.Items().AddItem(Stack("gem", 100), nullptr, StatisticTag::DEBUG);
        REQUIRE(workshop->jobs->SlotPurchase());
        int made = 0;
        while (!workshop->DropIsFull() && ++made < 9) {
            workshop->jobs->AddJob(*workshop->jobs->Settings()->RecipeList.front());
            workshop->jobs->DoCurrentJob();
        }
        // Each of the dairy's goods brings a coin.
        CHECK(made == (row->name == "dairy" ? 2 : 3));
    }
}
