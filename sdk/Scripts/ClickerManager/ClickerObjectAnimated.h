#pragma once

#include <string>

#include "engine/scene/Routine.h"
#include "sdk/Scripts/ClickerManager/ClickerObject.h"
#include "sdk/Scripts/Tools/Pair.h"

class Animator;
class Skeleton;

// A model that moves now and then, and once more when it is tapped.
class ClickerObjectAnimated : public ClickerObject {
public:
    // Seconds between two idle movements.
    FloatPair AnimationChangeTimer{3, 5};
    // Seconds that the movement of a tap takes.
    float DestroyTimeout = 1;
    std::string SpawnAnims;
    std::vector<std::string> IdleAnims{"Idle"};
    std::vector<std::string> ClickAnims{"Click"};
    // Found below the object when neither is authored.
    Ref<Animator> animator;
    Ref<Skeleton> skeleton;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnInit() override;
    void OnCollected() override;
    void Reset() override;

private:
    void FindParts();
    Routine Idle();
};
