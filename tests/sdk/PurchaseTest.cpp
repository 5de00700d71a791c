#include <doctest/doctest.h>

#include "engine/device/Preferences.h"
#include "tests/sdk/ItemsTown.h"

namespace {

const std::string purse = "purse.com.zelmik.tovrana";

struct Shop : ItemsTown {
    int answers = 0;
    bool canSave = true;
    Subscription veto = Player::CanSave.Subscribe([this](bool& allowed) { allowed &= canSave; });

    void Buy() {
        PlayerItems::Purchase(purse, [this] { ++answers; });
    }
    void Reload() {
        player->Load();
        Frames(10);
    }
};

}  // namespace

TEST_CASE_FIXTURE(Shop, "a purchase is credited and saved before the store is answered") {
    Buy();
    CHECK(items->ItemCount(gems) == 10);
    CHECK(answers == 1);
    CHECK(Preferences::GetText("byed") == purse);
    Reload();
    CHECK(items->ItemCount(gems) == 10);

    ExpectError("Not found good for hat");
    PlayerItems::Purchase("hat", [this] { ++answers; });
    CHECK(answers == 1);
}

TEST_CASE_FIXTURE(Shop,
                  "the store waits while nothing can be saved, and a reload before the save credits again") {
    canSave = false;
    Buy();
    CHECK(items->ItemCount(gems) == 10);
    CHECK(answers == 0);
    Reload();
    CHECK(items->ItemCount(gems) == 10);
    CHECK(answers == 0);
    canSave = true;
    player->Save();
    CHECK(answers == 1);
    Reload();
    CHECK(items->ItemCount(gems) == 10);
    CHECK(Preferences::GetText("byed") == purse);
}

TEST_CASE_FIXTURE(Shop, "a purchase made while the town loads is credited when it is there") {
    player->Load();
    Buy();
    CHECK(answers == 0);
    Frames(10);
    CHECK(items->ItemCount(gems) == 10);
    CHECK(answers == 1);
}
