#include "engine/interface/WidgetGroup.h"

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"

void WidgetGroup::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("alpha", alpha)("usable", usable)("catchesPointer", catchesPointer)("isFree", isFree);
}

bool WidgetGroup::IsUsable(const SceneObject* object) {
    for (; object; object = object->GetParent()) {
        auto group = object->GetComponent<WidgetGroup>();
        if (group && group->IsEnabled() && !group->usable) return false;
    }
    return true;
}

bool WidgetGroup::IsClickable(const SceneObject* object) {
    bool isFree = false;
    for (; object; object = object->GetParent()) {
        auto group = object->GetComponent<WidgetGroup>();
        if (!group) continue;
        isFree = isFree || group->isFree;
        if (Time::Now() < group->clickableFrom || (!isFree && Time::Now() < group->payableFrom)) return false;
    }
    return true;
}
