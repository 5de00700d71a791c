#include "game/Scripts/GUI/MagicButtonAnim.h"

#include "engine/base/Fields.h"
#include "engine/interface/Image.h"
#include "engine/motion/Animator.h"
#include "engine/scene/SceneObject.h"

void MagicButtonAnim::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("homeIcon", homeIcon)("ShopImage", ShopImage);
}

void MagicButtonAnim::OnWake() {
    animator = ShopImage->GetComponent<Animator>();
}

void MagicButtonAnim::Play(const char* state) {
    if (animator) animator->Play(state, 0);
}

void MagicButtonAnim::SetSprite(bool isCurrent) {
    Play(isCurrent ? "start" : "end");
    ShopImage->GetObject()->SetActive(isCurrent);
    homeIcon->SetEnabled(!isCurrent);
}
