#pragma once

// What the game may ask for as a whole.
namespace Application {

// Ends the game after this frame, as if its window were closed.
void Quit();
// Hides the window; the game goes on.
void GoToBackground();
// How many frames a second the game wants at most; 0 is as many as the display shows.
void SetFrameRate(int framesPerSecond);
int FrameRate();

}  // namespace Application
