#include "sdk/Scripts/Other/TapPasser.h"

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"

void TapPasser::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("Target", Target);
}

void TapPasser::OnTap() {
    if (!Target) return;
    for (const Ref<Component>& component : Target->Components()) {
        auto* clickable = dynamic_cast<IClickable*>(component.Get());
        if (clickable && clickable != this) return clickable->OnTap();
    }
}
