#include "engine/device/Application.h"

#include <SDL.h>
#include <X11/Xlib.h>

#include <utility>

namespace {

int frameRate = 0;
void (*beforeDisplayLoss)();
// They say what has happened, and end the program.
XIOErrorHandler endWithoutServer;
XErrorHandler endWithError;

// Once: the display may be missed again on the way out.
void CallBeforeDisplayLoss() {
    if (auto action = std::exchange(beforeDisplayLoss, nullptr)) action();
}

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

void Application::BeforeDisplayLoss(void (*action)()) {
    if (std::exchange(beforeDisplayLoss, action)) return;
    endWithoutServer = XSetIOErrorHandler([](Display* display) {
        CallBeforeDisplayLoss();
        return endWithoutServer(display);
    });
    endWithError = XSetErrorHandler([](Display* display, XErrorEvent* error) {
        CallBeforeDisplayLoss();
        return endWithError(display, error);
    });
}
