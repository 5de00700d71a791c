#include "sdk/Scripts/Bubbles/Bubbles.h"

#include "engine/base/Fields.h"
#include "engine/view/Sprite.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"

namespace {
Ref<Bubbles> instance;
}

void Bubbles::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("Icons", Icons);
}

void Bubbles::OnWake() {
    instance = this;
}

const Sprite* Bubbles::GetSprite(::Icons icon) {
    return instance ? Extensions::Get(instance->Icons, int(icon)) : nullptr;
}
