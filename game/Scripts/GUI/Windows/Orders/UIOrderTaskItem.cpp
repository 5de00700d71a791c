#include "game/Scripts/GUI/Windows/Orders/UIOrderTaskItem.h"

#include "engine/base/Fields.h"
#include "engine/motion/TweenScale.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Sprite.h"

void UIOrderTaskItem::Fields(FieldVisitor& fields) {
    ClickableItemPrefab::Fields(fields);
    fields("checkMarkScaleTweener", checkMarkScaleTweener);
}

void UIOrderTaskItem::OnWake() {
    ClickableItemPrefab::OnWake();
    checkMarkScaleTweener->method = TweenMethod::Linear;
}

void UIOrderTaskItem::Set(int position, int id, int have, int need, const Sprite* icon) {
    myId = id;
    showHint = true;
    SetImage(icon);
    ShowNeed(have, need);
    checkMarkScaleTweener->GetObject()->SetActive(have >= need);
    if (have < need) return;
    checkMarkScaleTweener->delay = float(position) * 0.1f + 0.15f;
    checkMarkScaleTweener->PlayFromStart(0.4f);
}
