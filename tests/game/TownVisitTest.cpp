#include <doctest/doctest.h>

#include "engine/RegisterClasses.h"
#include "engine/base/Log.h"
#include "engine/content/Content.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneLoading.h"
#include "game/InitStatics.h"
#include "game/RegisterClasses.h"
#include "sdk/InitStatics.h"
#include "sdk/RegisterClasses.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Networking/ServerDataTransfer.h"
#include "sdk/Scripts/User/Player.h"
#include "sdk/Scripts/User/Players.h"
#include "tests/TestProfile.h"

// The sample town as a player meets it: what its template holds must survive a load in a second player.
TEST_CASE("The sample town is the same after a visit to a friend") {
    TestProfile profile;
    RegisterEngineClasses();
    RegisterSdkClasses();
    RegisterGameClasses();
    Scenes::Clear();
    Content::Clear();
    InitSdkStatics();
    InitGameStatics();
    std::string errors;
    Log::Listen(
        [&](LogLevel level, std::string_view line) {
            if (level == LogLevel::Error) errors += std::string(line) + "\n";
        },
        true);
    REQUIRE(Content::Open("content"));
    Scenes::Load("town");
    Frame::Run(1);
    Player* home = Player::Current();
    REQUIRE(home);
    REQUIRE(home->Loaded());

    auto sections = [] { return Player::param()["en"] + Player::param()["it"]; };
    home->Items->AddItem(home->Items->Coins()->id(), 77, nullptr, StatisticTag::NONE);
    home->Save();
    std::string before = sections();
    std::size_t buildings = home->Entities->GetEntities().size();
    CHECK(buildings > 10);

    TextMap theirs = Player::param();
    theirs["lvl"] = "5";
    theirs["it"] = "{}";
    ServerDataTransfer::SaveDataOnPref("42", theirs, "42");
    Players::LoadFriend("42", "Ann");
    Frame::Run(1);
    Player* guest = Player::Active();
    CHECK(guest != home);
    CHECK(guest->Loaded());
    CHECK(guest->level() == 5);
    CHECK(guest->Entities->GetEntities().size() == buildings);
    CHECK(guest->Components.size() == home->Components.size());

    Players::ReturnHome();
    Frame::Run(1);
    CHECK(Player::Active() == home);
    CHECK(home->Loaded());
    home->Save();
    CHECK(sections() == before);
    CHECK(errors == "");

    Log::Listen({});
    Scenes::Clear();
    Content::Clear();
    InitSdkStatics();
    InitGameStatics();
}
