#include "sdk/Scripts/Entities/Behaviours/Clearable/ClearableObjectItem.h"

#include "engine/base/Fields.h"
#include "engine/motion/Animator.h"
#include "engine/world/BoxCollider.h"

void ClearableObjectItem::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("anims", anims)("Collider", Collider)("DamagePerSecond", DamagePerSecond);
}

void ClearableObjectItem::OnEnabled() {
    if (Collider) Collider->SetEnabled(false);
}

void ClearableObjectItem::SetState(ClearState value) {
    if (value == state) return;
    ClearState before = std::exchange(state, value);
    AnimatorName look{std::string(NameOf(value))};
    if (anims && anims->HasState(look, 0)) anims->Play(look, 0);
    OnStateChanged(this, before, value);
}
