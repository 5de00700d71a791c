#include <doctest/doctest.h>

#include "engine/interface/Label.h"
#include "game/Scripts/GUI/Cells/ClickableItemPrefab.h"
#include "game/Scripts/GUI/SoaringText.h"
#include "game/Scripts/GUI/Windows/Progress/UIBank.h"
#include "game/Scripts/GUI/Windows/Roulette/UIRoulette.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Localization/Language.h"
#include "tests/game/TestTown.h"

namespace {

class WheelTown : public TestTown {
public:
    WheelTown() { Open(); }
    UIRoulette& Wheel() { return *GUIManager::GetWindow<UIRoulette>(); }
    void Open() {
        Frames(30);
        GUIManager::OpenWindow<UIRoulette>();
        Frames(60);
    }
    // Until it rests.
    void Spin() {
        CHECK(Tap("Wheel/Spin"));
        // It turns on behind what the counters open.
        CHECK(Tap("HUD/Storages/storage_counter"));
        CHECK(Tap("Storage/Close"));
        for (int i = 0; i < 60 && UIRoulette::rolling; ++i) Frames(60);
        REQUIRE(Wheel().Reward());
    }
    int Count(const char* item) { return Items().ItemCount(item); }
};

}  // namespace

TEST_CASE("The wheel stops at what is taken then, and one spin a day is free") {
    WheelTown town;
    town.Picture("wheel_before");
    for (int spin = 0; spin < 3; ++spin) {
        CAPTURE(spin);
        CHECK(town.Wheel().isFree() == (spin == 0));
        int gems = town.Count("gem");
        town.Spin();
        town.Picture("wheel_won");
        CHECK(town.Wheel().Reward() == town.Wheel().Prizes()[std::size_t(town.Wheel().GetCurrentSector())]);
        int price = spin == 0 ? 0 : 3;
        // What will be left of them.
        std::string shown = town.Wheel().priceItem->countText->text;
        CHECK(shown == (price > 0 ? std::to_string(gems - price) + "/3" : Language::Get("free!")));
        SharedItem prize = town.Wheel().Reward()->Clone();
        int before = town.Items().ItemCount(prize->id());
        // Twice, as fast as a finger can.
        town.Press({890, 508});
        town.Frames(1);
        town.Release({890, 508});
        town.Frames(1);
        town.TapAt({890, 508});
        bool isGem = prize->id() == Item::GemId();
        CHECK(town.Items().ItemCount(prize->id()) == before + prize->Count - (isGem ? price : 0));
        if (!isGem) CHECK(town.Count("gem") == gems - price);
        CHECK_FALSE(town.Wheel().Reward());
        town.Open();
    }
}

TEST_CASE("Who lacks the gems for a spin reads where its prize is, and is led to the bank for the next one") {
    WheelTown town;
    town.Spin();
    town.Wheel().DoRoll();
    town.Open();
    town.Spin();
    town.Items().RemoveItem(town.Items().Gems(), nullptr, StatisticTag::DEBUG);
    town.Give({Stack("gem", 2)});
    CHECK(town.Tap("Wheel/Spin"));
    CHECK_FALSE(town.Wheel().Reward());
    town.Picture("wheel_unpaid");
    CHECK(SoaringText::instance()->IsActive());
    town.Open();
    CHECK(town.Tap("Wheel/Spin"));
    CHECK(GUIManager::GetOpened<UIBank>());
    CHECK(town.Count("gem") == 2);
}

TEST_CASE("Without room for the prize nothing changes hands") {
    WheelTown town;
    town.Spin();
    PlayerItems& items = town.Items();
    // Room for none of any kind.
    while (items.AddItem(Item::GemId(), 0, nullptr, StatisticTag::NONE) && items.ItemCount("flour") < 60 &&
           items.AddItem(Stack("flour", 1), nullptr, StatisticTag::NONE)) {
    }
    while (items.ItemCount("nail") < 60 && items.AddItem(Stack("nail", 1), nullptr, StatisticTag::NONE)) {
    }
    // Coins always find room.
    const ItemList& prizes = town.Wheel().Prizes();
    auto heavy = std::ranges::find_if(prizes, [](const SharedItem& one) { return !one->IsWeightless(); });
    REQUIRE(heavy != prizes.end());
    town.Wheel().SetRollAngle(int(heavy - prizes.begin()));
    town.Wheel().StopRolling();
    SharedItem prize = town.Wheel().Reward();
    CHECK(prize == *heavy);
    int before = items.ItemCount(prize->id());
    town.Wheel().DoRoll();
    CHECK(items.ItemCount(prize->id()) == before);
    CHECK(town.Wheel().Reward() == prize);
    CHECK(town.Wheel().isFree());
    // The offer of a larger storage has come instead.
    town.Frames(20);
    town.Picture("wheel_no_room");
    CHECK_FALSE(town.Wheel().IsOpened());
    // Then the prize is offered again.
    GUIManager::CloseAllWindows(false);
    town.Frames(30);
    CHECK(town.Wheel().IsOpened());
    CHECK(town.Wheel().Reward() == prize);
}

TEST_CASE("A prize waits over a restart, and a new day brings a free spin") {
    WheelTown town;
    town.Spin();
    town.Wheel().DoRoll();
    town.Open();
    town.Spin();
    int item = town.Wheel().Reward()->id();
    town.Restart(60);
    REQUIRE(town.Wheel().Reward());
    CHECK(town.Wheel().Reward()->id() == item);
    CHECK_FALSE(town.Wheel().isFree());
    town.Restart(86400);
    CHECK_FALSE(town.Wheel().Reward());
    CHECK(town.Wheel().isFree());
}
