#include "game/Scripts/GUI/MagicButtonAnim.h"

#include "engine/base/Fields.h"
#include "engine/interface/Image.h"
#include "engine/motion/Animator.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/Windows/Shop/ShopWindow.h"
#include "sdk/Scripts/GUI/GUIManager.h"

void MagicButtonAnim::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("homeIcon", homeIcon)("ShopImage", ShopImage);
}

void MagicButtonAnim::OnWake() {
    animator = ShopImage->GetComponent<Animator>();
}

void MagicButtonAnim::OnEnabled() {
    GUIManager::OnWindowClosed().Add(this, &MagicButtonAnim::OnWindowClosed);
    Play("start");
}
void MagicButtonAnim::OnDisabled() {
    GUIManager::OnWindowClosed().Remove(this, &MagicButtonAnim::OnWindowClosed);
}

void MagicButtonAnim::OnWindowClosed(WindowBase* window) {
    if (dynamic_cast<ShopWindow*>(window)) Play("end");
}

void MagicButtonAnim::Play(const char* state) {
    if (animator) animator->Play(state, 0);
}

void MagicButtonAnim::SetSprite(bool isCurrent) {
    Play(isCurrent ? "start" : "end");
    ShopImage->GetObject()->SetActive(isCurrent);
    homeIcon->SetEnabled(!isCurrent);
}
