#include "sdk/Scripts/Entities/EntityModeSwitcher.h"

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/scene/SceneObject.h"

void EntityModeSwitcher::ObjectArray::Fields(FieldVisitor& fields) {
    fields("Name", Name)("Objects", Objects);
}

void EntityModeSwitcher::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("mode", mode)("ModeObjects", ModeObjects);
}

void EntityModeSwitcher::SetMode(int value) {
    if (value == mode) return;
    mode = value;
    Refresh();
}

void EntityModeSwitcher::Refresh() {
    if (mode < 0 || mode >= int(ModeObjects.size())) {
        Log::Warning("Mode " + std::to_string(mode) + " is not specified.");
        return;
    }
    auto show = [](const ObjectArray& set, bool isActive) {
        for (std::size_t i = set.Objects.size(); i-- > 0;) {
            if (set.Objects[i]) set.Objects[i]->SetActive(isActive);
        }
    };
    for (const ObjectArray& set : ModeObjects) show(set, false);
    show(ModeObjects[std::size_t(mode)], true);
}
