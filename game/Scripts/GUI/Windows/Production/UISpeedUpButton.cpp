#include "game/Scripts/GUI/Windows/Production/UISpeedUpButton.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/Windows/ITargetedWindow.h"
#include "sdk/Scripts/Entities/Components/iComponentData.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"

void UISpeedUpButton::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("index", index);
}

void UISpeedUpButton::OnWake() {
    for (SceneObject* object = GetObject(); object; object = object->GetParent()) {
        if (auto window = object->GetComponent<WindowBase>()) TargetWindows.emplace_back(window);
    }
}

void UISpeedUpButton::OnEnabled() {
    Visible.emplace_back(this);
    StartRoutine(this, Announce());
}

void UISpeedUpButton::OnDisabled() {
    std::erase(Visible, this);
    if (OnHide) OnHide();
}

// Its window counts as open, and knows what it is for, only when all of it is active.
Routine UISpeedUpButton::Announce() {
    co_await NextFrame();
    if (OnShow) OnShow();
}

UISpeedUpButton* UISpeedUpButton::Current() {
    auto highest = std::ranges::max_element(Visible, {}, [](const auto& button) { return button->index; });
    return highest == Visible.end() ? nullptr : highest->Get();
}

UISpeedUpButton::Entities UISpeedUpButton::GetTargets() const {
    for (auto window = TargetWindows.rbegin(); window != TargetWindows.rend(); ++window) {
        auto* targeted = dynamic_cast<ITargetedWindow*>(window->Get());
        if (!targeted || !(*window)->IsOpened()) continue;
        Entities targets = targeted->GetTargets();
        if (!targets.empty()) return targets;
    }
    return {};
}

bool UISpeedUpButton::GotTarget(const Entities& entities) {
    UISpeedUpButton* button = Current();
    if (!button) return false;
    Entities targets = button->GetTargets();
    return std::ranges::any_of(entities,
                               [&](EntityBase* entity) { return Extensions::Contains(targets, entity); });
}

bool UISpeedUpButton::GotTarget(const std::vector<iComponentData*>& components) {
    Entities entities;
    for (iComponentData* data : components) entities.push_back(data->Entity());
    return GotTarget(entities);
}
