#include "engine/interface/WidgetGroup.h"

#include "engine/base/Fields.h"
#include "engine/base/Time.h"
#include "engine/scene/SceneObject.h"

void WidgetGroup::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("alpha", alpha)("usable", usable)("catchesPointer", catchesPointer);
}

void WidgetGroup::IgnoreQuickTap() {
    clickableFrom = Time::Now() + 0.35;
}

bool WidgetGroup::IsUsable(const SceneObject* object) {
    for (; object; object = object->GetParent()) {
        auto group = object->GetComponent<WidgetGroup>();
        if (group && group->IsEnabled() && !group->usable) return false;
    }
    return true;
}

bool WidgetGroup::IsClickable(const SceneObject* object) {
    for (; object; object = object->GetParent()) {
        auto group = object->GetComponent<WidgetGroup>();
        if (group && group->IsEnabled() && Time::Now() < group->clickableFrom) return false;
    }
    return true;
}
