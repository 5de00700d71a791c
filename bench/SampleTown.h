#pragma once

#include <filesystem>
#include <string>

#include "engine/content/Content.h"
#include "engine/device/BuildSettings.h"
#include "engine/device/Preferences.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneLoading.h"
#include "game/InitStatics.h"
#include "game/RegisterClasses.h"
#include "sdk/Scripts/User/Player.h"

// The town that a new player finds, for measurements.
class SampleTown {
public:
    SampleTown() {
        std::string name = (std::filesystem::temp_directory_path() / "bench-XXXXXX").string();
        folder = mkdtemp(name.data());
        BuildSettings::Open("content/settings.txt");
        Preferences::Open(folder);
        RegisterGameClasses();
        InitGameStatics();
        Content::Open("content");
        Scenes::Load("town");
        while (!Player::Current() || !Player::Current()->Loaded()) Frame::Step(0.001f);
    }
    ~SampleTown() {
        Scenes::Clear();
        std::filesystem::remove_all(folder);
    }

    // Where its profile lies.
    std::string folder;
};
