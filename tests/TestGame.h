#pragma once

#include <doctest/doctest.h>

#include <chrono>
#include <memory>
#include <string>
#include <thread>
#include <vector>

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
// there yet. Error lines that the test didn't expect fail it.
class TestGame {
public:
    TestGame() : TestGame("tests/content") { Scenes::Active()->Add(Content::Template("managers")->Copy()); }
    ~TestGame() {
        Begin();
        watch = nullptr;
        Time::UseSystemClock();
        if (!errors.empty()) FAIL_CHECK("Errors were logged:\n" << errors);
        for (const Expected& error : expected) {
            if (!error.came) FAIL_CHECK("This error was expected: " << error.part);
        }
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

    // From now on an error line with this part must come, once or more often. Every line has an empty part.
    void ExpectError(const std::string& part) { expected.push_back({part}); }
    // One with this part is no fault, and none neither.
    void AllowError(const std::string& part) { expected.push_back({part, true}); }

protected:
    // Those that nobody expected, a line each.
    std::string errors;

    // With other content, and nothing in the world.
    explicit TestGame(const std::string& content) {
        RegisterGameClasses();
        Begin();
        watch = Log::Watch(
            [this](LogType type, std::string_view line) {
                if (type <= LogType::Error) Hear(line);
            },
            true);
        Content::Open(content);
    }

private:
    struct Expected {
        std::string part;
        bool came = false;
    };
    std::vector<Expected> expected;
    std::shared_ptr<void> watch;

    void Hear(std::string_view line) {
        bool isExpected = false;
        for (Expected& error : expected) {
            if (line.find(error.part) == std::string_view::npos) continue;
            error.came = true;
            isExpected = true;
        }
        if (!isExpected) errors += std::string(line) + "\n";
    }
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
