#include <SDL.h>
#include <doctest/doctest.h>

#include <csignal>

#include "engine/base/LogWatch.h"
#include "engine/device/Application.h"
#include "engine/device/Input.h"

namespace {

// "3 down 640,360" for each event, in the order of the frames.
std::vector<std::string> Play(Input& input, int frames) {
    static constexpr const char* names[] = {"down", "move",  "up",     "wheel", "keydown", "keyup",
                                            "text", "pause", "resume", "focus", "unfocus", "quit"};
    std::vector<std::string> seen;
    for (int frame = 1; frame <= frames; frame++) {
        input.BeginFrame(frame / 10.0);
        for (const InputEvent& event : input.Events()) {
            std::string line = std::to_string(frame) + " " + names[int(event.kind)];
            if (event.finger) line += " finger" + std::to_string(event.finger);
            if (event.kind <= InputKind::Wheel)
                line +=
                    " " + std::to_string(int(event.position.x)) + "," + std::to_string(int(event.position.y));
            if (!event.text.empty()) line += " " + event.text;
            seen.push_back(line);
        }
    }
    return seen;
}

}  // namespace

TEST_CASE("Written events happen in their frame or at their time") {
    Input input;
    REQUIRE(
        input.PlayText("# a tap, then a drag with a second finger\n"
                       "2 tap 640 360\n"
                       "\n"
                       "5 drag 10 20 30 40 2 1\r\n"
                       "0.3s key escape\n"
                       "9 text Hello, town\n",
                       "sample"));
    std::vector<std::string> expected = {
        "2 down 640,360",       "3 keydown Escape",     "3 keyup Escape",
        "4 up 640,360",         "5 down finger1 10,20", "6 move finger1 20,30",
        "7 move finger1 30,40", "8 up finger1 30,40",   "9 text Hello, town"};
    CHECK(Play(input, 10) == expected);
}

TEST_CASE("Every faulty line is reported with its place") {
    std::vector<std::string> errors;
    auto watch = Log::Watch([&](LogType, std::string_view line) { errors.emplace_back(line); }, true);
    Input input;
    CHECK_FALSE(input.PlayText(
        "down 1 2\n1 down 1\n1 tap 1 2\n1 jump\n1 key Nonsense\n1 move 1 two\n1 drag 0 0 1 1 0", "bad.txt"));
    REQUIRE(errors.size() == 6);
    CHECK(errors[0] == "bad.txt:1: A line begins with a frame or a time");
    CHECK(errors[3] == "bad.txt:5: There is no key \"Nonsense\"");
}

TEST_CASE("Fingers are those that are down, the first pressed first") {
    Input input;
    input.PlayText("1 down 1 1 1\n1 down 2 2 0\n2 move 5 5 1\n3 up 5 5 1", "sample");
    input.BeginFrame(0);
    input.BeginFrame(0);
    REQUIRE(input.Fingers().size() == 2);
    CHECK(input.Fingers()[0].finger == 1);
    CHECK(input.Fingers()[0].position == Vector2(5, 5));
    input.BeginFrame(0);
    REQUIRE(input.Fingers().size() == 1);
    CHECK(input.Fingers()[0].finger == 0);
}

TEST_CASE("In one frame a finger presses, moves or lifts, and what follows keeps its place") {
    Input input;
    input.PlayText(
        "1 down 1 1\n1 down 2 2 1\n1 up 1 1\n1 move 3 3\n1 down 3 3\n1 key A\n1 move 5 5\n1 move 6 6\n"
        "1 up 6 6\n2 wheel 4 4 1",
        "sample");
    std::vector<std::string> expected = {"1 down 1,1", "1 down finger1 2,2", "2 up 1,1",   "3 move 3,3",
                                         "3 down 3,3", "3 keydown A",        "3 keyup A",  "4 move 5,5",
                                         "4 move 6,6", "5 up 6,6",           "5 wheel 4,4"};
    CHECK(Play(input, 5) == expected);
}

TEST_CASE("The mouse, the back key and signals arrive from the system") {
    // The test runner listens to it otherwise.
    std::signal(SIGTERM, SIG_DFL);
    Input input;
    SDL_Event mouse{}, key{};
    mouse.type = SDL_MOUSEBUTTONDOWN;
    mouse.button.button = SDL_BUTTON_LEFT;
    mouse.button.x = 7;
    mouse.button.y = 9;
    SDL_PushEvent(&mouse);
    key.type = SDL_KEYDOWN;
    key.key.keysym.sym = SDLK_AC_BACK;
    SDL_PushEvent(&key);
    CHECK(Play(input, 1) == std::vector<std::string>{"1 down 7,9", "1 keydown Escape"});
    SDL_Event window{};
    window.type = SDL_WINDOWEVENT;
    window.window.event = SDL_WINDOWEVENT_MINIMIZED;
    SDL_PushEvent(&window);
    CHECK(Play(input, 1) == std::vector<std::string>{"1 up 7,9", "1 pause"});
    std::raise(SIGTERM);
    CHECK(Play(input, 1) == std::vector<std::string>{"1 quit"});
    Application::Quit();
    CHECK(Play(input, 1) == std::vector<std::string>{"1 quit"});
}

TEST_CASE("A hidden window isn't told when a finger lifts, and the next one is the first again") {
    Input input;
    auto happen = [](SDL_EventType type, int detail) {
        SDL_Event event{};
        event.type = type;
        if (type == SDL_WINDOWEVENT) event.window.event = Uint8(detail);
        if (type == SDL_FINGERDOWN) event.tfinger.fingerId = detail;
        SDL_PushEvent(&event);
    };
    happen(SDL_FINGERDOWN, 5);
    CHECK(Play(input, 1) == std::vector<std::string>{"1 down 0,0"});
    happen(SDL_WINDOWEVENT, SDL_WINDOWEVENT_MINIMIZED);
    CHECK(Play(input, 1) == std::vector<std::string>{"1 up 0,0", "1 pause"});
    happen(SDL_WINDOWEVENT, SDL_WINDOWEVENT_RESTORED);
    happen(SDL_FINGERDOWN, 6);
    CHECK(Play(input, 1) == std::vector<std::string>{"1 resume", "1 down 0,0"});
}
