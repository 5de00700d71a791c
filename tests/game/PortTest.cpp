#include <algorithm>

#include "engine/interface/Image.h"
#include "engine/motion/TweenScale.h"
#include "engine/view/Sprite.h"
#include "engine/view/SpriteRenderer.h"
#include "game/Models/Port/BoatBoxes.h"
#include "game/Models/Port/DeskController.h"
#include "game/Models/Port/DeskShipController.h"
#include "game/Models/Port/Snowcar.h"
#include "game/Scripts/GUI/FloatingElement.h"
#include "game/Scripts/GUI/FloatingGUI.h"
#include "game/Scripts/GUI/ItemPrefab.h"
#include "game/Scripts/GUI/Windows/Customers/UIMobsInterface.h"
#include "game/Scripts/GUI/Windows/Orders/UIOrdersInterface.h"
#include "game/Scripts/GUI/Windows/Port/UIPortOrderItem.h"
#include "game/Scripts/GUI/Windows/Port/UIRepairBoatInterface.h"
#include "game/Scripts/GUI/Windows/Port/UISpeedUpPortInterface.h"
#include "game/Scripts/GUI/Windows/Progress/QuestsInterface.h"
#include "game/Scripts/GUI/Windows/Progress/UILevelUpInterface.h"
#include "game/Scripts/Producers.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Examples/Database/Quests/QuestActions.h"
#include "sdk/Examples/Database/Quests/QuestActionsOrder.h"
#include "sdk/Examples/Database/Quests/QuestDatabase.h"
#include "sdk/Scripts/Entities/Behaviours/Characters/EntityPirate.h"
#include "sdk/Scripts/Entities/Behaviours/Clearable/EntityClearable.h"
#include "sdk/Scripts/Entities/Behaviours/Stations/EntityPort.h"
#include "sdk/Scripts/Entities/EntityModeSwitcher.h"
#include "sdk/Scripts/GUI/GroupLayoutPool.h"
#include "sdk/Scripts/GUI/UIDialog.h"
#include "sdk/Scripts/Networking/ServerDataTransfer.h"
#include "sdk/Scripts/User/PlayerExperience.h"
#include "sdk/Scripts/User/Players.h"
#include "tests/game/StationTown.h"

namespace {

struct Harbour : StationTown<EntityPort> {
    Harbour() { sight = {-1, 0, 3}; }
    bool IsShipHome() { return station->Ship && station->Ship->available; }
    // The pay for the repair is taken, and there are new crates.
    void Repair() {
        station->SetIsRepaired(true);
        Wait(30);
        REQUIRE(IsShipHome());
        CHECK(station->OnSelect(true));
        Wait(4);
        // It has brought a new level.
        GUIManager::CloseAllWindows(true);
        REQUIRE_FALSE(station->IsAllCompleted());
    }
    void TapCrate(std::size_t number) {
        TapOn(station->shipController->GetBox(station->requests[number])->GetObject(), 0.2f);
    }
    // The ship has been away with the batch, and is back.
    void Deliver() {
        FillCrates();
        REQUIRE(station->TrySendShip());
        Wait(20);
        REQUIRE(station->SpeedUp());
        Wait(20);
        REQUIRE(IsShipHome());
    }
};

}  // namespace

TEST_CASE_FIXTURE(Harbour, "The port is repaired, its crates are filled, and the ship brings the pay") {
    Look();
    Picture("port_0_broken");
    station->SetIsRepaired(true);
    Wait(6);
    Picture("port_1_coming");
    Wait(30);
    REQUIRE(IsShipHome());
    Picture("port_2_pay");
    int coins = Items().Coins()->Count;
    TapOn(station->Ship->GetObject(), 0.8f);
    Frames(30);
    Picture("port_3_paid");
    CHECK(Items().Coins()->Count > coins);
    Wait(10);
    CHECK(Tap("LevelUp/Take"));

    Ask({{Stack("wheat", 5), Stack("log", 2)}, {Stack("flour", 2), Stack("log", 3)}});
    Look();
    Picture("port_4_open");
    int wheat = Items().ItemCount("wheat"), logs = Items().ItemCount("log");
    TapCrate(0);
    CHECK(Items().ItemCount("wheat") == wheat - 5);
    TapCrate(0);
    CHECK(Items().ItemCount("wheat") == wheat - 5);
    Picture("port_5_first");
    TapCrate(1);
    Picture("port_6_leaves");
    REQUIRE_FALSE(IsShipHome());
    CHECK(station->SecondsTillArrival() > 100);
    CHECK(station->PushMessage().front().TimeLeft == station->SecondsTillArrival());
    Wait(8);
    Picture("port_6_sea");
    TapOn(station->ViewGameObject(), 0.5f);
    Picture("port_7_wait");
    int gems = Items().Gems()->Count;
    CHECK(Tap("Dialog/Buttons/dialog_button_default"));
    CHECK(Items().Gems()->Count < gems);
    Wait(25);
    REQUIRE(IsShipHome());
    // The building pays as well as the ship, and both once.
    TapOn(station->ViewGameObject(), 0.5f);
    CHECK(Items().ItemCount("log") == logs + 5);
    TapOn(station->ViewGameObject(), 0.5f);
    TapOn(station->Ship->GetObject(), 0.8f);
    CHECK(Items().ItemCount("log") == logs + 5);
    Wait(5);
    CHECK(station->requests.size() == 3);
    CHECK_FALSE(station->IsAllCompleted());
}

TEST_CASE_FIXTURE(Harbour, "A tap on an open crate pays, from however far away") {
    Repair();
    Ask({{Stack("wheat", 5), Stack("log", 2)}, {Stack("flour", 2), Stack("log", 3)}});
    Look();
    GameCamera::instance()->Zoom(GameCamera::ZoomLevel::Far, true);
    Wait(3);
    int wheat = Items().ItemCount("wheat");
    TapCrate(0);
    CHECK(Items().ItemCount("wheat") == wheat - 5);
}

TEST_CASE_FIXTURE(Harbour, "Who looks for an axe is led to the nearest place that has one, such as a tree") {
    Repair();
    const ItemData* axe = ItemDatabase::instance()->Item("axe");
    EntityClearable* tree = Player::Current()->Entities->GetEntities<EntityClearable>().front();
    tree->GiveOnClear.emplace_back().item = axe;
    GameCamera::instance()->ShowInstant(tree->ViewObjectWorldPosition());
    Extensions::ShowProducerDefault(axe);
    CHECK(FloatingGUI::GetTarget(GameCamera::instance()) == tree->ViewGameObject());
    // Somebody who would give logs, but is indoors, keeps nobody from those that lie about.
    const ItemData* log = ItemDatabase::instance()->Item("log");
    SceneObject* source = Extensions::FindNearestProducer(log);
    REQUIRE(source);
    auto pirate = Player::Current()->Entities->GetEntity<EntityPirate>();
    REQUIRE(pirate->CurrentQuest());
    pirate->CurrentQuest()->rewards = {std::make_shared<QuestReward>(log->id, 1)};
    pirate->ViewObjectDestroy();
    CHECK(Extensions::FindNearestProducer(log) == source);
}

TEST_CASE_FIXTURE(Harbour, "Who comes back with the ship tells the player what he wishes for") {
    Repair();
    Frames(120);
    auto pirate = Player::Current()->Entities->GetEntity<EntityPirate>();
    GameCamera::instance()->ShowInstant(pirate->ViewObjectWorldPosition());
    Frames(5);
    auto isTalking = [] { return GUIManager::IsWindowOpened<UIMobsInterface>(); };
    // The first taps may take the shells at his feet.
    for (int tap = 0; tap < 3 && !isTalking(); ++tap) TapOn(pirate->ViewGameObject(), 1);
    CHECK(isTalking());
}

TEST_CASE_FIXTURE(Harbour,
                  "The ship comes, and its crates are full, also while only the bare ground is shown") {
    auto lookAtGround = [this] {
        Player::Current()->Entities->ShowFoundations(nullptr);
        Wait(2);
        Player::Current()->Entities->HideFoundations();
    };
    station->SetIsRepaired(true);
    Wait(4);
    REQUIRE_FALSE(IsShipHome());
    lookAtGround();
    Wait(30);
    REQUIRE(IsShipHome());
    lookAtGround();
    Wait(4);
    std::vector<SpriteRenderer*> pictures =
        station->ViewGameObject()->GetComponentsInChildren<SpriteRenderer>();
    CHECK(std::ranges::count_if(pictures, [](const SpriteRenderer* picture) {
              return picture->sprite && picture->sprite->name == "port_crate_full";
          }) == 3);
}

TEST_CASE_FIXTURE(Harbour, "Pay that finds no room waits for it, and comes once") {
    Repair();
    Ask({{Stack("wheat", 1), Stack("log", 2)}, {Stack("wheat", 1), Stack("log", 3)}});
    Deliver();
    int logs = Items().ItemCount("log");
    FillStorage(4);
    station->OnSelect(true);
    CHECK(Items().ItemCount("log") == logs);
    GUIManager::CloseAllWindows(true);
    Items().RemoveItem(Stack("stone", 10), nullptr, StatisticTag::NONE);
    station->OnSelect(true);
    station->OnSelect(true);
    CHECK(Items().ItemCount("log") == logs + 5);
    // Whoever leaves before there is a new batch isn't paid again.
    ComeBack(5);
    Wait(30);
    CHECK(station->requests.size() == 3);
    CHECK_FALSE(station->IsAllCompleted());
    CHECK(station->OnSelect(true) == false);
    CHECK(Items().ItemCount("log") == logs + 5);
}

TEST_CASE_FIXTURE(Harbour, "A voyage goes on while nobody plays") {
    Repair();
    station->SendCountToday = station->SendCount = 6;
    FillCrates();
    REQUIRE(station->TrySendShip());
    CHECK(station->SecondsTillArrival() == 60 + 7 * 60);
    ComeBack(400);
    CHECK(station->CurrentEntityState() == EntityState::NONE);
    CHECK(station->SendCountToday == 7);
    CHECK(station->SecondsTillArrival() > 60);
    CHECK_FALSE(IsShipHome());
    // Nor does a clock that goes back hold the ship up.
    ExpectError("Clock is going backward");
    ComeBack(-7 * 24 * 3600);
    CHECK(station->SecondsTillArrival() <= 60 + 7 * 60);
    ComeBack(8 * 24 * 3600);
    Wait(30);
    CHECK(station->SendCountToday == 0);
    CHECK(station->SendCount == 7);
    CHECK(IsShipHome());
    CHECK(station->IsAllCompleted());
    CHECK(station->OnSelect(true));
}

TEST_CASE_FIXTURE(Harbour, "An order that asks for nothing is replaced, and the others are kept") {
    Repair();
    station->requests[0]->IsComplete = true;
    station->requests[1]->Item = std::make_shared<Item>(-1, 1);
    std::string kept = station->requests[2]->Serialize().ToJson();
    ComeBack(5);
    Wait(30);
    REQUIRE(station->requests.size() == 3);
    CHECK(station->requests[0]->IsComplete);
    CHECK_FALSE(station->requests[1]->IsUnfilled());
    CHECK(station->requests[2]->Serialize().ToJson() == kept);
    // The book knows those that are under way, and no others.
    const auto& underWay = Player::Current()->Tasks->ActiveQuests;
    CHECK(std::ranges::count(underWay, QuestType::Boat,
                             [](const SharedQuest& order) { return order->type; }) == 2);
    CHECK(std::ranges::count(underWay, station->requests[0]->BaseQuest) == 0);
    CHECK(std::ranges::count(underWay, station->requests[2]->BaseQuest) == 1);
}

TEST_CASE_FIXTURE(Harbour, "A lesson never waits for a ship that won't come") {
    CHECK_FALSE(station->ForceStart());
    Repair();
    bool isBack = false;
    station->OnShipReturn.Add(station.Get(), [&] { isBack = true; });
    SUBCASE("with open crates at home") {}
    SUBCASE("at sea") {
        FillCrates();
        REQUIRE(station->TrySendShip());
        Wait(5);
    }
    CHECK(station->ForceStart());
    // One at sea comes in its own time.
    Wait(station->SecondsTillArrival() + 25);
    CHECK(isBack);
    CHECK(station->IsAllCompleted());
    CHECK_FALSE(station->ForceStart());
}

TEST_CASE_FIXTURE(Harbour, "Windows show what a boat needs and what the next orders ask for") {
    Repair();
    int repairs = 0;
    UIRepairBoatInterface::Show({Stack("log", 3), Stack("nail", 9)}, [&] { ++repairs; });
    Frames(40);
    Picture("port_8_boat");
    CHECK(Tap("RepairBoat/Confirm"));
    Tap("RepairBoat/Confirm");
    CHECK(repairs == 1);

    Ask({{Stack("bread", 1), Stack("log", 1)},
         {Stack("egg", 1), Stack("log", 1)},
         {Stack("bread", 4), Stack("log", 1)}});
    UISpeedUpPortInterface::Show(station->Ship);
    Frames(40);
    Picture("port_9_orders");
    auto* window = GUIManager::GetWindow<UISpeedUpPortInterface>();
    CHECK(window->nextOrders->ActiveElements().size() == 2);
    CHECK(Tap("NextOrders/Close"));
    Frames(40);
    CHECK_FALSE(window->IsOpened());
}

TEST_CASE_FIXTURE(Harbour, "A done order keeps its picture and what a tap on it does") {
    SceneObject* object = Content::Template("port_order")->Copy(Scenes::Find("Interface"));
    auto cell = object->GetComponent<UIPortOrderItem>();
    const Sprite* bread = Stack("bread", 1)->Data()->icon;
    const Sprite* egg = Stack("egg", 1)->Data()->icon;
    cell->Set(true, true, false, bread, 4, {});
    Frames(30);
    CHECK(cell->checkMarkScaleTweener->Factor() == 1);
    CHECK(cell->icon->sprite == bread);
    cell->Done();
    cell->Set(true, false, false, egg, 2, {});
    Frames(30);
    CHECK(cell->icon->sprite == bread);
    CHECK_FALSE(cell->icon->IsEnabled());
    CHECK(cell->checkMarkScaleTweener->Factor() == 0);
}

TEST_CASE_FIXTURE(Harbour, "A friend's port is only looked at, and the own one goes on after the visit") {
    Repair();
    for (const SharedRequest& request : station->requests)
        Items().AddItem(request->Item, nullptr, StatisticTag::NONE, ProcessMethod::NoCheck);
    Player::Current()->Save();
    std::string batch = station->Serialize().ToJson();
    const Tasks& book = *Player::Current()->Tasks;
    std::vector<SharedQuest> orders = book.ActiveQuests;
    ServerDataTransfer::SaveDataOnPref("42", Player::param(), "42");
    Players::LoadFriend("42");
    Frames(60);
    REQUIRE(Player::Active() != Player::Current());
    Find();
    Wait(30);
    REQUIRE(IsShipHome());
    // Whoever wishes for something there doesn't ask in the player's own book.
    CHECK(std::ranges::all_of(
        book.ActiveQuests, [&](const SharedQuest& order) { return std::ranges::count(orders, order) == 1; }));
    Look();
    Picture("port_10_friend");
    for (std::size_t i = 0; i < 3; ++i) TapCrate(i);
    TapOn(station->Ship->GetObject(), 0.8f);
    CHECK_FALSE(station->HaveCompleteQuests());
    Players::ReturnHome();
    Frames(60);
    Find();
    CHECK(station->Serialize().ToJson() == batch);
    CHECK(std::ranges::all_of(book.ActiveQuests,
                              [](const SharedQuest& order) { return order->state == QuestState::Active; }));
    Wait(30);
    CHECK(IsShipHome());
    Look();
    TapCrate(1);
    CHECK(station->HaveCompleteQuests());
}

TEST_CASE_FIXTURE(Harbour, "A vehicle for the snow shows what it carries") {
    Repair();
    auto car = Content::Template("snowcar")->Copy()->GetComponent<Snowcar>();
    car->path = station->ViewGameObject()->GetComponentInChildren<BezierPath>(true);
    Scenes::Active()->Add(car->GetObject());
    car->SetPort(station);
    car->available = true;
    car->Send();
    CHECK(car->Modes->Mode() == 1);
    Wait(40);
    CHECK(car->Modes->Mode() == 0);
    CHECK_FALSE(car->available);
    FillCrates();
    car->SpeedUp({});
    CHECK(car->Modes->Mode() == 2);
    Wait(30);
    CHECK(car->available);
    CHECK(car->Modes->Mode() == 2);
    station->OnRewardTaken();
    CHECK(car->Modes->Mode() == 0);
}

TEST_CASE_FIXTURE(Harbour, "The story asks for the repair, and shows the first pay") {
    ZQQuestManager& quests = *Player::Current()->Quests;
    const QuestData* repair = QuestDatabase::instance()->Item(station->quests[2]);
    // The player was faster than the story: the port is repaired before the stones are found.
    const QuestData* stones = QuestDatabase::instance()->Item(station->quests[1]);
    for (ZQQuestManager::QuestList* list : quests.AllQuests()) {
        if (!list->IsComplete(repair)) continue;
        list->EraseProgress();
        CHECK_FALSE(station->CheckQuests());
        for (const QuestData* quest : list->Quests()) {
            if (quest != repair && quest != stones) list->ForceCompleteQuest(quest);
        }
    }
    quests.Begin(true);
    Wait(5);
    REQUIRE(quests.IsPlaying(repair));
    CHECK(station->CheckQuests());
    REQUIRE(station->TryRepair(true));
    // Its end leads nobody away from other work.
    REQUIRE(GUIManager::OpenEntityInterface(Player::Current()->Entities->GetEntity("bakery")));
    Vector3 view = GameCamera::instance()->GetPivot();
    Wait(station->RepairInfo->Time + 5);
    CHECK(station->IsRepaired());
    CHECK(Vector3::Distance(GameCamera::instance()->GetPivot(), view) < 0.1f);
    GUIManager::CloseAllWindows(true);
    Wait(30);
    CHECK(IsShipHome());
    // Who has heard of the new level is told about the ship.
    CHECK(Tap("LevelUp/Take"));
    Wait(5);
    CHECK(quests.IsComplete(stones));
    CHECK(UITutorialInterface::IsOpen());
    Picture("port_11_lesson");
    // A tap elsewhere ends the sentence, and the ship is still pointed at.
    TapAt({300, 600});
    CHECK_FALSE(UITutorialInterface::IsOpen());
    CHECK(FloatingGUI::Get(quests.GetActive(repair)->Active()));
    SUBCASE("Who taps it and quits isn't shown the same again, and paid for it") {
        TapOn(station->Ship->GetObject(), 0.8f);
        CHECK(quests.IsPlaying(repair));
        ComeBack(1);
        Wait(30);
        CHECK_FALSE(Player::Current()->Quests->IsPlaying(repair));
        CHECK_FALSE(station->IsAllCompleted());
        CHECK_FALSE(UITutorialInterface::IsOpen());
    }
    SUBCASE("Who doesn't look there gets the next quests all the same") {
        Wait(70);
        CHECK_FALSE(quests.IsPlaying(repair));
        CHECK(station->IsAllCompleted());
    }
}

TEST_CASE_FIXTURE(Harbour,
                  "Quests that the repaired port counts as done go on after a restart until they have paid") {
    ZQQuestManager& quests = *Player::Current()->Quests;
    const QuestData* nails = QuestDatabase::instance()->Item(station->quests[1]);
    Items().RemoveItem(Stack("nail", Items().ItemCount("nail")), nullptr, StatisticTag::NONE);
    quests.QuestsStory.EraseProgress();
    for (const QuestData* quest : quests.QuestsStory.Quests()) {
        if (quest != nails) quests.QuestsStory.ForceCompleteQuest(quest);
    }
    quests.Begin(true);
    Wait(5);
    REQUIRE(quests.IsPlaying(nails));
    station->SetIsRepaired(true);

    ComeBack(0);
    Wait(5);
    REQUIRE(Player::Current()->Quests->IsComplete(nails));
    ComeBack(0);
    Wait(5);
    ZQQuestManager& story = *Player::Current()->Quests;
    REQUIRE(story.IsPlaying(nails));
    int coins = Items().Coins()->Count;
    Give({Stack("nail", 4)});
    Wait(5);
    CHECK(story.GetReward(story.GetActive(nails)));
    Wait(10);
    CHECK_FALSE(story.IsPlaying(nails));
    CHECK(Items().Coins()->Count > coins);
    CHECK(std::ranges::count(story.QuestsStory.CompleteQuests(), nails) == 1);
}

TEST_CASE_FIXTURE(Harbour, "A level that the repair brought while the town was closed is celebrated") {
    Player::Current()->SetLevel(station->Level());
    Items().levelRewards.clear();
    Give({Stack("experience", _PlayerExperience::ExpNeedToLevel(Player::Current()) - 1)});
    REQUIRE(station->TryRepair(true));
    ComeBack(station->RepairInfo->Time);
    Wait(10);
    CHECK(Player::Current()->level() == station->Level() + 1);
    CHECK_FALSE(Player::Current()->NewBuildingList.empty());
    REQUIRE(GUIManager::GetOpened<UILevelUpInterface>());
    Picture("port_12_level");
    int gems = Items().Gems()->Count;
    CHECK(Tap("LevelUp/Take"));
    CHECK(Items().Gems()->Count > gems);
}

TEST_CASE_FIXTURE(Harbour, "A port that an older version never paid for its repair gets its first batch") {
    station->SetIsRepaired(true);
    station->requests.clear();
    ComeBack(1);
    CHECK(station->HaveCompleteQuests());
    ComeBack(1);
    CHECK(station->requests.size() == 3);
}

TEST_CASE_FIXTURE(Harbour, "A desk shows how orders stand, and a tap on it opens the board") {
    Ref<EntityBase> noticeBoard = Player::Current()->Entities->GetEntity("notice_board");
    auto board = noticeBoard->GetViewComponentInChildren<DeskController>();
    GameCamera::instance()->ShowInstant(board->GetObject()->Position());
    Frames(30);
    // Tourists who have come by now also ask for something.
    Player::Current()->Tasks->ActiveQuests.clear();
    Ask({{Stack("wheat", 5), Stack("log", 1)}, {Stack("milk", 5), Stack("log", 1)}});
    Picture("port_12_desk");
    CHECK(board->Icons[0]->sprite == board->IconReady);
    CHECK(board->Icons[1]->sprite == board->IconActive);
    CHECK(board->Icons[2]->sprite == nullptr);
    Items().RemoveItem(Stack("wheat", 10), nullptr, StatisticTag::NONE);
    CHECK(board->Icons[0]->sprite == board->IconActive);
    Player::Current()->Tasks->QuestCancel(station->requests[0]->BaseQuest);
    CHECK(board->Icons[1]->sprite == nullptr);
    TapOn(board->GetObject(), 0.4f);
    CHECK(UIOrdersInterface::Instance()->IsOpened());
}
