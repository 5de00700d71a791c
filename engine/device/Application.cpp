#include "engine/device/Application.h"

#include <SDL.h>

void Application::Quit() {
    SDL_Event event{};
    event.type = SDL_QUIT;
    SDL_PushEvent(&event);
}

void Application::GoToBackground() {
    // Whoever asks for it has just touched the window.
    if (SDL_Window* window = SDL_GetKeyboardFocus()) SDL_MinimizeWindow(window);
}
