#pragma once

#include <string>

#include "sdk/Scripts/Other/ShowEffects/BatchAnimatorBase.h"

class Animator;

// Its objects are there all the time and only change their animation.
class AnimSwitcher : public BatchAnimatorBase {
public:
    std::vector<Ref<Animator>> Targets;
    std::string OffAnim;
    std::string OnAnim;

    void Fields(FieldVisitor& fields) override;
    void OnEnabled() override { Play(OffAnim); }
    RoutineHandle Show() override;

private:
    void Play(const std::string& animation) const;
};
