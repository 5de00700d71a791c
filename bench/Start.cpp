// What a player waits for until the town is there, in the main thread's own work, against a plain program
// that opens the same kind of window and reads the same files. It needs a display.

#include <SDL.h>

#include <algorithm>
#include <cstdio>
#include <ctime>
#include <filesystem>
#include <functional>
#include <optional>

#include "engine/content/Content.h"
#include "engine/device/Audio.h"
#include "engine/device/BuildSettings.h"
#include "engine/device/WholeFile.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneLoading.h"
#include "engine/view/Painter.h"
#include "engine/view/Screen.h"
#include "engine/view/View.h"
#include "game/InitStatics.h"
#include "game/RegisterClasses.h"
#include "tests/TestProfile.h"

namespace {

double Milliseconds(clockid_t clock) {
    std::timespec time;
    clock_gettime(clock, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

double Stage(const char* name, const std::function<void()>& work) {
    double start = Milliseconds(CLOCK_THREAD_CPUTIME_ID);
    work();
    double passed = Milliseconds(CLOCK_THREAD_CPUTIME_ID) - start;
    std::printf("%-36s %6.1f ms\n", name, passed);
    return passed;
}

}  // namespace

int main() {
    // Nothing else has run yet.
    std::printf("%-36s %6.1f ms\n", "the program is linked", Milliseconds(CLOCK_PROCESS_CPUTIME_ID));
    double plain = Stage("plain: the content's files are read", [] {
        for (const auto& file : std::filesystem::recursive_directory_iterator("content"))
            if (file.path().extension() == ".town") WholeFile::Read(file.path().string());
    });
    plain += Stage("plain: a window opens and is cleared", [] {
        SDL_Init(SDL_INIT_VIDEO);
        SDL_Window* window = SDL_CreateWindow("Plain", 0, 0, 1280, 720, SDL_WINDOW_OPENGL);
        SDL_Renderer* renderer = SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED);
        SDL_RenderClear(renderer);
        SDL_RenderPresent(renderer);
        SDL_DestroyRenderer(renderer);
        SDL_DestroyWindow(window);
        SDL_Quit();
    });

    TestProfile profile;
    std::optional<Screen> screen;
    std::optional<Painter> painter;
    double ours = Stage("settings and sound", [] {
        BuildSettings::Open("content/settings.txt");
        setenv("SDL_AUDIODRIVER", "dummy", 0);
        Audio::Open("content/sounds");
    });
    ours += Stage("classes", [] {
        RegisterGameClasses();
        InitGameStatics();
    });
    ours += Stage("content", [] { Content::Open("content"); });
    ours += Stage("the window", [&] {
        screen.emplace("Town", 1280, 720, true);
        painter.emplace(*screen);
        View::SetSize({float(screen->Width()), float(screen->Height())});
        View::SetPainter(&*painter);
    });
    Scenes::Load("start");
    double longest = 0;
    for (int frame = 1; frame <= 120; ++frame) {
        double start = Milliseconds(CLOCK_THREAD_CPUTIME_ID);
        Frame::Step(1 / 60.0f);
        double stepped = Milliseconds(CLOCK_THREAD_CPUTIME_ID);
        screen->Present();
        double passed = Milliseconds(CLOCK_THREAD_CPUTIME_ID) - start;
        longest = std::max(longest, passed);
        ours += passed;
        if (passed < 8) continue;
        std::printf("frame %3d: %6.1f ms, of which presented %.1f\n", frame, passed,
                    passed - (stepped - start));
    }
    std::printf("all of it %.0f ms, %.1f times the plain program; the longest frame took %.0f ms\n", ours,
                ours / plain, longest);
    View::SetPainter(nullptr);
    Scenes::Clear();
}
