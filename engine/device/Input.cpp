#include "engine/device/Input.h"

#include <SDL.h>

#include <algorithm>
#include <atomic>
#include <cmath>
#include <csignal>
#include <sstream>
#include <utility>

#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/device/WholeFile.h"

namespace {

// Set by Ctrl+Z in the terminal and by a system that wants to suspend the game.
std::atomic<bool> suspendAsked;

void AskToSuspend(int) {
    suspendAsked = true;
}

std::string KeyName(SDL_Keycode key) {
    return key == SDLK_AC_BACK ? "Escape" : SDL_GetKeyName(key);
}

Vector2 WindowSize(Uint32 id) {
    int width = 0, height = 0;
    if (SDL_Window* window = SDL_GetWindowFromID(id)) SDL_GetWindowSize(window, &width, &height);
    return {float(width), float(height)};
}

// Of a pixel, so that the mouse is still on the screen in its topmost row.
Vector2 MiddleOf(int x, int y) {
    return {float(x) + 0.5f, float(y) + 0.5f};
}

}  // namespace

Input::Input() {
    // A finger would otherwise press twice, once as a mouse.
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    // This also turns SIGINT and SIGTERM into the event of a closed window.
    SDL_InitSubSystem(SDL_INIT_EVENTS);
    // A closed terminal ends the game like a closed window.
    std::signal(SIGHUP, [](int) { std::raise(SIGTERM); });
    // Nor does it end at once when nobody reads the log any more.
    std::signal(SIGPIPE, SIG_IGN);
    std::signal(SIGTSTP, AskToSuspend);
}

Input::~Input() {
    std::signal(SIGTSTP, SIG_DFL);
    std::signal(SIGHUP, SIG_DFL);
    std::signal(SIGPIPE, SIG_DFL);
    SDL_QuitSubSystem(SDL_INIT_EVENTS);
}

void Input::Push(InputEvent event) {
    next.push_back(std::move(event));
}

void Input::BeginFrame(double seconds) {
    frame++;
    if (stopNext && next.empty()) {
        // The game has had a whole frame to save. It goes on here once the system wakes it.
        stopNext = false;
        std::raise(SIGSTOP);
        Push({InputKind::Resume});
    }
    CollectFromSystem();
    if (suspendAsked.exchange(false)) {
        Push({InputKind::Pause});
        stopNext = true;
    }
    auto isDue = [&](const Planned& plan) {
        return plan.moment.time <= (plan.moment.isInSeconds ? seconds : frame);
    };
    for (const Planned& plan : planned)
        if (isDue(plan)) Push(plan.event);
    std::erase_if(planned, isDue);

    events = std::exchange(next, {});
    HoldBack();
    for (const InputEvent& event : events) Follow(event);
}

void Input::HoldBack() {
    std::vector<int> changed, moved;
    auto isIn = [](const std::vector<int>& list, int finger) { return std::ranges::count(list, finger) > 0; };
    auto later = std::ranges::find_if(events, [&](const InputEvent& event) {
        if (event.kind == InputKind::PointerMove) {
            auto held = std::ranges::find(fingers, event.finger, &Finger::finger);
            if (held != fingers.end() && held->position != event.position) moved.push_back(event.finger);
            return isIn(changed, event.finger);
        }
        if (event.kind != InputKind::PointerDown && event.kind != InputKind::PointerUp) return false;
        if (isIn(changed, event.finger) || isIn(moved, event.finger)) return true;
        changed.push_back(event.finger);
        return false;
    });
    next.assign(later, events.end());
    events.erase(later, events.end());
}

void Input::Follow(const InputEvent& event) {
    auto found = std::find_if(fingers.begin(), fingers.end(),
                              [&](const Finger& finger) { return finger.finger == event.finger; });
    if (event.kind == InputKind::PointerDown && found == fingers.end())
        fingers.push_back({event.finger, event.position});
    else if (event.kind == InputKind::PointerMove && found != fingers.end())
        found->position = event.position;
    else if (event.kind == InputKind::PointerUp && found != fingers.end())
        fingers.erase(found);
}

void Input::CollectFromSystem() {
    for (SDL_Event event; SDL_PollEvent(&event);) {
        switch (event.type) {
            case SDL_MOUSEBUTTONDOWN:
            case SDL_MOUSEBUTTONUP:
                if (event.button.button == SDL_BUTTON_LEFT)
                    Push({.kind = event.type == SDL_MOUSEBUTTONDOWN ? InputKind::PointerDown
                                                                    : InputKind::PointerUp,
                          .position = MiddleOf(event.button.x, event.button.y)});
                break;
            case SDL_MOUSEMOTION:
                Push({.kind = InputKind::PointerMove, .position = MiddleOf(event.motion.x, event.motion.y)});
                break;
            case SDL_MOUSEWHEEL:
                Push({.kind = InputKind::Wheel,
                      .position = MiddleOf(event.wheel.mouseX, event.wheel.mouseY),
                      .amount = event.wheel.preciseY});
                break;
            case SDL_FINGERDOWN:
                TakeTouch(InputKind::PointerDown, event.tfinger);
                break;
            case SDL_FINGERMOTION:
                TakeTouch(InputKind::PointerMove, event.tfinger);
                break;
            case SDL_FINGERUP:
                TakeTouch(InputKind::PointerUp, event.tfinger);
                break;
            case SDL_KEYDOWN:
            case SDL_KEYUP:
                Push({.kind = event.type == SDL_KEYDOWN ? InputKind::KeyDown : InputKind::KeyUp,
                      .text = KeyName(event.key.keysym.sym)});
                break;
            case SDL_TEXTINPUT:
                Push({.kind = InputKind::Text, .text = event.text.text});
                break;
            case SDL_WINDOWEVENT:
                TakeWindowChange(event.window.event);
                break;
            case SDL_QUIT:
                Push({InputKind::Quit});
                break;
        }
    }
}

void Input::TakeTouch(InputKind kind, const SDL_TouchFingerEvent& event) {
    auto touch = std::find(touches.begin(), touches.end(), event.fingerId);
    if (kind == InputKind::PointerDown && touch == touches.end()) {
        touch = std::find(touches.begin(), touches.end(), std::nullopt);
        if (touch == touches.end()) touch = touches.emplace(touch);
        *touch = event.fingerId;
    }
    if (touch == touches.end()) return;
    if (kind == InputKind::PointerUp) *touch = std::nullopt;
    Push({.kind = kind,
          .finger = int(touch - touches.begin()),
          .position = Vector2::Scale({event.x, event.y}, WindowSize(event.windowID))});
}

void Input::TakeWindowChange(int change) {
    if (change == SDL_WINDOWEVENT_FOCUS_GAINED) Push({InputKind::FocusGained});
    if (change == SDL_WINDOWEVENT_FOCUS_LOST) Push({InputKind::FocusLost});
    bool hides = change == SDL_WINDOWEVENT_MINIMIZED || change == SDL_WINDOWEVENT_HIDDEN;
    bool shows = change == SDL_WINDOWEVENT_RESTORED || change == SDL_WINDOWEVENT_SHOWN;
    if (hidden ? !shows : !hides) return;
    hidden = hides;
    // A hidden window isn't told when they lift.
    for (const Finger& finger : fingers) {
        Push({.kind = InputKind::PointerUp, .finger = finger.finger, .position = finger.position});
        if (std::size_t(finger.finger) < touches.size()) touches[std::size_t(finger.finger)] = std::nullopt;
    }
    Push({hides ? InputKind::Pause : InputKind::Resume});
}

bool Input::Play(const std::string& path) {
    std::optional<std::string> text = WholeFile::Read(path);
    if (text) return PlayText(*text, path);
    Log::Error("Can't read the input file " + path);
    return false;
}

bool Input::PlayText(std::string_view text, const std::string& name) {
    bool sound = true;
    int number = 0;
    for (const std::string& line : Text::Split(text, '\n')) {
        number++;
        std::string fault = ReadLine(Text::Trim(line));
        if (fault.empty()) continue;
        Log::Error(name + ":" + std::to_string(number) + ": " + fault);
        sound = false;
    }
    return sound;
}

std::string Input::ReadLine(std::string_view line) {
    if (line.empty() || line.starts_with('#')) return "";
    std::istringstream words{std::string(line)};
    std::string action, time, rest;
    // Not read as a number straight away: the "s" of seconds would spoil it.
    words >> time >> action;
    std::getline(words >> std::ws, rest);
    char* end = nullptr;
    double number = std::strtod(time.c_str(), &end);
    Moment moment{number, std::string_view(end) == "s"};
    if (end == time.c_str() || (*end && !moment.isInSeconds) || moment.time < 0)
        return "A line begins with a frame or a time";

    if (action == "key") {
        SDL_Keycode key = SDL_GetKeyFromName(rest.c_str());
        if (key == SDLK_UNKNOWN) return "There is no key \"" + rest + "\"";
        planned.push_back({moment, {.kind = InputKind::KeyDown, .text = KeyName(key)}});
        planned.push_back({moment, {.kind = InputKind::KeyUp, .text = KeyName(key)}});
        return "";
    }
    if (action == "text") {
        planned.push_back({moment, {.kind = InputKind::Text, .text = rest}});
        return "";
    }
    std::vector<double> numbers;
    std::istringstream values(rest);
    for (double value; values >> value;) numbers.push_back(value);
    if (!values.eof()) return "Only numbers may follow \"" + action + "\"";
    return PlanNumbers(moment, action, numbers);
}

std::string Input::PlanNumbers(Moment moment, const std::string& action, const std::vector<double>& numbers) {
    std::size_t count = numbers.size();
    auto point = [&](std::size_t i) { return Vector2(float(numbers[i]), float(numbers[i + 1])); };
    auto fingerAt = [&](std::size_t i) { return count > i ? Truncate(numbers[i]) : 0; };
    auto plan = [&](InputKind kind, int finger, Vector2 position, int framesLater = 0) {
        planned.push_back(
            {moment.Later(framesLater), {.kind = kind, .finger = finger, .position = position}});
    };

    static constexpr std::pair<std::string_view, InputKind> signals[] = {{"pause", InputKind::Pause},
                                                                         {"resume", InputKind::Resume},
                                                                         {"focus", InputKind::FocusGained},
                                                                         {"unfocus", InputKind::FocusLost},
                                                                         {"quit", InputKind::Quit}};
    for (auto& [word, kind] : signals) {
        if (action != word || count != 0) continue;
        planned.push_back({moment, {kind}});
        return "";
    }
    static constexpr std::pair<std::string_view, InputKind> pointers[] = {
        {"down", InputKind::PointerDown}, {"move", InputKind::PointerMove}, {"up", InputKind::PointerUp}};
    for (auto& [word, kind] : pointers) {
        if (action != word) continue;
        if (count != 2 && count != 3) return "\"" + action + "\" needs x, y and perhaps a finger";
        plan(kind, fingerAt(2), point(0));
        return "";
    }
    if (action == "tap") {
        if (count != 2 && count != 3) return "\"tap\" needs x, y and perhaps a finger";
        plan(InputKind::PointerDown, fingerAt(2), point(0));
        plan(InputKind::PointerUp, fingerAt(2), point(0), 2);
        return "";
    }
    if (action == "wheel") {
        if (count != 3) return "\"wheel\" needs x, y and an amount";
        planned.push_back(
            {moment, {.kind = InputKind::Wheel, .position = point(0), .amount = float(numbers[2])}});
        return "";
    }
    if (action == "drag") {
        double frames = count < 5 ? 0 : moment.isInSeconds ? numbers[4] * 60 : numbers[4];
        // An hour at most: each move is planned ahead.
        if ((count != 5 && count != 6) || !(frames > 0 && frames <= 3600 * 60))
            return "\"drag\" needs x, y, the x and y of its end, how long it takes and perhaps a finger";
        int moves = std::max(1, int(std::lround(frames)));
        plan(InputKind::PointerDown, fingerAt(5), point(0));
        for (int i = 1; i <= moves; i++)
            plan(InputKind::PointerMove, fingerAt(5),
                 Vector2::Lerp(point(0), point(2), float(i) / float(moves)), i);
        plan(InputKind::PointerUp, fingerAt(5), point(2), moves + 1);
        return "";
    }
    return "There is no event \"" + action + "\"";
}
