#pragma once

// What the game may ask for as a whole.
namespace Application {

// Ends the game after this frame, as if its window were closed.
void Quit();
// Hides the window; the game goes on.
void GoToBackground();
// A program ends at once when its window or the display server is gone, as when the player logs out. The
// action can still save, but a window that it opens would wait for ever.
void BeforeDisplayLoss(void (*action)());
// How many frames a second the game wants at most; 0 is as many as the display shows.
void SetFrameRate(int framesPerSecond);
int FrameRate();

}  // namespace Application
