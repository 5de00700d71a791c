#include "sdk/Scripts/GUI/TabItem.h"

#include "engine/base/Fields.h"
#include "engine/interface/Button.h"
#include "engine/interface/Image.h"
#include "engine/interface/Label.h"
#include "engine/motion/Animator.h"
#include "engine/scene/SceneObject.h"

void TabItem::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("icon", icon)("tabImage", tabImage)("CountOfNew", CountOfNew)("myButton", myButton);
    fields("myAnimator", _myAnimator)("CatNo", CatNo)("active", active);
}

void TabItem::OnEnabled() {
    if (myButton) myButton->onClick.Add(this, &TabItem::OnClick);
}
void TabItem::OnDisabled() {
    if (myButton) myButton->onClick.Clear();
}

void TabItem::OnClick() {
    onClick(CatNo);
}

void TabItem::ShowBadge(int count) {
    if (!CountOfNew) return;
    CountOfNew->GetObject()->GetParent()->SetActive(count > 0);
    if (count > 0) CountOfNew->text = std::to_string(count);
}

void TabItem::Init(const Sprite* picture, int countOfNew, bool isActive, int category) {
    CatNo = category;
    ShowBadge(countOfNew);
    icon->sprite = picture;
    StartRoutine(this, Animate(isActive));
}

void TabItem::Init(const Sprite* picture, const std::string&, bool isActive, int category) {
    active = isActive;
    Init(picture, 0, isActive, category);
}

void TabItem::Reset(bool isActive, int countOfNew) {
    StartRoutine(this, Animate(isActive));
    if (countOfNew != -1) ShowBadge(countOfNew);
}

Routine TabItem::Animate(bool isActive) {
    co_await NextFrame();
    if (_myAnimator) _myAnimator->Play(isActive ? "Normal" : "Pressed");
    co_await NextFrame();
}
