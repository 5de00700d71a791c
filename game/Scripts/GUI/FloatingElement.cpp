#include "game/Scripts/GUI/FloatingElement.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Maths.h"
#include "engine/interface/RectangleNode.h"
#include "engine/motion/TweenAlpha.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Camera.h"
#include "game/Scripts/GUI/FloatingGUI.h"
#include "sdk/Scripts/GUI/WindowBase.h"

TargetElement::TargetElement(SceneObject* target, const Vector3& offset, Easing::EaseFunction easer)
    : Target(target), Offset(offset), Tweener(easer ? easer : Easing::linear) {
    auto widget = target ? target->GetComponent<RectangleNode>() : nullptr;
    if (!widget) return;
    Space = UISpace::ScreenSpace;
    Vector2 size = widget->Size();
    Vector2 share = Vector2(0.5f, 0.5f) - widget->pivot + Vector2(offset.x, offset.y) * 0.5f;
    Offset = Vector3(Vector2::Scale(size, share));
}

void FloatingElement::OnWake() {
    alphaTweener = Tween::Of<TweenAlpha>(GetObject());
    alphaTweener->duration = 0.2f;
    alphaTweener->from = 0;
    alphaTweener->to = 1;
}

void FloatingElement::OnEnabled() {
    alphaTweener->ResetToBeginning();
    alphaTweener->PlayForward();
}

const TargetElement& FloatingElement::GetTarget(int index) const {
    static const TargetElement nullTarget;
    if (Targets.empty()) return nullTarget;
    return Targets[std::size_t(std::clamp(index, 0, TargetCount() - 1))];
}

const TargetElement& FloatingElement::ShownTarget(int index) const {
    auto isShown = [](const TargetElement& target) { return target.Target->IsActiveInScene(); };
    const TargetElement* last = nullptr;
    for (const TargetElement& target : Targets) {
        if (!isShown(target)) continue;
        last = &target;
        if (index-- <= 0) break;
    }
    return last ? *last : GetTarget(index);
}

void FloatingElement::SetCurrentTarget(float value) {
    currentTarget = Maths::Clamp(value, 0.0f, float(std::max(TargetCount() - 1, 0)));
}

void FloatingElement::Set(SceneObject* target, const Vector3& offset, Easing::EaseFunction easer) {
    auto window = target && target->GetComponent<RectangleNode>() ? target->GetComponentInParent<WindowBase>()
                                                                  : nullptr;
    if (window) {
        GetObject()->SetParent(window->GetObject()->GetParent(), Keep::Local);
        GetObject()->SetSiblingIndex(window->GetObject()->SiblingIndex() + 1);
    }
    Targets.clear();
    Add(target, offset, easer);
}

void FloatingElement::Add(SceneObject* target, const Vector3& offset, Easing::EaseFunction easer) {
    Targets.emplace_back(target, offset, easer);
}

void FloatingElement::Show() {
    OnShow();
    alphaTweener->onFinished.Clear();
    alphaTweener->PlayForward();
}

void FloatingElement::Hide() {
    OnHide();
    Despawn();
}

Vector2 FloatingElement::GetPosition(const TargetElement& target, const RectangleNode& uiTarget) {
    WidgetFrame frame = uiTarget.Frame();
    if (target.Space == UISpace::ScreenSpace) {
        auto widget = target.Target->GetComponent<RectangleNode>();
        return frame.FromScreen(widget->Frame().origin) + Vector2(target.Offset);
    }
    const Camera* camera = Camera::Main();
    if (!camera) return {};
    return frame.FromScreen(Vector2(camera->WorldToScreen(target.Target->Position() + target.Offset)));
}

void FloatingElement::UpdateLate() {
    std::erase_if(Targets, [](const TargetElement& target) { return !target.Target; });
    if (Targets.empty()) return FloatingGUI::CheckUnused();
    const RectangleNode& parent = *RectangleNode::Of(GetObject()->GetParent());
    SetCurrentTarget(currentTarget);
    int index = int(std::floor(currentTarget));
    const TargetElement& left = ShownTarget(index);
    const TargetElement& right = ShownTarget(index + 1);
    float mix = currentTarget - float(index);
    Vector2 from = GetPosition(left, parent), to = GetPosition(right, parent);
    OnUpdate(left, right, mix);
    GetObject()->SetLocalPosition({left.Tweener(from.x, to.x, mix), left.Tweener(from.y, to.y, mix), 0});
}
