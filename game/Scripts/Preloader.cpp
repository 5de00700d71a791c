#include "game/Scripts/Preloader.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/Label.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneLoading.h"
#include "game/Scripts/GUI/MainSlider.h"
#include "sdk/Scripts/Tools/RandomExtensions.h"
#include "sdk/Scripts/User/Player.h"

namespace {

// Phases of the start: 10 the screen is there, 20 the town begins to load, 30 it loads, 40 the screen is gone.
void Report(int phase, int subPhase = 0) {
    (void)phase;
    (void)subPhase;
    Pending("Statistics::PreloaderPhase");
}

}  // namespace

void Preloader::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("RoomName", RoomName)("LoadingText", LoadingText)("Progressbar", Progressbar)("LoadingIcon", LoadingIcon);
    fields("Background", Background)("AlphaCanvas", AlphaCanvas)("deltaTime", deltaTime);
    fields("LoadingMessages", LoadingMessages)("DefaultLoadMessage", DefaultLoadMessage);
}

void Preloader::Awake() {
    Report(10);
    Player::OnBeforeLoad.Add(this, &Preloader::PlayerOnOnBeforeLoad);
    Player::OnAfterLoaded.Add(this, &Preloader::PlayerOnOnAfterLoaded);
    Scenes::KeepForever(GetObject());
    Run();
}

void Preloader::Start() {
    loader = Scenes::Load(RoomName);
    Report(20);
}

void Preloader::OnDestroy() { Report(40); }

void Preloader::Run() {
    LoadRoutine = StartRoutine(this, UpdateAnim());
    SubLoadRoutine = StartRoutine(this, CheckErrors());
}

Routine Preloader::UpdateAnim() {
    double nextText = Time::UnscaledNow() - 1;
    AlphaCanvas->alpha = 1;
    std::vector<StringLocale> remaining = LoadingMessages;
    while (!finalizeLoad) {
        if (Time::UnscaledNow() >= nextText) {
            ShowNextText(remaining);
            nextText = Time::UnscaledNow() + deltaTime;
        }
        time += Time::Delta();
        if (LoadingIcon) LoadingIcon->SetLocalScale(Vector3::One() * (1 + 0.04f * std::sin(time)));
        ShowProgress();
        co_await NextFrame();
    }
    co_await NextFrame();
    while (AlphaCanvas->alpha > 0) {
        AlphaCanvas->alpha = std::max(0.0f, AlphaCanvas->alpha - Time::Delta());
        co_await NextFrame();
    }
    Background->SetActive(false);
    LoadRoutine = SubLoadRoutine = {};
    Destroy(GetObject());
}

void Preloader::ShowNextText(std::vector<StringLocale>& remaining) {
    if (remaining.empty()) {
        LoadingText->text = DefaultLoadMessage;
        return;
    }
    StringLocale picked = Extensions::GetRandom(remaining);
    LoadingText->text = picked;
    std::erase_if(remaining, [&picked](const StringLocale& text) { return text.tag == picked.tag; });
}

void Preloader::ShowProgress() {
    if (!loader) return Progressbar->SetValue(1);
    Progressbar->SetValue(loader->Progress());
    Report(30, int(loader->Progress() * 10));
    if (loader->IsDone()) loader = nullptr;
}

// Also a screen that broke down lets the player in.
Routine Preloader::CheckErrors() {
    co_await LoadRoutine;
    time = 0;
    finalizeLoad = true;
    isFirstLoad = false;
    SubLoadRoutine = {};
}

void Preloader::PlayerOnOnBeforeLoad(Player*, bool) {
    finalizeLoad = false;
    GetObject()->SetActive(true);
    Progressbar->SetValue(0);
    if (isFirstLoad) return;
    LoadRoutine.Stop();
    SubLoadRoutine.Stop();
    Run();
}

void Preloader::PlayerOnOnAfterLoaded(Player*, bool) {
    time = 0;
    finalizeLoad = true;
    isFirstLoad = false;
}
