#pragma once

#include <cstdint>

// The one clock. Game time runs in frames; the wall clock is read once a frame, so that all of a frame sees
// the same moment. Tests step the one and set the other.
namespace Time {

// Scaled seconds of the game since it began, as of this frame, and of this frame alone.
double Now();
float Delta();
// The frame's length, evened out over the last frames.
float SmoothDelta();
// The same without the scale.
double UnscaledNow();
float UnscaledDelta();
std::int64_t Frame();

void SetScale(float scale);

// Begins the next frame, `seconds` of real time after the last one.
void Advance(float seconds);

// Seconds since 1970 in Greenwich.
std::int64_t Unix();
double UnixExact();
// How far local time is ahead of Greenwich at a moment, in summer or winter.
std::int64_t LocalOffset(double unixSeconds);

// Tests put the wall clock where they want it; from then on it moves only with Advance.
void SetUnix(double seconds, std::int64_t localOffset = 0);
void UseSystemClock();

}  // namespace Time
