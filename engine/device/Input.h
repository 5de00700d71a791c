#pragma once

#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Vector2.h"

struct SDL_TouchFingerEvent;

enum class InputKind {
    PointerDown,
    PointerMove,
    PointerUp,
    // `amount` is positive away from the player: usually closer.
    Wheel,
    KeyDown,
    KeyUp,
    // Letters as typed, for input fields.
    Text,
    // The player can't see the game for now, and sees it again.
    Pause,
    Resume,
    FocusGained,
    FocusLost,
    Quit,
};

struct InputEvent {
    InputKind kind;
    // The mouse is finger 0, and so is the first finger on a touch screen.
    int finger = 0;
    // In pixels from the top left.
    Vector2 position;
    float amount = 0;
    // The key's name ("Escape", also for a phone's back key; "Return", "A") or the letters typed.
    std::string text;
};

// What the player and the system told the game since the last frame. Events from a written file or from a
// test go through the same queue as those of a hand on the mouse.
class Input {
public:
    Input();
    ~Input();
    Input(const Input&) = delete;
    Input& operator=(const Input&) = delete;

    // Adds the events of a written file (docs/input.md), to happen when their frame or time comes. Answers
    // false, with a line in the log for each fault, when the file can't be understood.
    bool Play(const std::string& path);
    bool PlayText(std::string_view text, const std::string& name);
    // For the next frame.
    void Push(InputEvent event);

    // Begins a frame; `seconds` since the game started.
    void BeginFrame(double seconds);
    // This frame's events in the order in which they happened.
    std::span<const InputEvent> Events() const { return events; }

    struct Finger {
        int finger;
        Vector2 position;
    };
    // Those that are down after this frame's events, the first pressed first.
    std::span<const Finger> Fingers() const { return fingers; }
    // The window is minimised.
    bool IsHidden() const { return hidden; }

private:
    // The number of a frame, or seconds since the game started.
    struct Moment {
        double time;
        bool isInSeconds;
        Moment Later(int frames) const { return {time + frames * (isInSeconds ? 1.0 / 60 : 1), isInSeconds}; }
    };
    struct Planned {
        Moment moment;
        InputEvent event;
    };

    void CollectFromSystem();
    void TakeTouch(InputKind kind, const SDL_TouchFingerEvent& event);
    void TakeWindowChange(int change);
    // In one frame a finger presses, moves or lifts, so that whoever looks at `Fingers` misses nothing and
    // sees it where it happened. What comes after that waits for the next frame, all of it: a click that
    // closes a window must not reach what is behind it.
    void HoldBack();
    void Follow(const InputEvent& event);
    // Both plan the events of a written line, and answer what is wrong with it; empty when nothing is.
    std::string ReadLine(std::string_view line);
    std::string PlanNumbers(Moment moment, const std::string& action, const std::vector<double>& numbers);

    std::vector<InputEvent> next;
    std::vector<InputEvent> events;
    std::vector<Finger> fingers;
    std::vector<Planned> planned;
    // The system's numbers of the fingers on the glass; the place in the list is our number.
    std::vector<std::optional<long long>> touches;
    int frame = 0;
    bool hidden = false;
    bool stopNext = false;
};
