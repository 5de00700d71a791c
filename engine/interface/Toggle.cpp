#include "engine/interface/Toggle.h"

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"

void Toggle::Fields(FieldVisitor& fields) {
    Pressable::Fields(fields);
    fields("isOn", isOn)("mark", mark)("group", group);
}

void Toggle::OnWake() {
    Pressable::OnWake();
    if (mark) mark->SetActive(isOn);
}

void Toggle::SetOn(bool value) {
    if (isOn == value) return;
    isOn = value;
    if (mark) mark->SetActive(isOn);
    if (isOn && group) {
        for (Toggle* other : group->GetComponentsInChildren<Toggle>(true)) {
            if (other != this && other->group == group) other->SetOn(false);
        }
    }
    onChange(isOn);
}

void Toggle::OnPointerClick(PointerEvent&) {
    if (IsUsable() && !(group && isOn)) SetOn(!isOn);
}
