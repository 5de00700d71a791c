#pragma once

#include <string>

#include "engine/base/Static.h"
#include "sdk/Scripts/Units/Unit.h"

class Animator;
class FarmBarnAnimatorsController;

enum class FarmBarmAnimState { grow, ready, harvest, idle };

// One plant or animal of a farm, which shows how far the work is. Animals walk while it lasts.
class FarmBarnAnimator : public Unit {
public:
    inline static Static<Event<FarmBarnAnimator*>> OnClick;

    Ref<FarmBarnAnimatorsController> Owner;
    FarmBarmAnimState currentState = FarmBarmAnimState::idle;
    // It takes part in the present change.
    bool inProcess = false;

    void OnWake() override;
    Vector3 myPosition() const { return GetObject()->Position(); }

    // Plants grow through the stages 1 to 3.
    void StartAnimation(FarmBarmAnimState state, int subState);
    // False when it is in that state already.
    bool TryStartAnimation(FarmBarmAnimState state, int subState);
    void TryStartAnimation(int subState);
    void StopAnimation();
    // The finger passes over it.
    void MouseEnter(bool startJob);

    float GetSpeed() const override;
    float GetHalfSize() const override { return 0.5f; }
    const UnitList& GetOthers() const override;

private:
    void SwitchToState(const std::string& name);
    void StandStill(bool isHungry);
    void StartPlantAnimation(int subState);
    void StartAnimalAnimation();

    Ref<Animator> anim;
};
