#include "game/Scripts/FarmBarn/FarmBarnAnimatorsController.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/interface/Pointer.h"
#include "game/Tovrana/Entities/Behaviours/EntityFarm.h"
#include "sdk/Scripts/Entities/EntityView.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"
#include "sdk/Scripts/Units/UnitPath.h"
#include "sdk/Scripts/Units/UnitPathMono.h"

namespace {

constexpr float fingerReach = 0.5f;
constexpr float firstPause = 0.5f;
constexpr float ringPause = 0.35f;

}  // namespace

void FarmBarnAnimatorsController::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("animators", animators)("IsAnimal", IsAnimal)("AnimatorName", AnimatorName);
    fields("PathData", PathData)("speed", speed);
}

// ---- Set-up ----

void FarmBarnAnimatorsController::OnWake() {
    View = GetObject()->GetComponentInParent<EntityView>();
    if (!View || !View->Entity) return;
    View->Entity->OnThisEntityVisibility.Add(this, &FarmBarnAnimatorsController::OnVisibility);
}

EntityFarm* FarmBarnAnimatorsController::Farm() const {
    return View ? dynamic_cast<EntityFarm*>(View->Entity.Get()) : nullptr;
}

void FarmBarnAnimatorsController::OnVisibility(EntityView*, bool isVisible) {
    if (isVisible) Event();
}

void FarmBarnAnimatorsController::Event() {
    auto queue = View->Entity->GetData<ComponentJobQueueData>();
    if (!queue) return Log::Error("Entity does not have ComponentJobQueueData");
    members.assign(animators.begin(), animators.end());
    for (const Ref<FarmBarnAnimator>& member : animators) member->Owner = this;
    queue->OnDropClaimed.Add(this, &FarmBarnAnimatorsController::OnDropUpdate);
    if (!IsAnimal) queue->OnProduceUpdate.Add(this, &FarmBarnAnimatorsController::OnProduceUpdate);
    queue->OnProduceFinish.Add(this, &FarmBarnAnimatorsController::OnProduceFinish);
    queue->OnProduceBegin.Add(this, &FarmBarnAnimatorsController::OnProduceBegin);
    if (IsAnimal) {
        for (const Ref<FarmBarnAnimator>& member : animators) {
            member->GetObject()->SetLocalPosition(GetYardPosition(member));
        }
    }
    if (SharedJob job = queue->GetCurrentJob()) {
        InProcessAll(FarmBarmAnimState::grow, true);
        OnProduceUpdate(queue, job);
    } else if (queue->GotDrop()) {
        InProcessAll(FarmBarmAnimState::ready, true);
        OnProduceFinish(queue, nullptr);
    }
}

Vector3 FarmBarnAnimatorsController::GetYardPosition(const FarmBarnAnimator* except) const {
    if (!PathData || PathData->Path.IsEmtpy()) {
        Vector3 size = View->Entity->GetData<ComponentMapObjectData>()->MapSize() * 0.4f;
        return {Random::Range(-size.x, size.x), 0, Random::Range(-size.z, size.z)};
    }
    Vector3 place;
    for (int tries = 0; tries < 5; ++tries) {
        place = PathData->Path.GetRandom()->GetRandomPoint(true, GetObject());
        bool isFree = std::ranges::all_of(animators, [&](const Ref<FarmBarnAnimator>& other) {
            return other == except || (other->GetObject()->LocalPosition() - place).SquaredLength() >= 0.8f;
        });
        if (isFree) break;
    }
    return place;
}

// ---- The farm's work ----

void FarmBarnAnimatorsController::InProcessAll(FarmBarmAnimState nextState, bool inProcess) {
    StopRoutines(this);
    for (const Ref<FarmBarnAnimator>& member : animators) {
        if (member->currentState != nextState) member->inProcess = inProcess;
    }
}

void FarmBarnAnimatorsController::ClearAll() {
    StopRoutines(this);
    for (const Ref<FarmBarnAnimator>& member : animators) member->StopAnimation();
}

void FarmBarnAnimatorsController::Change(FarmBarmAnimState state) {
    StopRoutines(this);
    StartRoutine(this, IsAnimal ? StartAnimation(state) : CheckAnimation(state));
}

void FarmBarnAnimatorsController::OnProduceBegin(ComponentJobQueueData* queue, SharedJob) {
    if (!queue->GotJob()) return;
    InProcessAll(FarmBarmAnimState::grow, false);
    ClearAll();
    Change(FarmBarmAnimState::grow);
}

void FarmBarnAnimatorsController::OnProduceUpdate(ComponentJobQueueData* queue, SharedJob job) {
    const auto& recipes = queue->Settings()->RecipeList;
    int length = recipes.empty() ? 0 : recipes.front()->Time;
    int stage = length > 0 ? 3 - (job->Timer() - 1) * 3 / length : 3;
    for (const Ref<FarmBarnAnimator>& member : animators) member->TryStartAnimation(std::clamp(stage, 1, 3));
}

void FarmBarnAnimatorsController::OnProduceFinish(ComponentJobQueueData*, SharedJob) {
    StopRoutines(this);
    for (const Ref<FarmBarnAnimator>& member : animators) member->StartAnimation(FarmBarmAnimState::ready, 1);
}

void FarmBarnAnimatorsController::OnDropUpdate(ComponentJobQueueData*, SharedDrop) {
    InProcessAll(FarmBarmAnimState::harvest, false);
    Change(FarmBarmAnimState::harvest);
}

// ---- How a change spreads ----

Routine FarmBarnAnimatorsController::CheckAnimation(FarmBarmAnimState state) {
    while (!Pointer::Fingers().empty()) {
        Vector3 finger = GameCamera::instance()->ScreenPointToNavCoord(Pointer::Position());
        for (const Ref<FarmBarnAnimator>& member : animators) {
            if (Vector3::Distance(member->myPosition(), finger) > fingerReach) continue;
            member->MouseEnter(state == FarmBarmAnimState::grow);
        }
        co_await NextFrame();
    }
    if (!animators.empty()) StartGrowAnim(state, animators.back());
}

void FarmBarnAnimatorsController::StartGrowAnim(FarmBarmAnimState state, FarmBarnAnimator* member) {
    StartRoutine(this, StartAnimation(state, member));
}

FarmBarnAnimatorsController::Rings FarmBarnAnimatorsController::Neighbors(
    const FarmBarnAnimator* member) const {
    auto distance = [member](const FarmBarnAnimator* other) {
        return Vector3::Distance(member->myPosition(), other->myPosition());
    };
    float reach = std::max(distance(animators.front()), distance(animators.back())) + 2.5f;
    Rings rings;
    rings.resize(std::size_t(reach));
    for (const Ref<FarmBarnAnimator>& other : animators) {
        auto ring = std::size_t(std::max(0.0f, std::ceil(distance(other)) - 1));
        if (other != member && ring < rings.size()) rings[ring].push_back(other);
    }
    return rings;
}

Routine FarmBarnAnimatorsController::StartAnimation(FarmBarmAnimState state, Ref<FarmBarnAnimator> member) {
    Rings rings = Neighbors(member);
    member->TryStartAnimation(state, 1);
    co_await Seconds(firstPause);
    for (const auto& ring : rings) {
        bool hasChanged = false;
        for (FarmBarnAnimator* other : ring) hasChanged |= other->TryStartAnimation(state, 1);
        if (hasChanged) {
            co_await Seconds(ringPause);
        } else {
            co_await NextFrame();
        }
    }
}

Routine FarmBarnAnimatorsController::StartAnimation(FarmBarmAnimState state) {
    for (const Ref<FarmBarnAnimator>& member : animators) {
        if (member->TryStartAnimation(state, 1)) {
            co_await Seconds(firstPause);
        } else {
            co_await NextFrame();
        }
    }
}
