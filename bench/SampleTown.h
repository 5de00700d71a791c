#pragma once

#include "engine/content/Content.h"
#include "engine/device/BuildSettings.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneLoading.h"
#include "game/InitStatics.h"
#include "game/RegisterClasses.h"
#include "sdk/Scripts/User/Player.h"
#include "tests/TestProfile.h"

// The town that a new player finds, for measurements.
class SampleTown : public TestProfile {
public:
    SampleTown() {
        BuildSettings::Open("content/settings.txt");
        RegisterGameClasses();
        InitGameStatics();
        Content::Open("content");
        Scenes::Load("town");
        while (!Player::Current() || !Player::Current()->Loaded()) Frame::Step(0.001f);
        // The first lesson would refuse each of them.
        Player::CanSave.Clear();
    }
    ~SampleTown() { Scenes::Clear(); }
};
