#include "game/Scripts/GUI/Windows/Trader/FestivalFireworks.h"

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/Static.h"
#include "engine/base/Time.h"
#include "engine/device/Audio.h"
#include "engine/scene/SceneLoading.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Tools/RandomExtensions.h"

namespace {

constexpr float quietSeconds = 5;
constexpr float between = 0.2f;
constexpr float lastSeconds = 5;

Static<double> loadedAt;

void OnSceneLoaded(Scene*) {
    loadedAt = Time::Now();
}

}  // namespace

void FestivalFireworks::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("fireworkPrefab", fireworkPrefab)("fireworkCount", fireworkCount);
}

void FestivalFireworks::Play() {
    auto manager = GUIManager::Instance();
    if (!Instance && manager)
        Instance.TakeLatest(manager->GetObject()->GetComponentInChildren<FestivalFireworks>(true));
    if (!Instance) return Log::Error("Fireworks is null");
    if (Time::Now() - loadedAt < quietSeconds) return;
    Instance->GetObject()->SetActive(true);
    StopRoutines(Instance);
    StartRoutine(Instance, Instance->Show());
}

Routine FestivalFireworks::Show() {
    Audio::Play("firework");
    for (std::size_t i = 0; i < std::size_t(fireworkCount); ++i) {
        SceneObject* firework = Firework(i);
        firework->SetActive(false);
        firework->SetLocalPosition({float(Random::Range(-450, 450)), float(Random::Range(-250, 250)), 0});
        firework->SetActive(true);
        co_await Seconds(between);
    }
    co_await Seconds(lastSeconds);
    for (const Ref<SceneObject>& firework : fireworks) {
        firework->SetActive(false);
        co_await NextFrame();
    }
    GetObject()->SetActive(false);
}

SceneObject* FestivalFireworks::Firework(std::size_t index) {
    if (index == fireworks.size()) {
        fireworks.emplace_back(Extensions::GetRandom(fireworkPrefab)->Copy());
        fireworks.back()->SetParent(GetObject(), Keep::Local);
    }
    return fireworks[index];
}

void FestivalFireworks::InitStatics() {
    Scenes::OnSceneLoaded.Add(&OnSceneLoaded);
}
