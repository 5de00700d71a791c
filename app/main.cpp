#include <SDL.h>

#include <algorithm>
#include <charconv>
#include <chrono>
#include <cstdio>
#include <cstring>
#include <exception>
#include <filesystem>
#include <optional>
#include <string>

#include "engine/base/Log.h"
#include "engine/content/Content.h"
#include "engine/device/Application.h"
#include "engine/device/Audio.h"
#include "engine/device/BuildSettings.h"
#include "engine/device/Input.h"
#include "engine/device/Preferences.h"
#include "engine/interface/Pointer.h"
#include "engine/scene/Frame.h"
#include "engine/scene/SceneLoading.h"
#include "engine/view/Painter.h"
#include "engine/view/Screen.h"
#include "engine/view/View.h"
#include "game/InitStatics.h"
#include "game/RegisterClasses.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Plugins/DesktopNotifications.h"

namespace {

constexpr const char* usage =
    "Usage: ./play [--shot FILE.png] [--frames N] [--input FILE] [--profile DIR]\n"
    "  --shot FILE.png  run without a window and write what a player would see\n"
    "  --frames N       run without a window for N frames of 1/60 second (120 with --shot)\n"
    "  --input FILE     play pointer and key events from a text file (docs/input.md)\n"
    "  --profile DIR    keep preferences and files there\n";

constexpr const char* widthKey = "window_width";
constexpr const char* heightKey = "window_height";
constexpr float longestFrame = 0.25f;
// In milliseconds, while the window is minimised.
constexpr int hiddenFrame = 100;

struct Options {
    std::string shot;
    std::string input;
    std::string profile;
    int frames = 0;

    // Without a window: frames of one length follow each other as fast as they can.
    bool IsStepped() const { return frames > 0; }
};

bool Read(int count, char** words, Options& options) {
    for (int i = 1; i + 1 < count; i += 2) {
        std::string_view name = words[i];
        const char* value = words[i + 1];
        if (name == "--frames") {
            const char* end = value + std::strlen(value);
            auto [stop, fault] = std::from_chars(value, end, options.frames);
            if (fault != std::errc() || stop != end || options.frames < 1) return false;
            continue;
        }
        std::string* file = name == "--shot"      ? &options.shot
                            : name == "--input"   ? &options.input
                            : name == "--profile" ? &options.profile
                                                  : nullptr;
        if (!file || !*value) return false;
        *file = std::filesystem::absolute(value);
    }
    if (!options.shot.empty() && options.frames == 0) options.frames = 120;
    return count % 2 == 1;
}

// The program lies in a build folder of the project, whose content it shows.
void EnterProjectFolder() {
    char* folder = SDL_GetBasePath();
    if (folder) std::filesystem::current_path(std::filesystem::path(folder) / "..");
    SDL_free(folder);
}

// False when the game shall end.
bool PassOn(const InputEvent& event) {
    switch (event.kind) {
        case InputKind::Pause:
            Frame::SendPause(true);
            break;
        case InputKind::Resume:
            Frame::SendPause(false);
            break;
        case InputKind::FocusGained:
            Frame::SendFocus(true);
            break;
        case InputKind::FocusLost:
            Frame::SendFocus(false);
            break;
        case InputKind::Quit:
            return false;
        default:
            break;
    }
    return true;
}

// Whoever began the game by its icon doesn't see the log.
void ShowLastError(const std::string& message = {}) {
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, "Town", (message + Log::LastError()).c_str(), nullptr);
}

bool Save() {
    Frame::SendQuit();
    // A store that can't be read is left alone until the player gives it up.
    return Preferences::IsLost() || Preferences::Flush();
}

bool SaveOrTell() {
    if (Save()) return true;
    ShowLastError(Language::Get("not_saved") + "\n\n");
    // There may be room on the disk by now.
    return Save();
}

void WaitForRest(std::chrono::steady_clock::time_point frameBegan) {
    if (Application::FrameRate() <= 0) return;
    std::chrono::duration<double> wanted(1.0 / Application::FrameRate());
    std::chrono::duration<double> rest = wanted - (std::chrono::steady_clock::now() - frameBegan);
    if (rest.count() > 0.001) SDL_Delay(Uint32(rest.count() * 1000));
}

// From the first frame to the last. False when the picture that the player asked for can't be written.
bool Run(const Options& options, Screen& screen, Input& input, DesktopNotifications* reminders) {
    using Clock = std::chrono::steady_clock;
    const bool isStepped = options.IsStepped();
    Painter painter(screen);
    Clock::time_point last = Clock::now();
    double seconds = 0;
    bool isWritten = true;
    for (int frame = 1, running = true; running; frame++) {
        Clock::time_point now = Clock::now();
        // After a long halt the game goes on where it was, instead of jumping ahead.
        float passed =
            isStepped ? 1 / 60.0f : std::min(std::chrono::duration<float>(now - last).count(), longestFrame);
        last = now;
        seconds += passed;

        input.BeginFrame(seconds);
        for (const InputEvent& event : input.Events()) running = PassOn(event) && running;
        if (frame == options.frames) running = false;
        // Nobody sees a minimised window, nor the other frames of a run without one, and no rule depends on
        // drawing.
        bool seen = isStepped ? !running : !input.IsHidden();
        View::SetSize({float(screen.Width()), float(screen.Height())});
        View::SetPainter(seen ? &painter : nullptr);
        Frame::Step(passed);
        if (reminders) reminders->Step();
        if (!seen) {
            if (!isStepped) SDL_WaitEventTimeout(nullptr, hiddenFrame);
            continue;
        }
        if (!running && !options.shot.empty()) isWritten = screen.SavePicture(options.shot);
        screen.Present();
        if (!isStepped) WaitForRest(now);
    }
    View::SetPainter(nullptr);
    return isWritten;
}

}  // namespace

int main(int count, char** words) {
    Options options;
    if (!Read(count, words, options)) {
        std::fputs(usage, stderr);
        return 2;
    }
    EnterProjectFolder();
    BuildSettings::Open("content/settings.txt");
    const bool isStepped = options.IsStepped();
    if (!Preferences::Open(options.profile)) {
        if (!isStepped) ShowLastError();
        return 1;
    }
    // Nobody hears a run without a window, but its sounds last as long as ever.
    if (isStepped) setenv("SDL_AUDIODRIVER", "dummy", 0);
    Audio::Open("content/sounds");
    try {
        RegisterGameClasses();
    } catch (const std::exception& error) {
        Log::Error(error.what());
        return 1;
    }
    InitGameStatics();
    std::optional<DesktopNotifications> reminders;
    if (!isStepped) reminders.emplace();
    Content::Open("content");
    if (!Content::HasScene("start")) {
        Log::Error("There is no scene \"start\"");
        if (!isStepped) ShowLastError();
        return 1;
    }
    Scenes::Load("start");

    // A file's positions are meant for the usual size.
    bool keepsSize = !isStepped && options.input.empty();
    int width = 1280, height = 720;
    if (keepsSize) {
        width = Preferences::GetInteger(widthKey, width);
        height = Preferences::GetInteger(heightKey, height);
    }
    Screen screen("Town", width, height, !isStepped);
    View::SetDotsPerInch(screen.HasWindow() ? screen.DotsPerInch() : 0);
    Input input;
    if (!options.input.empty() && !input.Play(options.input)) return 1;
    Pointer::SetInput(&input);
    Application::BeforeDisplayLoss([] { Save(); });

    const bool isWritten = Run(options, screen, input, reminders ? &*reminders : nullptr);
    Pointer::SetInput(nullptr);
    if (keepsSize) {
        Preferences::SetInteger(widthKey, screen.Width());
        Preferences::SetInteger(heightKey, screen.Height());
    }
    const bool isSaved = isStepped ? Save() : SaveOrTell();
    Audio::Close();
    return isWritten && isSaved ? 0 : 1;
}
