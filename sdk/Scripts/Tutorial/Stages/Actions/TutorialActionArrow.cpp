#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionArrow.h"

#include <cmath>

#include "engine/base/Fields.h"
#include "game/Scripts/GUI/FloatingGUI.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"

void TutorialActionArrow::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("ArrowMode", ArrowMode)("Side", Side)("ArrowRotation", ArrowRotation);
}

TutorialActionArrow* TutorialActionArrow::Set(Mode mode, const Vector3& side, float rotation) {
    ArrowMode = mode;
    Side = side;
    ArrowRotation = rotation;
    return this;
}

void TutorialActionArrow::Begin() {
    using namespace Easing;
    std::vector<Ref<SceneObject>> entities = TargetViews(), widgets = LivingUITargets();
    SceneObject* entity = Extensions::First(entities);
    SceneObject* widget = Extensions::First(widgets);
    FloatingGUI::Hide(PointerOwner());
    switch (ArrowMode) {
        case Mode::FirstEntity:
            FloatingGUI::ArrowShow(PointerOwner(), Extensions::First(LivingTargets()), Side, ArrowRotation);
            break;
        case Mode::FirstUI:
            FloatingGUI::ArrowShow(PointerOwner(), widget, Side, ArrowRotation);
            break;
        case Mode::UI2Entity:
            AddStop(widget, easeInOutBack);
            for (SceneObject* one : entities) AddStop(one, easeInOutCirc);
            break;
        case Mode::Entity2UI:
            AddStop(entity, easeInOutBack);
            for (SceneObject* one : widgets) AddStop(one, nullptr);
            break;
        case Mode::Hide:
            break;
        case Mode::UIs:
            for (SceneObject* one : widgets) AddStop(one, easeInOutBack);
            break;
        case Mode::Entities:
            for (SceneObject* one : entities) AddStop(one, easeInOutCirc);
            break;
        case Mode::SwapClear:
            AddStop(widget, easeInOutBack);
            // Back and forth across the entity, and down.
            for (int i = 0; i < 5; ++i) {
                float angle = float(i) * Maths::PI;
                float swing = angle - Maths::PI / 4;
                AddStop(entity, easeInOutCirc,
                        {std::cos(swing) * Side.x, std::cos(angle / 5) * Side.y, std::sin(swing) * Side.z});
            }
            break;
    }
    Complete();
}

void TutorialActionArrow::AddStop(SceneObject* target, Easing::EaseFunction easing, const Vector3& offset) {
    FloatingGUI::HandAppend(PointerOwner(), target, easing, offset);
}
