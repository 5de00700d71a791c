#include "engine/interface/WidgetGroup.h"

#include "engine/base/Fields.h"
#include "engine/interface/PointerEvents.h"
#include "engine/scene/SceneObject.h"

void WidgetGroup::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("alpha", alpha)("usable", usable)("catchesPointer", catchesPointer);
}

bool WidgetGroup::IsUsable(const SceneObject* object) {
    for (; object; object = object->GetParent()) {
        auto group = object->GetComponent<WidgetGroup>();
        if (group && group->IsEnabled() && !group->usable) return false;
    }
    return true;
}

bool WidgetGroup::IsClickable(const SceneObject* object) {
    bool isCostly = false;
    for (; object; object = object->GetParent()) {
        for (const IPointerClick* tapped : object->GetComponents<IPointerClick>())
            isCostly = isCostly || tapped->IsCostly();
        auto group = object->GetComponent<WidgetGroup>();
        if (!group || !group->IsEnabled()) continue;
        if (Time::Now() < group->clickableFrom || (isCostly && Time::Now() < group->payableFrom))
            return false;
    }
    return true;
}
