#include "game/Scripts/FarmBarn/FarmBarnAnimator.h"

#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/motion/Animator.h"
#include "game/Scripts/FarmBarn/FarmBarnAnimatorsController.h"
#include "sdk/Scripts/Units/UnitPathMono.h"

void FarmBarnAnimator::OnWake() {
    Unit::OnWake();
    anim = GetObject()->GetComponentInChildren<Animator>(true);
    if (!appearance) appearance = GetObject()->GetComponentInChildren<UnitAppearance>(true);
}

void FarmBarnAnimator::SwitchToState(const std::string& name) {
    if (!anim || !anim->GetController()) return;
    if (anim->HasState(name)) {
        anim->Play(name);
    } else {
        Log::Warning("Animation with name " + name + " is not found");
    }
}

void FarmBarnAnimator::StartAnimation(FarmBarmAnimState state, int subState) {
    currentState = state;
    inProcess = true;
    if (!Owner) return;
    if (Owner->IsAnimal) {
        StartAnimalAnimation();
    } else {
        StartPlantAnimation(subState);
    }
}

void FarmBarnAnimator::StartPlantAnimation(int subState) {
    const std::string& plant = Owner->AnimatorName;
    if (currentState == FarmBarmAnimState::grow) {
        SwitchToState("grow_" + plant + "_" + std::to_string(subState));
    } else if (currentState == FarmBarmAnimState::ready) {
        SwitchToState("ready_" + plant);
    } else if (currentState == FarmBarmAnimState::harvest) {
        SwitchToState("harvest_" + plant);
    }
}

void FarmBarnAnimator::StartAnimalAnimation() {
    if (currentState == FarmBarmAnimState::grow) {
        anim->SetBool("IsHungry", false);
        anim->SetBool("IsReady", false);
        MoveAround(Owner->PathData ? &Owner->PathData->Path : nullptr);
    } else if (currentState != FarmBarmAnimState::idle) {
        StandStill(currentState == FarmBarmAnimState::harvest);
    }
}

void FarmBarnAnimator::StandStill(bool isHungry) {
    StopWalking();
    anim->SetBool("IsHungry", isHungry);
    anim->SetBool("IsReady", !isHungry);
    anim->SetTrigger("Idle" + std::to_string(Random::Range(1, 4)));
}

bool FarmBarnAnimator::TryStartAnimation(FarmBarmAnimState state, int subState) {
    if (currentState == state) return false;
    StartAnimation(state, subState);
    return true;
}

void FarmBarnAnimator::TryStartAnimation(int subState) {
    if (inProcess) StartAnimation(FarmBarmAnimState::grow, subState);
}

void FarmBarnAnimator::StopAnimation() {
    if (Owner && !Owner->IsAnimal && !inProcess) SwitchToState("idle");
}

void FarmBarnAnimator::MouseEnter(bool startJob) {
    FarmBarmAnimState state = startJob ? FarmBarmAnimState::grow : FarmBarmAnimState::harvest;
    inProcess = true;
    if (TryStartAnimation(state, 1) && !Owner->IsAnimal) Owner->StartGrowAnim(state, this);
}

float FarmBarnAnimator::GetSpeed() const {
    return Owner->speed;
}

const Unit::UnitList& FarmBarnAnimator::GetOthers() const {
    return Owner->Members();
}
