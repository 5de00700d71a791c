#include <doctest/doctest.h>

#include "game/Tovrana/Population.h"
#include "sdk/Scripts/Entities/Behaviours/EntityHouse.h"
#include "sdk/Scripts/Entities/Behaviours/EntityRepairable.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Map/ComponentMapObject.h"
#include "tests/game/TestTown.h"

namespace {

struct RuinTown : TestTown {
    RuinTown() { Frames(120); }

    template <class T>
    T& Ruin() {
        auto found = Player::Current()->Entities->GetEntity<T>();
        REQUIRE(found);
        return *found;
    }
    void TapOn(EntityBase& entity) {
        TapAt(OnScreen(entity.ViewObjectWorldPosition()));
        Frames(60);
    }
    // What a building tells, in its order.
    template <class T>
    void Note(T& ruin) {
        ruin.OnConfirm.Add(&ruin, [this](bool) { told += "confirm "; });
        ruin.OnRepaired.Add(&ruin, [this](EntityDatabase::IUnlockable*) { told += "repaired "; });
        ruin.OnFinalClick.Add(&ruin, [this] { told += "final "; });
        ruin.OnBoxOpen.Add(&ruin, [this] { told += "open "; });
    }
    std::string Told() { return std::exchange(told, ""); }

    std::string told;
};

}  // namespace

TEST_CASE_FIXTURE(RuinTown, "A ruined house is repaired under a tent, and then earns rent") {
    int people = Player::Current()->Population->population();
    int logs = Items().ItemCount("log");
    Note(Ruin<EntityHouse>());
    TapOn(Ruin<EntityHouse>());
    Picture("repair_0_price");
    REQUIRE(Tap("Dialog/Buttons/dialog_button_confirm"));
    Frames(60);
    Picture("repair_1_tent");
    CHECK(Told() == "confirm ");
    CHECK(Items().ItemCount("log") == logs - 3);
    CHECK(Ruin<EntityHouse>().IsRepairing());

    Restart(10);
    Picture("repair_2_back");
    CHECK(Ruin<EntityHouse>().IsRepairing());
    Ruin<EntityHouse>().Job->DoCurrentJob();
    Frames(60);
    Picture("repair_3_ready");
    int experience = Items().Experience()->Count;
    Note(Ruin<EntityHouse>());
    // The tent opens a second later, or when it has come to rest.
    TapAt(OnScreen(Ruin<EntityHouse>().ViewObjectWorldPosition()));
    CHECK(Told() == "repaired final ");
    CHECK_FALSE(Ruin<EntityHouse>().GetData<ComponentMapObjectData>()->IsClickable());
    Picture("repair_4_opening");
    Frames(260);
    Picture("repair_5_whole");
    CHECK(Told() == "open ");
    CHECK(Items().Experience()->Count == experience + 12);
    CHECK(Player::Current()->Population->population() == people + 6);

    Restart(400);
    Picture("repair_6_rent");
    CHECK(Ruin<EntityHouse>().IsRepaired());
    CHECK(Ruin<EntityHouse>().IsReady());
    CHECK(Player::Current()->Population->population() == people + 6);
    int coins = Items().Coins()->Count;
    CHECK(Ruin<EntityHouse>().TryCollect(nullptr));
    CHECK(Items().Coins()->Count == coins + 15);
    CHECK(Ruin<EntityHouse>().IsWorking());
    CHECK(errors == "");
}
