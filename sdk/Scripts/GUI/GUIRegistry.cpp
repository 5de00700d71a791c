#include "sdk/Scripts/GUI/GUIRegistry.h"

#include "engine/base/Log.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"

namespace {

Routine HideUnopened(GUIRegistry* registry, std::vector<Ref<GUIElementBase>> found) {
    co_await NextFrame();
    for (const Ref<GUIElementBase>& element : found) {
        if (element && !registry->IsOpened(element)) element->GetObject()->SetActive(false);
    }
}

}  // namespace

void GUIRegistry::InitElements(Component* parent, bool (*isOfKind)(GUIElementBase*)) {
    std::vector<Ref<GUIElementBase>> all;
    for (GUIElementBase* element : parent->GetObject()->GetComponentsInChildren<GUIElementBase>(true)) {
        if (!isOfKind(element)) continue;
        all.emplace_back(element);
        if (Find(element->GetClass())) {
            Log::Error("There is another GUI element of type " + element->GetClass().name);
        } else {
            existing.emplace_back(element);
            element->Initialize();
        }
        element->GetObject()->SetActive(true);
    }
    StartRoutine(parent, HideUnopened(this, all));
}

GUIElementBase* GUIRegistry::Find(const ClassInfo& type) const {
    for (const Ref<GUIElementBase>& element : existing) {
        if (element && &element->GetClass() == &type) return element;
    }
    return nullptr;
}

GUIElementBase* GUIRegistry::GetElement(const ClassInfo& type) const {
    GUIElementBase* element = Find(type);
    if (!element) Log::Error("GUI Element of type " + type.name + " not found!");
    return element;
}

bool GUIRegistry::IsOpened(const GUIElementBase* element) const {
    return Extensions::Contains(opened, element);
}

bool GUIRegistry::AddOpened(GUIElementBase* element) {
    if (IsOpened(element)) return false;
    opened.emplace_back(element);
    return true;
}

bool GUIRegistry::AddClosed(GUIElementBase* element) {
    return std::erase(opened, element) > 0;
}
