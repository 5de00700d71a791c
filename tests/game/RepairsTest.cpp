#include <doctest/doctest.h>
#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "engine/interface/Label.h"
#include "engine/scene/Scene.h"
#include "game/Models/RepairSign.h"
#include "game/Scripts/GUI/SoaringText.h"
#include "game/Scripts/GUI/Windows/Production/UIClearableObject.h"
#include "game/Scripts/GUI/Windows/Roulette/UIRoulette.h"
#include "game/Tovrana/Population.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Examples/Database/Quests/QuestDatabase.h"
#include "sdk/Scripts/Bubbles/BubbleNode.h"
#include "sdk/Scripts/Bubbles/Bubbles.h"
#include "sdk/Scripts/ClickerManager/ItemObject.h"
#include "sdk/Scripts/Entities/Behaviours/Characters/EntityCutsceneMermaid.h"
#include "sdk/Scripts/Entities/Behaviours/Clearable/ClearableObject.h"
#include "sdk/Scripts/Entities/Behaviours/Clearable/EntityClearable.h"
#include "sdk/Scripts/Entities/Behaviours/EntityAdministration.h"
#include "sdk/Scripts/Entities/Behaviours/EntityDwarfProducer.h"
#include "sdk/Scripts/Entities/Behaviours/EntityHouse.h"
#include "sdk/Scripts/Entities/Behaviours/EntityRepairable.h"
#include "sdk/Scripts/Entities/Behaviours/QuestBlockedGarbage/EntityQuestBlockedGarbage.h"
#include "sdk/Scripts/Entities/Behaviours/Stations/EntityCamelcadeStation.h"
#include "sdk/Scripts/Entities/Behaviours/Stations/EntityPort.h"
#include "sdk/Scripts/Entities/Behaviours/Trader/EntityTrader.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Entities/EntityModeSwitcher.h"
#include "sdk/Scripts/Entities/EntityModeSwitcherArea.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/UIDialog.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"
#include "sdk/Scripts/Map/GraphNode.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Networking/ServerDataTransfer.h"
#include "sdk/Scripts/Tools/Events.h"
#include "sdk/Scripts/Zones/AreaManager.h"
#include "tests/game/TestTown.h"

namespace {

// They hide the meadow.
std::size_t CountThickets(Player* player) {
    return player->Entities->GetEntities(EntityDatabase::instance()->Item("thicket")).size();
}

struct RuinTown : TestTown {
    explicit RuinTown(bool isNew = false) : TestTown({1280, 720}, isNew) { Frames(120); }
    // The player may repair the old cottage.
    EntityHouse& Cottage() {
        auto& cottage = Ruin<EntityHouse>();
        OpenLand(cottage.RepairInfo->Level);
        GameCamera::instance()->ShowInstant(cottage.ViewObjectWorldPosition());
        Frames(60);
        return cottage;
    }

    EntitiesController& Entities() { return *Player::Current()->Entities; }
    template <class T>
    T& Ruin() {
        auto found = Entities().GetEntity<T>();
        REQUIRE(found);
        return *found;
    }
    void TapOn(EntityBase& entity) {
        GameCamera::instance()->ShowInstant(entity.ViewObjectWorldPosition());
        Frames(30);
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
    Note(Cottage());
    SharedItem part = Cottage().RepairInfo->Components.back();
    int parts = Items().ItemCount(part->id());
    TapOn(Ruin<EntityHouse>());
    Picture("repair_0_price");
    REQUIRE(Tap("Dialog/Buttons/dialog_button_confirm"));
    Frames(60);
    Picture("repair_1_tent");
    CHECK(Told() == "confirm ");
    CHECK(Items().ItemCount(part->id()) == parts - part->Count);
    CHECK(Ruin<EntityHouse>().IsRepairing());

    Restart(10);
    Cottage();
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
    for (int i = 0; i < 60 && told.empty(); ++i) Frames(5);
    Frames(12);
    Picture("repair_5_apart");
    Frames(100);
    Picture("repair_6_whole");
    CHECK(Told() == "open ");
    CHECK(Items().Experience()->Count == experience + Ruin<EntityHouse>().RepairInfo->Product->Count);
    CHECK(Player::Current()->Population->population() == people + 6);

    Restart(400);
    Picture("repair_7_rent");
    CHECK(Ruin<EntityHouse>().IsRepaired());
    CHECK(Ruin<EntityHouse>().IsReady());
    CHECK(Player::Current()->Population->population() == people + 6);
    ServerDataTransfer::SaveDataOnPref("42", Player::param(), "42");
    Players::LoadFriend("42");
    Frames(120);
    CHECK(Player::Active()->Entities->GetEntity<EntityHouse>()->IsRepaired());
    Players::ReturnHome();
    Frames(120);
    int coins = Items().Coins()->Count;
    TapOn(Ruin<EntityHouse>());
    CHECK(Items().Coins()->Count == coins + 15);
    CHECK(Ruin<EntityHouse>().IsWorking());
}

TEST_CASE_FIXTURE(RuinTown, "What stood under a tent has its ground, whatever else appears as it opens") {
    auto& cottage = Cottage();
    REQUIRE(cottage.TryRepair(true));
    cottage.Job->DoCurrentJob();
    Frames(60);
    cottage.CompleteRepairing();
    Ref<EntityBase> well = Entities().GetEntity("well");
    for (int i = 0; i < 40; ++i) {
        well->ViewObjectDestroy();
        well->ViewObjectCreate();
        Frames(1, 0.2f);
    }
    auto building = cottage.GetViewComponent<MapObject>();
    for (GraphNode* cell : Map::GetNodes(building->BoundingBoxCeiled())) CHECK(cell->mapObject == building);
}

TEST_CASE("A repair that ends while the town is closed brings what it brings in an open one") {
    auto repairAll = [](bool isClosed) {
        RuinTown town;
        town.OpenLand();
        auto ruins = [&town] { return town.Entities().GetEntities<Repairable>(); };
        int seconds = 0;
        for (Repairable* ruin : ruins()) {
            REQUIRE(ruin->TryRepair(true));
            seconds = std::max(seconds, ruin->RepairInfo->Time);
        }
        isClosed ? town.Restart(seconds) : town.Frames(seconds * 4, 0.25f);
        for (Repairable* ruin : ruins()) {
            if (ruin->IsRepairing()) ruin->CompleteRepairing();
        }
        // The ship and the airplane come.
        town.Frames(200, 0.25f);
        const Population& people = *Player::Current()->Population;
        auto& trader = town.Ruin<EntityTrader>();
        auto& port = town.Ruin<EntityPort>();
        auto& caravan = town.Ruin<EntityCamelcadeStation>();
        std::string found =
            fmt::format("{} people of {}, {} offers, {} crates, {} camels", people.population(),
                        people.Limit(), trader.Items().size(), port.requests.size(), caravan.requests.size());
        CHECK(trader.IsAvailable());
        CHECK(caravan.IsAllCompleted());
        int coins = town.Items().Coins()->Count;
        CHECK(port.OnSelect(true));
        CHECK(town.Items().Coins()->Count > coins);
        return found;
    };
    CHECK(repairAll(true) == repairAll(false));
}

TEST_CASE_FIXTURE(RuinTown, "A tap on a ruin on closed land offers the land, and its thickets go with it") {
    Player::Current()->SetLevel(9);
    Give({Stack("coin", 1000)});
    CHECK(CountThickets(Player::Current()) == 2);
    TapOn(Ruin<EntityTrader>());
    Picture("land_0_closed");
    REQUIRE(Tap("Dialog/Buttons/dialog_button_confirm"));
    Frames(200);
    Picture("land_1_open");
    CHECK(CountThickets(Player::Current()) == 0);
    Restart(10);
    CHECK(CountThickets(Player::Current()) == 0);
}

TEST_CASE_FIXTURE(RuinTown, "The town office is opened for a price, and has the wheel") {
    auto* row = const_cast<EntityData*>(EntityDatabase::instance()->Item("town_office"));
    row->shopPacks.emplace_back().FinalizePrice = {Stack("coin", 150)};
    Restart(10);
    OpenLand();
    auto& office = Ruin<EntityAdministration>();
    GameCamera::instance()->ShowInstant(office.ViewObjectWorldPosition());
    Frames(60);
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
    Frames(400);
    CHECK(Told() == "final open ");
    GUIManager::CloseAllWindows(true);
    Frames(60);
    Picture("office_3_whole");
    CHECK(Bubbles::Get(office.BubbleNode(), "casino"));
    UIRoulette::OnRolled();
    CHECK_FALSE(Bubbles::Get(office.BubbleNode(), "casino"));
    TapOn(office);
    CHECK(GUIManager::GetOpened<UIRoulette>());
    GUIManager::CloseAllWindows(true);
    // The next day's free spin is told of while the town stays open.
    Time::SetUnix(Time::UnixExact() + 24 * 3600);
    Frames(1);
    Player::Current()->Save();
    Frames(90);
    CHECK(Bubbles::Get(office.BubbleNode(), "casino"));
    Restart(10);
    CHECK(Ruin<EntityAdministration>().IsRepaired());
}

TEST_CASE_FIXTURE(RuinTown, "Brambles are rubbed away, and flowers come to light") {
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
        // On the grass beside it.
        Release(OnScreen(thicket->GetObject()->Position() + Vector3(-3, 0, 0)));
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
}

TEST_CASE_FIXTURE(RuinTown, "What is missing for a repair is bought, and the work begins by itself") {
    auto& ruin = Cottage();
    Items().RemoveItem(Items().GetItem("wheat"), nullptr, StatisticTag::DEBUG);
    int gems = Items().Gems()->Count, coins = Items().Coins()->Count;
    TapOn(ruin);
    REQUIRE(Tap("Dialog/Buttons/dialog_button_confirm"));
    Frames(20);
    CHECK_FALSE(ruin.IsRepairing());
    CHECK(Items().Coins()->Count == coins);
    REQUIRE(Tap("Dialog/Buttons/dialog_button_default"));
    CHECK(ruin.IsRepairing());
    CHECK(Items().Coins()->Count == coins - ruin.RepairInfo->Components[0]->Count);
    CHECK(Items().Gems()->Count < gems);
    CHECK_FALSE(ruin.TryRepair(true));
}

TEST_CASE_FIXTURE(RuinTown, "Nothing is paid for a repair whose product finds no room") {
    auto& ruin = Ruin<EntityHouse>();
    int coins = Items().Coins()->Count;
    ruin.RepairInfo->Time = 0;
    SharedItem product = std::exchange(ruin.RepairInfo->Product, Stack("wheat", 100));
    CHECK_FALSE(ruin.TryRepair(false));
    CHECK(Items().Coins()->Count == coins);
    ruin.RepairInfo->Product = product;
    CHECK(ruin.TryRepair(false));
    CHECK(ruin.IsRepaired());
    CHECK(Items().Coins()->Count == coins - ruin.RepairInfo->Components[0]->Count);
}

TEST_CASE_FIXTURE(RuinTown, "A hammer marks a ruin once the player has the land and the level") {
    auto isMarked = [this] {
        return Ruin<EntityTrader>().GetViewComponentInChildren<RepairSign>()->picture->IsActive();
    };
    OpenLand(5);
    CHECK_FALSE(isMarked());
    OpenLand(6);
    CHECK(isMarked());
    auto& ruin = Ruin<EntityTrader>();
    ruin.Job->AddJob(*ruin.RepairInfo);
    Frames(60);
    CHECK_FALSE(isMarked());
}

TEST_CASE_FIXTURE(RuinTown, "Why a ruin can't be repaired yet") {
    auto& workshop = Ruin<EntityDwarfProducer>();
    auto& office = Ruin<EntityAdministration>();
    auto& trader = Ruin<EntityTrader>();
    auto tap = [this](EntityBase& ruin) {
        SoaringText::instance()->Hide();
        Frames(60);
        GUIManager::CloseAllWindows(true);
        ruin.GetData<ComponentMapObjectData>()->OnObjectSelect();
        std::string said = SoaringText::instance()->IsActive() ? SoaringText::instance()->text->text : "";
        return said + (GUIManager::GetOpened<UIDialog>() ? " ?" : "");
    };
    // Closed land is offered first.
    CHECK(tap(trader) == "You need level 6 ?");
    AreaManager::GetArea(1)->Set(true, true);
    Frames(10);
    CHECK(tap(trader) == "You need level 6");
    workshop.RepairInfo->Level = office.RepairInfo->Level = 99;
    CHECK(tap(workshop) == "You need level 99");
    CHECK(tap(office) == "Coming soon");
    workshop.RepairInfo->Level = office.RepairInfo->Level = 1;
    Player::Current()->SetLevel(3);
    CHECK(tap(workshop) == " ?");
    CHECK(tap(office) == " ?");
}

TEST_CASE("An obstacle waits for the level and for the story") {
    RuinTown town(true);
    auto& brambles = town.Ruin<EntityClearable>();
    auto tap = [&]() -> std::string {
        SoaringText::instance()->Hide();
        town.Frames(60);
        bool isRefused = Extensions::Execute(brambles.GetData<ComponentMapObjectData>()->OnSelectFirst, true);
        return isRefused ? SoaringText::instance()->text->text : "it can be cleared";
    };
    brambles.Level = 5;
    CHECK(tap() == "You need level 5");
    brambles.Level = 1;
    brambles.QuestRequired = QuestDatabase::instance()->Item("first_bread")->id;
    CHECK(tap() == "The story hasn't come this far yet");
    auto* tree = const_cast<EntityData*>(EntityDatabase::instance()->Item("old_tree"));
    tree->IndividualBehaviour = ClassInfo::Of<EntityQuestBlockedGarbage>();
    auto* blocked = static_cast<EntityQuestBlockedGarbage*>(EntityBase::Create(tree, {14.5f, 0, 18.5f}));
    CHECK(blocked->CanCollect());
    blocked->QuestRequired = brambles.QuestRequired;
    CHECK_FALSE(blocked->CanCollect());
    // Who taps it is led to the one who tells the story.
    town.ExpectError("EntityCustomer must have filter");
    town.Ruin<EntityCutsceneMermaid>().Destroy(false, true);
    auto* rock = const_cast<EntityData*>(EntityDatabase::instance()->Item("rock_1"));
    rock->IndividualBehaviour = ClassInfo::Of<EntityCutsceneMermaid>();
    EntityBase::Create(rock, {20.5f, 0, 12.5f})->ViewObjectCreate();
    GameCamera::instance()->ShowInstant({6, 0, 6});
    Player::Current()->SetLevel(20);
    Vector3 mermaid = town.Ruin<EntityCutsceneMermaid>().ViewObjectWorldPosition();
    CHECK_FALSE(GameCamera::ScreenContainsPoint(mermaid));
    CHECK(Extensions::Execute(blocked->GetData<ComponentMapObjectData>()->OnSelectFirst, true));
    town.Frames(120);
    CHECK(GameCamera::ScreenContainsPoint(mermaid));
    // A quest that is gone blocks nothing.
    brambles.QuestRequired = blocked->QuestRequired = 30000;
    CHECK(tap() == "it can be cleared");
    CHECK(blocked->CanCollect());
}

TEST_CASE_FIXTURE(RuinTown, "An obstacle that was made in play is saved as itself, not as what it hides") {
    const EntityData* row = EntityDatabase::instance()->Item("brambles");
    auto* made = static_cast<EntityClearable*>(EntityBase::Create(row, {14, 0, 19}));
    made->EntityOnClear = EntityDatabase::instance()->Item("flower_bed")->id;
    made->Init();
    CHECK(made->EntityData()->name == "flower_bed");
    CHECK(JSONHelper::Get(made->Serialize(), "sId", 0) == row->id);
}

TEST_CASE("What hides closed land at home outlasts a visit to a friend who has opened it") {
    TextMap theirTown;
    {
        RuinTown town;
        AreaManager::GetArea(1)->Set(true, true);
        Player::Current()->Save();
        theirTown = Player::param();
    }
    RuinTown town;
    ServerDataTransfer::SaveDataOnPref("42", theirTown, "42");
    Players::LoadFriend("42");
    town.Frames(120);
    CHECK(CountThickets(Player::Active()) == 0);
    Players::ReturnHome();
    town.Frames(120);
    CHECK(CountThickets(Player::Current()) == 2);
}

TEST_CASE_FIXTURE(TestTown, "A model that depends on land learns how the land is whenever it is enabled") {
    SceneObject* model = Scenes::Active()->AddObject("gate");
    model->SetActive(false);
    auto* switcher = model->AddComponent<EntityModeSwitcher>();
    switcher->ModeObjects.resize(2);
    auto* watcher = model->AddComponent<EntityModeSwitcherArea>();
    watcher->Switcher = switcher;
    watcher->Area = AreaManager::GetArea(1);
    watcher->Area->Set(true, true);
    model->SetActive(true);
    CHECK(switcher->Mode() == 1);
    watcher->Area->Set(false, true);
    CHECK(switcher->Mode() == 0);
}
