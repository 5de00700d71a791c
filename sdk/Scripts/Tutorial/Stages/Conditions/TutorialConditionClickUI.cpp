#include "sdk/Scripts/Tutorial/Stages/Conditions/TutorialConditionClickUI.h"

#include "engine/base/Log.h"
#include "engine/interface/Button.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/Game/GameCamera.h"

void TutorialConditionClickUI::Begin() {
    for (const Ref<SceneObject>& object : LivingUITargets()) {
        if (!UIElement) UIElement = object->GetComponentInChildren<Button>(true);
    }
    if (!UIElement) return Log::Error("Can't find a button!");
    UIElement->onClick.Add(this, &TutorialConditionClickUI::Complete);
    GameCamera::Allow(this, GameCamera::Restrictions::None, {}, {UIElement->GetObject()});
}

void TutorialConditionClickUI::End() {
    if (UIElement) UIElement->onClick.Remove(this, &TutorialConditionClickUI::Complete);
    UIElement = nullptr;
    GameCamera::Disallow(this);
}
