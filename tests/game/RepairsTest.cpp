#include <doctest/doctest.h>

#include "game/Scripts/GUI/Windows/Production/UIClearableObject.h"
#include "game/Tovrana/Population.h"
#include "sdk/Scripts/ClickerManager/ItemObject.h"
#include "sdk/Scripts/Entities/Behaviours/Clearable/ClearableObject.h"
#include "sdk/Scripts/Entities/Behaviours/Clearable/EntityClearable.h"
#include "sdk/Scripts/Entities/Behaviours/EntityAdministration.h"
#include "sdk/Scripts/Entities/Behaviours/EntityDwarfProducer.h"
#include "sdk/Scripts/Entities/Behaviours/EntityHouse.h"
#include "sdk/Scripts/Entities/Behaviours/EntityRepairable.h"
#include "sdk/Scripts/Entities/Behaviours/EntityZoneHider.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Map/ComponentMapObject.h"
#include "sdk/Scripts/Zones/AreaManager.h"
#include "tests/game/TestTown.h"

namespace {

struct RuinTown : TestTown {
    RuinTown() { Frames(120); }

    EntitiesController& Entities() { return *Player::Current()->Entities; }
    template <class T>
    T& Ruin() {
        auto found = Entities().GetEntity<T>();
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

TEST_CASE_FIXTURE(RuinTown, "A ruin on closed land waits for the land, and the office for its last price") {
    Player::Current()->SetLevel(9);
    Items().AddItem(Stack("coin", 1000), nullptr, StatisticTag::DEBUG, ProcessMethod::NoCheck);
    GameCamera::instance()->ShowInstant({30, 0, 18});
    Frames(60);
    Picture("office_0_closed");
    CHECK(Entities().GetEntities<EntityZoneHider>().size() == 2);
    auto& office = Ruin<EntityAdministration>();
    TapOn(office);
    REQUIRE(Tap("Dialog/Buttons/dialog_button_confirm"));
    Frames(200);
    REQUIRE(Tap("LevelUp/Take"));
    Frames(200);
    Picture("office_1_open");
    CHECK(Entities().GetEntities<EntityZoneHider>().empty());

    Note(office);
    CHECK(office.TryRepair(true));
    office.Job->DoCurrentJob();
    // It is of use at once, and only looks like a tent.
    CHECK(Told() == "confirm repaired ");
    Frames(60);
    int coins = Items().Coins()->Count;
    TapOn(office);
    Frames(20);
    Picture("office_2_price");
    CHECK(Told() == "");
    REQUIRE(Tap("Dialog/Buttons/dialog_button_confirm"));
    CHECK(Items().Coins()->Count == coins - 150);
    Frames(300);
    CHECK(Told() == "final open ");
    GUIManager::CloseAllWindows(true);
    Frames(60);
    Picture("office_3_whole");
    Restart(10);
    CHECK(Ruin<EntityAdministration>().IsRepaired());
    CHECK(Entities().GetEntities<EntityZoneHider>().empty());
    CHECK(errors == "");
}

TEST_CASE_FIXTURE(RuinTown, "Brambles are rubbed away, and flowers come to light") {
    GameCamera::instance()->ShowInstant({15, 0, 4});
    Frames(60);
    auto rub = [this](int bushes) {
        Ref<ClearableObject> thicket = Ruin<EntityClearable>().GetViewComponentInChildren<ClearableObject>();
        TapOn(Ruin<EntityClearable>());
        Frames(60);
        Picture("clear_0_tool");
        SceneObject* cell = UIFeedBase::GetItemObject(nullptr, true);
        REQUIRE(cell);
        Vector3 middle = cell->Position();
        Press({middle.x, 720 - middle.y});
        Frames(3);
        for (int i = 0; i < bushes; ++i) {
            Vector3 place = thicket->Items[std::size_t(i)]->GetObject()->Position();
            for (int frame = 0; frame < 20; ++frame) {
                Move(OnScreen(place + Vector3(0, 0.3f, 0)));
                Frames(1);
            }
            if (i == 3) Picture("clear_1_rubbing");
        }
        Release(OnScreen({12, 0, 4}));
        Frames(60);
    };
    int logs = Items().ItemCount("log");
    rub(5);
    Picture("clear_2_failed");
    CHECK(Items().ItemCount("log") == logs);
    WindowBase::Close<UIClearableObject>();
    Frames(30);
    rub(10);
    Picture("clear_3_cleared");
    CHECK(Items().ItemCount("log") == logs + 2);
    CHECK_FALSE(Entities().GetEntity<EntityClearable>());
    CHECK_FALSE(GUIManager::GetOpened<UIClearableObject>());
    CHECK(ItemObject::Items.size() == 2);
    Frames(200);
    Picture("clear_4_flowers");
    Restart(10);
    CHECK_FALSE(Entities().GetEntity<EntityClearable>());
    CHECK(Entities().GetEntity("flower_bed"));
    CHECK(errors == "");
}
