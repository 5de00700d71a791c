#include "engine/device/Application.h"

#include <SDL.h>

namespace {

int frameRate = 0;

}  // namespace

void Application::SetFrameRate(int framesPerSecond) {
    frameRate = framesPerSecond;
}
int Application::FrameRate() {
    return frameRate;
}

void Application::Quit() {
    SDL_Event event{};
    event.type = SDL_QUIT;
    SDL_PushEvent(&event);
}

void Application::GoToBackground() {
    // Whoever asks for it has just touched the window.
    if (SDL_Window* window = SDL_GetKeyboardFocus()) SDL_MinimizeWindow(window);
}
