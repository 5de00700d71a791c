#include "sdk/Scripts/User/Preloader.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Fields.h"
#include "engine/base/Time.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/Label.h"
#include "engine/interface/WidgetGroup.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneLoading.h"
#include "engine/view/Sprite.h"
#include "game/Scripts/GUI/Windows/UIOrderRewardProgress.h"
#include "sdk/Scripts/Plugins/Statistics.h"
#include "sdk/Scripts/Tools/RandomExtensions.h"
#include "sdk/Scripts/User/Player.h"

void Preloader::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("RoomName", RoomName)("LoadingText", LoadingText)("Progressbar", Progressbar);
    fields("LoadingIcon", LoadingIcon)("Background", Background)("AlphaCanvas", AlphaCanvas);
    fields("deltaTime", deltaTime)("LoadingMessages", LoadingMessages);
    fields("DefaultLoadMessage", DefaultLoadMessage)("AssetsToUnLoad", AssetsToUnLoad);
}

void Preloader::OnWake() {
    Statistics::PreloaderPhase(10);
    Player::OnBeforeLoad.Add(this, &Preloader::PlayerOnOnBeforeLoad);
    Player::OnAfterLoaded.Add(this, &Preloader::PlayerOnOnAfterLoaded);
    Scenes::KeepForever(GetObject());
    StartRoutines();
}

void Preloader::Start() {
    loader = Scenes::Load(RoomName);
    Statistics::PreloaderPhase(20);
}

void Preloader::StartRoutines() {
    LoadRoutine = StartRoutine(this, UpdateAnim());
    SubLoadRoutine = StartRoutine(this, CheckErrors());
}

Routine Preloader::UpdateAnim() {
    double nextText = Time::UnscaledNow() - 1;
    AlphaCanvas->alpha = 1;
    std::vector<StringLocale> remaining = LoadingMessages;
    while (!finalizeLoad) {
        if (Time::UnscaledNow() >= nextText) {
            StringLocale message = DefaultLoadMessage;
            if (!remaining.empty()) message = Extensions::TakeRandom(remaining);
            LoadingText->text = message;
            nextText = Time::UnscaledNow() + deltaTime;
        }
        time += Time::Delta();
        if (LoadingIcon) LoadingIcon->SetLocalScale(Vector3::One() * (1 + 0.04f * std::sin(time)));
        if (loader) {
            float progress = loader->Progress();
            Progressbar->SetProgress(progress);
            Statistics::PreloaderPhase(30, int(progress * 10));
            if (loader->IsDone()) loader.reset();
        } else {
            Progressbar->SetProgress(1);
        }
        co_await NextFrame();
    }

    co_await NextFrame();
    while (AlphaCanvas->alpha > 0) {
        AlphaCanvas->alpha = std::max(0.0f, AlphaCanvas->alpha - Time::Delta());
        co_await NextFrame();
    }
    Background->SetActive(false);
    LoadRoutine = {};
    SubLoadRoutine = {};
    Destroy(GetObject());
}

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
    Progressbar->SetProgress(0);
    if (isFirstLoad) return;
    LoadRoutine.Stop();
    SubLoadRoutine.Stop();
    StartRoutines();
}

void Preloader::PlayerOnOnAfterLoaded(Player*, bool) {
    time = 0;
    finalizeLoad = true;
    isFirstLoad = false;
}

void Preloader::OnDestroy() {
    for (const Sprite* sprite : AssetsToUnLoad) {
        if (sprite) sprite->Unload();
    }
    Statistics::PreloaderPhase(40);
}
