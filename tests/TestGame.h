#pragma once

#include <string>

#include "engine/RegisterClasses.h"
#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Scene.h"
#include "game/InitStatics.h"
#include "game/RegisterClasses.h"
#include "sdk/InitStatics.h"
#include "sdk/RegisterClasses.h"
#include "sdk/Scripts/User/Player.h"
#include "sdk/Scripts/User/Players.h"

// One run of the game, from an empty world to its end. The player is made, but not loaded yet.
class TestGame {
public:
    TestGame() {
        RegisterEngineClasses();
        RegisterSdkClasses();
        RegisterGameClasses();
        Begin();
        Log::Listen(
            [this](LogLevel level, std::string_view line) {
                if (level == LogLevel::Error) errors += std::string(line) + "\n";
            },
            true);
    }
    ~TestGame() {
        Log::Listen({});
        Begin();
        Time::UseSystemClock();
    }

    Player* MakePlayer() {
        SceneObject* object = Scenes::Active()->AddObject("Player");
        Player* player = object->AddComponent<Player>();
        Scenes::Active()->AddObject("Players")->AddComponent<Players>();
        return player;
    }
    Player* LoadPlayer() {
        Player* player = MakePlayer();
        Frames(5);
        return player;
    }
    void Frames(int count) {
        while (count-- > 0) Frame::Step(1 / 60.0f);
    }

    // What was logged as an error, a line each.
    std::string errors;

private:
    static void Begin() {
        Scenes::Clear();
        InitSdkStatics();
        InitGameStatics();
    }
};
