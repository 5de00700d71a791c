#include "engine/view/Screen.h"

#include <SDL.h>

#include <algorithm>
#include <iterator>
#include <stdexcept>
#include <string_view>

#include "engine/base/Log.h"

#if __has_feature(address_sanitizer)
#include <sanitizer/lsan_interface.h>

#include <cstdlib>
#endif

namespace {

// The graphics driver unloads itself as the program ends, and what it still holds would then pass for a leak
// of ours.
void CheckLeaksBeforeDriverUnloads() {
#if __has_feature(address_sanitizer)
    static int registered = std::atexit(__lsan_do_leak_check);
    (void)registered;
#endif
}

// What the display has room for, below a title bar.
SDL_Point FitDisplay(int width, int height) {
    constexpr int titleBar = 40;
    SDL_Rect room;
    if (SDL_GetDisplayUsableBounds(0, &room) != 0) return {width, height};
    return {std::min(std::max(width, 480), room.w), std::min(std::max(height, 270), room.h - titleBar)};
}

}  // namespace

Screen::Screen(const std::string& title, int width, int height, bool window) {
    SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, "linear");
    SDL_SetHint(SDL_HINT_RENDER_BATCHING, "1");
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
    const char* const drivers[] = {window ? nullptr : "offscreen", "offscreen", "dummy"};
    bool open = std::any_of(std::begin(drivers), std::end(drivers),
                            [&](const char* driver) { return Open(title, width, height, driver); });
    if (!open) throw std::runtime_error(std::string("Can't draw on this machine: ") + SDL_GetError());
    if (window && !hasWindow)
        Log::Warning("There is no display to open a window on; the game runs without one.");
}

bool Screen::Open(const std::string& title, int width, int height, const char* driver) {
    SDL_SetHint(SDL_HINT_VIDEODRIVER, driver ? driver : "");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return false;
    std::string_view current = SDL_GetCurrentVideoDriver();
    hasWindow = current != "offscreen" && current != "dummy";
    SDL_Point size = hasWindow ? FitDisplay(width, height) : SDL_Point{width, height};
    for (const char* kind : {"opengl", "software"}) {
        SDL_SetHint(SDL_HINT_RENDER_DRIVER, kind);
        hasOpenGL = std::string_view(kind) == "opengl";
        window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.x,
                                  size.y, SDL_WINDOW_RESIZABLE | (hasOpenGL ? SDL_WINDOW_OPENGL : 0));
        if (window) renderer = SDL_CreateRenderer(window, -1, hasWindow ? SDL_RENDERER_PRESENTVSYNC : 0);
        if (renderer) {
            // Keeps the driver loaded until the program ends: another screen then costs next to nothing.
            if (hasOpenGL) SDL_GL_LoadLibrary(nullptr);
            CheckLeaksBeforeDriverUnloads();
            return true;
        }
        if (window) SDL_DestroyWindow(window);
        window = nullptr;
    }
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    return false;
}

Screen::~Screen() {
    SDL_DestroyRenderer(renderer);
    SDL_DestroyWindow(window);
}

float Screen::DotsPerInch() const {
    float dots = 0;
    bool isKnown =
        window && SDL_GetDisplayDPI(SDL_GetWindowDisplayIndex(window), &dots, nullptr, nullptr) == 0;
    return isKnown ? dots : 0;
}

int Screen::Width() const {
    int width = 0;
    SDL_GetRendererOutputSize(renderer, &width, nullptr);
    return width;
}

int Screen::Height() const {
    int height = 0;
    SDL_GetRendererOutputSize(renderer, nullptr, &height);
    return height;
}

Picture Screen::Read() const {
    Picture result(Width(), Height());
    if (SDL_RenderReadPixels(renderer, nullptr, SDL_PIXELFORMAT_RGBA32, result.Pixels().data(),
                             result.Width() * int(sizeof(Pixel))) != 0)
        Log::Error(std::string("Can't read the screen: ") + SDL_GetError());
    // What the frame buffer holds as alpha is nothing that a player sees.
    for (Pixel& pixel : result.Pixels()) pixel.a = 255;
    return result;
}

bool Screen::SavePicture(const std::string& path) const {
    return Read().Save(path);
}

void Screen::Present() {
    SDL_RenderPresent(renderer);
    if (!hasWindow) return;
    // Some displays don't hold the program back; it would take a whole core to draw what nobody sees.
    constexpr unsigned long long shortest = 1000 / 120;
    unsigned long long now = SDL_GetTicks64();
    if (now < presented + shortest) SDL_Delay(Uint32(presented + shortest - now));
    presented = SDL_GetTicks64();
}
