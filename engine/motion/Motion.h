#pragma once

// Everything that moves by authored data or by itself: animators, clips, tweens, particles. The rules of the
// game wait for them, so they run on game time whether anybody looks or not.
namespace Motion {

// Called once a frame, before the late updates. What is at rest costs nothing here.
void Step();

}  // namespace Motion
