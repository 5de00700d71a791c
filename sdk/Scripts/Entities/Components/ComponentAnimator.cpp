/*
 * Plays the animation that belongs to an entity's state. The settings hold the table of states and
 * check it against the prefab at init; the data object collects the animators when a view is
 * enabled and drops them when it is disabled. Without a view, commands do nothing and queries give
 * null, zero or false. Queries read the first animator only, while commands go to all of them.
 */
#include "sdk/Scripts/Entities/Components/ComponentAnimator.h"

#include "engine/base/Fields.h"
#include "engine/content/Content.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Scripts/Entities/EntityView.h"

void ComponentAnimatorSettings::AnimState::Fields(FieldVisitor& fields) {
    fields("Index", Index)("Name", Name);
}

void ComponentAnimatorSettings::Fields(FieldVisitor& fields) {
    ComponentSettingsBase::Fields(fields);
    fields("States", States);
}

void ComponentAnimatorSettings::OnInit() {
    auto* row = dynamic_cast<const EntityData*>(Data());
    if (!row || !row->prefab) return;
    std::vector<Animator*> models = row->prefab->GetComponentsInChildren<Animator>(true);
    // An animator without a controller has no states to play, so it doesn't count as a model here.
    std::erase_if(models, [](const Animator* model) { return !model->GetController(); });
    // One fault for the whole model, instead of one for each state. A row with no states needs no
    // animator.
    if (models.empty() && !States.empty()) {
        return Content::Fault(*row, "The model of \"" + row->name + "\" has no Animator with a controller");
    }
    for (const AnimState& state : States) {
        // It is enough that one animator knows the state, on any of its layers.
        auto has = [&state](const Animator* model) {
            int layer = 0;
            while (layer < model->LayerCount() && !model->HasState(state.Name, layer)) ++layer;
            // The search stops at the first layer that has the state. With two layers, ending at 2
            // means that neither has it.
            return layer < model->LayerCount();
        };
        if (std::ranges::any_of(models, has)) continue;
        Content::Fault(*row, "The model of \"" + row->name + "\" has no animation \"" + state.Name + "\"");
    }
}

// The first entry wins if a state is listed twice. The pointer leads into States, so it holds only
// while that list is unchanged.
const ComponentAnimatorSettings::AnimState* ComponentAnimatorSettings::Find(EntityState state) const {
    for (const AnimState& entry : States) {
        if (entry.Index == state) return &entry;
    }
    return nullptr;
}

Animator* ComponentAnimatorData::animator() const {
    return animators.empty() ? nullptr : animators.front().Get();
}

float ComponentAnimatorData::AnimationLength() const {
    return animator() ? animator()->StateLength() : 0;
}

float ComponentAnimatorData::TimeTillAnimationEnd() const {
    return animator() ? animator()->StateTimeLeft() : 0;
}

void ComponentAnimatorData::SwitchToState(AnimatorName name) {
    for (const Ref<Animator>& one : animators) {
        if (one && one->GetController()) one->Play(name);
    }
}

void ComponentAnimatorData::SetPosition(float position) {
    for (const Ref<Animator>& one : animators) {
        // Each animator restarts the state it is in itself, as their current states may differ.
        // Only layer 0 is moved.
        if (one && one->GetController()) one->Play(one->StateHash(), 0, position);
    }
}

bool ComponentAnimatorData::HasParameter(AnimatorName name) const {
    return animator() && animator()->HasParameter(name);
}

void ComponentAnimatorData::SetTrigger(AnimatorName name) {
    for (const Ref<Animator>& one : animators) {
        if (one) one->SetTrigger(name);
    }
}

void ComponentAnimatorData::ResetTrigger(const std::vector<std::string>& names) {
    for (const Ref<Animator>& one : animators) {
        for (const std::string& name : names) {
            if (one) one->ResetTrigger(name);
        }
    }
}

void ComponentAnimatorData::SetFloat(AnimatorName name, float value) {
    for (const Ref<Animator>& one : animators) {
        if (one) one->SetFloat(name, value);
    }
}

void ComponentAnimatorData::SetInteger(AnimatorName name, int value) {
    for (const Ref<Animator>& one : animators) {
        if (one) one->SetInteger(name, value);
    }
}

void ComponentAnimatorData::SetBool(AnimatorName name, bool value) {
    for (const Ref<Animator>& one : animators) {
        if (one) one->SetBool(name, value);
    }
}

void ComponentAnimatorData::OnViewEnable(EntityView* view) {
    ComponentDataCore::OnViewEnable(view);
    // Emptied first, so that enabling again without a disable in between doesn't list an animator
    // twice.
    animators.clear();
    for (Animator* found : view->GetObject()->GetComponentsInChildren<Animator>(true))
        animators.emplace_back(found);
}

void ComponentAnimatorData::OnViewDisable() {
    ComponentDataCore::OnViewDisable();
    animators.clear();
}

void ComponentAnimatorData::OnStateChanged(EntityState state) {
    if (!animator()) return;
    // A state without an entry leaves the current animation running.
    if (const ComponentAnimatorSettings::AnimState* entry = Settings()->Find(state))
        SwitchToState(entry->Name);
}
