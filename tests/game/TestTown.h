#pragma once

#include <filesystem>
#include <string>

#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/content/Content.h"
#include "engine/device/Input.h"
#include "engine/interface/Pointer.h"
#include "engine/interface/RectTransform.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneLoading.h"
#include "engine/view/Painter.h"
#include "engine/view/Screen.h"
#include "engine/view/View.h"
#include "game/InitStatics.h"
#include "game/RegisterClasses.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/User/Player.h"
#include "tests/TestProfile.h"

// The real town with its real content, played by scripted fingers. With TOWN_PICTURES set to a folder, the
// moments worth a look are written there.
class TestTown {
public:
    explicit TestTown(Vector2 size = {1280, 720}) : size(size) {
        RegisterGameClasses();
        Begin();
        Time::SetUnix(1'750'000'000);
        Content::Open("content");
        Log::Listen(
            [this](LogLevel level, std::string_view line) {
                if (level == LogLevel::Error) errors += std::string(line) + "\n";
            },
            true);
        View::SetSize(size);
        Pointer::SetInput(&input);
        Open();
    }
    ~TestTown() {
        Pointer::SetInput(nullptr);
        Log::Listen({});
        Begin();
        Time::UseSystemClock();
        View::SetSize({1280, 720});
    }

    // The player quits and comes back after so many seconds.
    void Restart(int seconds) {
        Frame::SendQuit();
        Preferences::Flush();
        Scenes::Clear();
        InitGameStatics();
        profile.Reopen();
        Time::SetUnix(Time::UnixExact() + seconds);
        Open();
    }

    void Frames(int count) {
        while (count-- > 0) {
            input.BeginFrame(0);
            Frame::Step(1 / 60.0f);
        }
    }
    // Lets game time pass in steps of a second.
    void Wait(int seconds) {
        while (seconds-- > 0) Frame::Step(1);
    }
    // On the widget with this path below the interface; false when something else lies there.
    bool Tap(const std::string& path) {
        SceneObject* widget = Scenes::Find("Interface/" + path);
        if (!widget) widget = Scenes::Find("Interface/" + path + "(Clone)");
        if (!widget || !widget->IsActiveInScene()) return false;
        Vector3 corners[4];
        RectTransform::Of(widget)->WorldCorners(corners);
        Vector2 middle((corners[0].x + corners[2].x) / 2, (corners[0].y + corners[2].y) / 2);
        SceneObject* hit = Pointer::WidgetAt(middle);
        bool isOnTop = hit && (hit == widget || hit->IsChildOf(widget));
        TapAt({middle.x, size.y - middle.y});
        return isOnTop;
    }
    // In pixels from the top left.
    void TapAt(Vector2 position) {
        Press(position);
        Frames(2);
        Release(position);
        Frames(20);
    }
    void Press(Vector2 position) { input.Push({.kind = InputKind::PointerDown, .position = position}); }
    void Release(Vector2 position) {
        input.Push({.kind = InputKind::PointerMove, .position = position});
        input.Push({.kind = InputKind::PointerUp, .position = position});
    }
    void Picture(const std::string& name) {
        const char* folder = std::getenv("TOWN_PICTURES");
        if (!folder) return;
        Screen screen("test", int(size.x), int(size.y), false);
        Painter painter(screen);
        View::SetPainter(&painter);
        Frames(1);
        View::SetPainter(nullptr);
        screen.SavePicture(std::string(folder) + "/" + name + ".png");
    }
    PlayerItems& Items() { return *Player::Current()->Items; }

    TestProfile profile;
    std::string errors;

private:
    void Open() {
        Scenes::Load("town");
        // The profile is loaded, and every view stands.
        Frames(40);
    }
    static void Begin() {
        Scenes::Clear();
        Content::Clear();
        InitGameStatics();
    }

    Vector2 size;
    Input input;
};
