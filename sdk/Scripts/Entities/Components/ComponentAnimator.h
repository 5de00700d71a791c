#pragma once

#include <string>
#include <vector>

#include "engine/motion/Animator.h"
#include "sdk/Scripts/Entities/Components/ComponentBase.h"
#include "sdk/Scripts/Entities/Components/ComponentDataBase.h"
#include "sdk/Scripts/Entities/Components/ComponentSettingsBase.h"

class ComponentAnimator;

// Which animation an entity type plays in which state.
class ComponentAnimatorSettings : public ComponentSettingsBase {
public:
    struct AnimState {
        EntityState Index = EntityState::NONE;
        std::string Name;
        void Fields(FieldVisitor& fields);
    };
    std::vector<AnimState> States;

    void Fields(FieldVisitor& fields) override;
    // Reports animations that the row's model doesn't have.
    void OnInit() override;
    const AnimState* Find(EntityState state) const;
};

// One handle on all animators of an entity's view. Without a view every call does nothing.
class ComponentAnimatorData : public ComponentDataBase<ComponentAnimator, ComponentAnimatorSettings> {
public:
    // The main one, or none.
    Animator* animator() const;
    float AnimationLength() const;
    float TimeTillAnimationEnd() const;
    void SwitchToState(AnimatorName name);
    // Restarts the current state at a share of its length.
    void SetPosition(float position);
    bool HasParameter(AnimatorName name) const;
    void SetTrigger(AnimatorName name);
    void ResetTrigger(const std::vector<std::string>& names);
    void SetFloat(AnimatorName name, float value);
    void SetInteger(AnimatorName name, int value);
    void SetBool(AnimatorName name, bool value);

    void OnViewEnable(EntityView* view) override;
    void OnViewDisable() override;
    void OnStateChanged(EntityState state) override;

private:
    std::vector<Ref<Animator>> animators;
};

class ComponentAnimator : public ComponentBase<ComponentAnimatorSettings, ComponentAnimatorData> {
public:
    std::string NameShort() const override { return "ANIM"; }
    std::string NameFull() const override { return "Animator"; }

protected:
    UpdateEvent Events() const override { return UpdateEvent::Noone; }
};
