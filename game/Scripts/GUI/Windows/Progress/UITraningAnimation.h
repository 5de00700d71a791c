#pragma once

#include <string>
#include <vector>

#include "engine/scene/Routine.h"
#include "sdk/Scripts/GUI/TraningAnimationEnum.h"
#include "sdk/Scripts/GUI/WindowBase.h"

class Animator;
class Button;
class Label;

// Shows how something is done. It can't be closed before the player has seen enough.
class UITraningAnimation : public WindowBase {
public:
    struct TraningAnimation {
        TraningAnimationEnum State = TraningAnimationEnum::FieldLogic;
        Ref<::Animator> Animator;
        std::string AnimationName = "Anim";
        void Fields(FieldVisitor& fields);
    };

    Ref<Button> OkButton;
    // Plays "off" and "on".
    Ref<Animator> okAnimator;
    // In the order of the enumeration.
    std::vector<TraningAnimation> animatorList;
    Ref<Label> titleText;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;

    void PlayAnim(TraningAnimationEnum anim, bool canSkip);
    // The player may close it now.
    void ResetOkButton();

protected:
    bool TryClose() override;
    void OnOpen() override;
    void OnClose() override;

private:
    Animator* currentAnimator() const { return currentState ? currentState->Animator.Get() : nullptr; }
    Routine ResetOkButtonTimed(Ref<Animator> animator);

    const TraningAnimation* currentState = nullptr;
};
