#include "sdk/Scripts/Highlighting/AreaHighlight.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/MeshRenderer.h"
#include "sdk/Scripts/Zones/Area.h"

void AreaHighlight::OnWake() {
    TiledAreaBase::OnWake();
    current.TakeLatest(this);
    Area::OnGlobalUnlocked.Add(this, [this](Area* area, bool isUnlocked) {
        if (isUnlocked) ClearCache(area);
    });
}

void AreaHighlight::ShowHighlight(const Area* area) {
    auto kept = std::ranges::find(areaMeshes, area, [](const auto& entry) { return entry.first.Get(); });
    if (kept == areaMeshes.end()) {
        ShowHighlight(area->Nodes());
        currentlyApplied = area;
        return;
    }
    HideHighlight();
    SwitchMeshes(kept->second, Shown());
}

void AreaHighlight::ShowHighlight(const Nodes& nodes) {
    currentlyApplied = nullptr;
    ApplySoft(nodes);
}

void AreaHighlight::HideHighlight() {
    currentlyApplied = nullptr;
    StopCalculation();
    if (Shown()) SwitchMeshes(nullptr, Shown());
}

void AreaHighlight::MeshCalculated(const MeshLink& mesh) {
    if (!currentlyApplied) return;
    Log::Info("Cached mesh: " + currentlyApplied->GetObject()->name + "_mesh");
    areaMeshes.emplace_back(std::exchange(currentlyApplied, nullptr), mesh);
    if (areaMeshes.size() > cacheSize) ClearCache(areaMeshes.front().first);
}

void AreaHighlight::ClearCache(const Area* area) {
    auto kept = std::ranges::find(areaMeshes, area, [](const auto& entry) { return entry.first.Get(); });
    if (kept == areaMeshes.end()) return;
    if (area) Log::Info("Cleared cache: " + area->GetObject()->name + "_mesh");
    // Open land isn't marked any more.
    if (kept->second == Shown()) SwitchMeshes(nullptr, kept->second);
    areaMeshes.erase(kept);
}

void AreaHighlight::SwitchMeshes(MeshLink mesh, MeshLink previous) {
    renderer->mesh = std::move(mesh);
    if (!DoAnimate) return;
    fadingIn.Stop();
    fadingIn = StartRoutine(this, FadeIn(renderer));
    if (!previous) return;
    Ref<MeshRenderer> copy = MakeCopy();
    copy->mesh = std::move(previous);
    copy->GetObject()->SetActive(true);
    StartRoutine(copy.Get(), FadeOut(copy));
}

Routine AreaHighlight::FadeIn(Ref<MeshRenderer> shown) {
    for (float share = 0; share < 1; share += Time::Delta() * 8) {
        shown->color.a = share;
        co_await NextFrame();
    }
    shown->color.a = 1;
}

Routine AreaHighlight::FadeOut(Ref<MeshRenderer> copy) {
    for (float share = 0; share < 1; share += Time::Delta() * 3) {
        copy->color.a = 1 - share;
        co_await NextFrame();
    }
    Destroy(copy->GetObject());
}
