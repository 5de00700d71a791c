#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "sdk/Scripts/Entities/Components/ComponentBase.h"
#include "sdk/Scripts/Entities/Components/ComponentDataBase.h"
#include "sdk/Scripts/Entities/Components/ComponentSettingsBase.h"

class Animator;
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
    const AnimState* Find(EntityState state) const;
};

// One handle on all animators of an entity's view. Without a view every call does nothing.
class ComponentAnimatorData : public ComponentDataBase<ComponentAnimator, ComponentAnimatorSettings> {
public:
    // The main one, or none.
    Animator* animator() const;
    float AnimationLength() const;
    float TimeTillAnimationEnd() const;
    void SwitchToState(std::string_view name);
    // Restarts the current state at a share of its length.
    void SetPosition(float position);
    bool HasParameter(std::string_view name) const;
    void SetTrigger(std::string_view name);
    void ResetTrigger(const std::vector<std::string>& names);
    void SetFloat(std::string_view name, float value);
    void SetInteger(std::string_view name, int value);
    void SetBool(std::string_view name, bool value);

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
