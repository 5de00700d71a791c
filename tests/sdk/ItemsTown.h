#pragma once

#include <doctest/doctest.h>

#include <string>

#include "engine/RegisterClasses.h"
#include "engine/base/Log.h"
#include "engine/content/Content.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Scene.h"
#include "sdk/InitStatics.h"
#include "sdk/RegisterClasses.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/User/Player.h"
#include "tests/TestProfile.h"

// A loaded new player with two storages, a few items and three levels.
struct ItemsTown {
    static constexpr int coins = 0, gems = 1, experience = 2, wood = 4, stone = 5, bread = 6;

    TestProfile profile;
    Player* player;
    PlayerItems* items;

    ItemsTown() {
        RegisterEngineClasses();
        RegisterSdkClasses();
        Scenes::Clear();
        Content::Clear();
        InitSdkStatics();
        Log::Listen([this](LogLevel level, std::string_view line) { Judge(level, line); }, true);
        REQUIRE(Content::Read(authored, "ItemsTown"));
        Scene* scene = Scenes::Make("town");
        scene->Add(Content::Template("data")->Copy());
        player = scene->Add(Content::Template("player")->Copy())->GetComponent<Player>();
        items = player->Items;
        for (int frame = 0; frame < 10; ++frame) Frame::Step(0.02f);
        REQUIRE(player->Loaded());
    }
    ~ItemsTown() {
        Log::Listen({});
        Scenes::Clear();
        Content::Clear();
        InitSdkStatics();
    }

    void ExpectLog(std::string part) { expected = std::move(part); }
    void Add(int item, int count) { CHECK(items->AddItem(item, count, nullptr, StatisticTag::NONE)); }

private:
    void Judge(LogLevel level, std::string_view line) const {
        if (level != LogLevel::Error) return;
        bool isExpected = !expected.empty() && line.find(expected) != std::string_view::npos;
        if (!isExpected) FAIL_CHECK(line);
    }

    std::string expected;
    static constexpr const char* authored = R"(
ItemData coins
    id 0
    Category Currency
    Weightless yes
ItemData gems
    id 1
    Category Currency
    BasicPrice 10
    Weightless yes
ItemData experience
    id 2
    Category Unique
    Weightless yes
ItemData wood
    id 4
    Category Resource
ItemData stone
    id 5
    Category Resource
ItemData bread
    id 6
    Category Product
ItemDatabase items
    basicCurrency coins
    bankCurrency gems
    exp experience
EntityDatabase entities
VirtualGood purse
    tag purse
    id 1
    amountExpression "10 + L * 0.9"
template data
    component DataManager
        items items
        entities entities
        levelData .
    component BankBundles
        savedList purse
    component PlayerExperience
        levels
            - 100
            -
                experience 200
                reward
                    - coins 50
                    - gems 2
            -
                experience 300
                reward
                    - gems 3
template player
    component Player
    object Items
        component PlayerItems
            itemsDefault
                - coins 100
            Storages
                -
                    StorageName store_misc
                    CategoryMask 42
                -
                    StorageName store_goods
                    CategoryMask 16
)";
};
