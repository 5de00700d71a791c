#pragma once

#include <chrono>
#include <string>
#include <thread>

#include "engine/base/Log.h"
#include "engine/base/LogWatch.h"
#include "engine/base/Time.h"
#include "engine/content/Content.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Scene.h"
#include "game/InitStatics.h"
#include "game/RegisterClasses.h"
#include "sdk/Scripts/User/Player.h"
#include "sdk/Scripts/User/Players.h"

// One run of the game with the small database of tests/content, from an empty world to its end. No player is
// there yet.
class TestGame {
public:
    TestGame() : TestGame("tests/content") { Scenes::Active()->Add(Content::Template("managers")->Copy()); }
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
    // Lets game time pass in steps of a second.
    void Wait(int seconds) {
        while (seconds-- > 0) Frame::Step(1);
    }
    // Frames until a server or another thread has done what the game waits for; false when it takes too long.
    template <class Condition>
    bool Until(Condition condition, float frame = 1 / 60.0f) {
        const auto limit = std::chrono::steady_clock::now() + std::chrono::seconds(20);
        while (!condition() && std::chrono::steady_clock::now() < limit) {
            Frame::Step(frame);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return condition();
    }

    // What was logged as an error, a line each.
    std::string errors;

protected:
    // With other content, and nothing in the world.
    explicit TestGame(const std::string& content) {
        RegisterGameClasses();
        Begin();
        Content::Open(content);
        Log::Listen(
            [this](LogLevel level, std::string_view line) {
                if (level == LogLevel::Error) errors += std::string(line) + "\n";
            },
            true);
    }

private:
    static void Begin() {
        // Nobody who reads why a test failed needs a list of what was taken down.
        Log::SetFilter(LogType::Warning);
        Scenes::Clear();
        Content::Clear();
        Log::SetFilter(LogType::Log);
        RoutineControl::Clear();
        InitGameStatics();
    }
};
