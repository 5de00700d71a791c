#pragma once

// The heartbeat of the game, the same with a window and without one.
namespace Frame {

constexpr float physicsStep = 0.02f;

// One frame, `seconds` of real time after the last one.
void Step(float seconds);
// Several frames of a sixtieth of a second.
void Run(double seconds);

// Signals from the device to every component.
void SendPause(bool paused);
void SendFocus(bool focused);
void SendQuit();

}  // namespace Frame
