#include <doctest/doctest.h>

#include "game/Scripts/GUI/Windows/Orders/UIOrdersInterface.h"
#include "game/Scripts/GUI/Windows/Trader/UINewFestivalInterface.h"
#include "sdk/Scripts/Entities/Behaviours/Board/EntityBoard.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "tests/game/TestTown.h"

namespace {

struct TradingTown : TestTown {
    Ref<EntityTrader> trader;
    Ref<EntityBoard> griffins;
    Ref<EntityBoard> neighbours;

    TradingTown() {
        Player::Current()->SetLevel(5);
        GUIManager::CloseAllWindows(true);
        Find();
        trader->SetIsRepaired(true);
        griffins->Station()->SetIsRepaired(true);
        griffins->Station()->OnFinalClick();
        Wait(30);
        REQUIRE(trader->IsAvailable());
        REQUIRE(griffins->IsAvailable());
    }
    void Find() {
        EntitiesController& town = *Player::Current()->Entities;
        trader = town.GetEntity<EntityTrader>();
        griffins = static_cast<EntityBoard*>(town.GetEntity("griffin_board").Get());
        neighbours = static_cast<EntityBoard*>(town.GetEntity("notice_board").Get());
    }
    void Wait(int seconds) { Frames(seconds * 4, 0.25f); }
    void TapOn(const EntityBase* entity) {
        GameCamera::instance()->ShowInstant(entity->ViewObjectWorldPosition());
        Frames(30);
        TapAt(OnScreen(entity->ViewObjectWorldPosition() + Vector3(0, 0.5f, 0)));
        Frames(60);
    }
};

}  // namespace

TEST_CASE_FIXTURE(TradingTown, "A tap on the trader or on a board opens its window") {
    TapOn(trader);
    CHECK(UINewFestivalInterface::Instance()->IsOpened());
    Picture("trader_buy");
    CHECK(Tap("Trader/Close"));
    TapOn(griffins);
    CHECK(UIOrdersInterface::Instance()->IsOpened());
    CHECK(UIOrdersInterface::questManager() == griffins);
    Picture("orders");
}
