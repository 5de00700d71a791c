#pragma once

#include <doctest/doctest.h>

#include <sstream>
#include <string>

#include "sdk/Scripts/Items/PlayerItems.h"
#include "tests/TestGame.h"
#include "tests/TestProfile.h"

// A new player with two storages and 100 coins. Error lines that a test doesn't expect fail it.
struct ItemsTown : TestProfile, TestGame {
    static constexpr int coins = 1, gems = 2, experience = 3, bread = 11, wood = 20, stone = 21;

    Player* player;
    PlayerItems* items;

    ItemsTown() {
        SceneObject* object = Scenes::Active()->Add(Content::Template("player")->Copy());
        player = object->GetComponent<Player>();
        items = player->Items;
        Frames(10);
        REQUIRE(player->Loaded());
    }
    ~ItemsTown() {
        std::istringstream lines(errors);
        for (std::string line; std::getline(lines, line);) {
            // No window is there to offer a larger storage.
            if (line.find("type UIDialog") != std::string::npos) continue;
            if (expected.empty() || line.find(expected) == std::string::npos) FAIL_CHECK(line);
        }
    }

    void ExpectError(std::string part) { expected = std::move(part); }
    void Add(int item, int count) { CHECK(items->AddItem(item, count, nullptr, StatisticTag::NONE)); }

private:
    std::string expected;
};
