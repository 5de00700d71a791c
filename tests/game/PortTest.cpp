#include <doctest/doctest.h>

#include <algorithm>

#include "engine/interface/Image.h"
#include "engine/motion/TweenScale.h"
#include "game/Models/Port/BoatBoxes.h"
#include "game/Models/Port/DeskShipController.h"
#include "game/Models/Port/FlyingShip.h"
#include "game/Scripts/GUI/Windows/Port/UIPortOrderItem.h"
#include "game/Scripts/GUI/Windows/Port/UIRepairBoatInterface.h"
#include "game/Scripts/GUI/Windows/Port/UISpeedUpPortInterface.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/Entities/Behaviours/Stations/EntityPort.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/GroupLayoutPool.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Map/ComponentMapObject.h"
#include "sdk/Scripts/Quests/Tasks.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/User/Players.h"
#include "tests/game/TestTown.h"

namespace {

// Whose port is repaired, and who has taken what the first ship brought.
struct Harbour : TestTown {
    Ref<EntityPort> port;

    Harbour() {
        Items().AddItems({Stack("experience", 70)}, nullptr, StatisticTag::NONE);
        Frames(300);
        GUIManager::CloseAllWindows(true);
        Find();
    }
    void Find() { port = Player::Current()->Entities->GetEntity<EntityPort>(); }
    void Repair() {
        port->SetIsRepaired(true);
        Wait(30);
        REQUIRE(IsShipHome());
        CHECK(port->OnSelect(true));
        Wait(4);
        REQUIRE_FALSE(port->IsAllCompleted());
    }
    void Look() {
        GUIManager::CloseAllWindows(true);
        GameCamera::instance()->ShowInstant(port->ViewObjectWorldPosition() + Vector3(1, 0, 2));
        Frames(60);
    }
    void Wait(int seconds) { Frames(seconds * 4, 0.25f); }
    void ComeBack(int seconds) {
        Restart(seconds);
        Find();
    }
    bool IsShipHome() { return port->Ship && port->Ship->available; }
    void TapOn(const SceneObject* target, float height) {
        TapAt(OnScreen(target->Position() + Vector3(0, height, 0)));
    }
    void TapCrate(std::size_t number) {
        TapOn(port->shipController->GetBox(port->requests[number])->GetObject(), 0.2f);
    }
    // In place of the present batch.
    void Ask(const std::vector<std::pair<SharedItem, SharedItem>>& wishesAndPay) {
        port->requests.clear();
        for (const auto& [wish, pay] : wishesAndPay) {
            auto order = std::make_shared<QuestInfo>();
            order->tasks = {std::make_shared<QuestTask>(wish)};
            order->rewards = {std::make_shared<QuestReward>(pay)};
            Player::Current()->Tasks->AddQuest(order);
            port->requests.push_back(std::make_shared<EntityPort::Request>(order));
        }
        port->OnGotReward();
        Wait(2);
    }
    // The ship has been away with the batch, and is back.
    void Deliver() {
        for (const SharedRequest& request : port->requests) request->IsComplete = true;
        REQUIRE(port->TrySendShip());
        Wait(20);
        REQUIRE(port->SpeedUp());
        Wait(20);
        REQUIRE(IsShipHome());
    }
};

}  // namespace

TEST_CASE_FIXTURE(Harbour, "The port is repaired, its crates are filled, and the ship brings the pay") {
    Look();
    Picture("port_0_broken");
    port->SetIsRepaired(true);
    Wait(6);
    Picture("port_1_coming");
    Wait(30);
    REQUIRE(IsShipHome());
    Picture("port_2_pay");
    int coins = Items().Coins()->Count;
    TapOn(port->Ship->GetObject(), 0.8f);
    Frames(30);
    Picture("port_3_paid");
    CHECK(Items().Coins()->Count > coins);
    Wait(6);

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
    CHECK_FALSE(IsShipHome());
    CHECK(port->SecondsTillArrival() > 100);
    CHECK(port->PushMessage().front().TimeLeft == port->SecondsTillArrival());
    Wait(8);
    Picture("port_6_sea");
    TapOn(port->ViewGameObject(), 0.5f);
    Picture("port_7_wait");
    int gems = Items().Gems()->Count;
    CHECK(Tap("Dialog/Buttons/dialog_button_default"));
    CHECK(Items().Gems()->Count < gems);
    Wait(25);
    REQUIRE(IsShipHome());
    TapOn(port->Ship->GetObject(), 0.8f);
    TapOn(port->Ship->GetObject(), 0.8f);
    CHECK(Items().ItemCount("log") == logs + 5);
    Wait(5);
    CHECK(port->requests.size() == 3);
    CHECK_FALSE(port->IsAllCompleted());
    CHECK(errors == "");
}

TEST_CASE_FIXTURE(Harbour, "Pay that finds no room waits for it, and comes once") {
    Repair();
    Ask({{Stack("wheat", 1), Stack("log", 2)}, {Stack("wheat", 1), Stack("log", 3)}});
    Deliver();
    int log = Stack("log", 1)->id(), logs = Items().ItemCount("log");
    while (Items().CanAddItem(log, 5)) Items().AddItem(Stack("stone", 1), nullptr, StatisticTag::NONE);
    port->OnSelect(true);
    CHECK(Items().ItemCount("log") == logs);
    GUIManager::CloseAllWindows(true);
    Items().RemoveItem(Stack("stone", 10), nullptr, StatisticTag::NONE);
    port->OnSelect(true);
    port->OnSelect(true);
    CHECK(Items().ItemCount("log") == logs + 5);
    // Whoever leaves before there is a new batch isn't paid again.
    ComeBack(5);
    Wait(30);
    CHECK(port->requests.size() == 3);
    CHECK_FALSE(port->IsAllCompleted());
    CHECK(port->OnSelect(true) == false);
    CHECK(Items().ItemCount("log") == logs + 5);
    CHECK(errors == "");
}

TEST_CASE_FIXTURE(Harbour, "A voyage goes on while nobody plays") {
    Repair();
    port->SendCountToday = port->SendCount = 6;
    for (const SharedRequest& request : port->requests) request->IsComplete = true;
    REQUIRE(port->TrySendShip());
    CHECK(port->SecondsTillArrival() == 60 + 7 * 60);
    ComeBack(400);
    CHECK(port->CurrentEntityState() == EntityState::NONE);
    CHECK(port->SendCountToday == 7);
    CHECK(port->SecondsTillArrival() > 60);
    CHECK_FALSE(IsShipHome());
    ComeBack(24 * 3600);
    Wait(30);
    CHECK(port->SendCountToday == 0);
    CHECK(port->SendCount == 7);
    CHECK(IsShipHome());
    CHECK(port->IsAllCompleted());
    CHECK(port->OnSelect(true));
    CHECK(errors == "");
}

TEST_CASE_FIXTURE(Harbour, "An order that asks for nothing is replaced, and the others are kept") {
    Repair();
    port->requests[0]->IsComplete = true;
    port->requests[1] = std::make_shared<EntityPort::Request>(std::make_shared<QuestInfo>());
    std::string kept = port->requests[2]->Serialize().ToJson();
    ComeBack(5);
    Wait(30);
    REQUIRE(port->requests.size() == 3);
    CHECK(port->requests[0]->IsComplete);
    CHECK_FALSE(port->requests[1]->IsUnfilled());
    CHECK(port->requests[2]->Serialize().ToJson() == kept);
    // The book knows those that are under way.
    const auto& underWay = Player::Current()->Tasks->ActiveQuests;
    CHECK(std::ranges::count(underWay, port->requests[0]->BaseQuest) == 0);
    CHECK(std::ranges::count(underWay, port->requests[2]->BaseQuest) == 1);
    CHECK(errors == "");
}

TEST_CASE_FIXTURE(Harbour, "A lesson never waits for a ship that won't come") {
    CHECK_FALSE(port->ForceStart());
    Repair();
    bool isBack = false;
    port->OnShipReturn.Add(port.Get(), [&] { isBack = true; });
    SUBCASE("with open crates at home") {}
    SUBCASE("at sea") {
        for (const SharedRequest& request : port->requests) request->IsComplete = true;
        REQUIRE(port->TrySendShip());
        Wait(5);
    }
    CHECK(port->ForceStart());
    Wait(25);
    CHECK(isBack);
    CHECK(port->IsAllCompleted());
    CHECK_FALSE(port->ForceStart());
    CHECK(errors == "");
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
    UISpeedUpPortInterface::Show(port->Ship);
    Frames(40);
    Picture("port_9_orders");
    auto* window = GUIManager::GetWindow<UISpeedUpPortInterface>();
    CHECK(window->nextOrders->ActiveElements().size() == 2);
    CHECK(Tap("NextOrders/Close"));
    Frames(40);
    CHECK_FALSE(window->IsOpened());
    CHECK(errors == "");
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
