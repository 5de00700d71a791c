#include "sdk/Scripts/GUI/GroupLayoutPool.h"

#include "engine/base/Fields.h"
#include "sdk/Scripts/GUI/GUIItem.h"

void GroupLayoutPool::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("elementPrefab", elementPrefab);
}

// A template that stands in the group is its first element.
void GroupLayoutPool::OnWake() {
    if (elementPrefab && elementPrefab->GetParent() == GetObject()) {
        elementPrefab->SetActive(false);
        stack.push_back(elementPrefab);
    }
}

SceneObject* GroupLayoutPool::getElement(int number, bool recreate, bool isActive) {
    if (number < int(activeElements.size())) return activeElements[std::size_t(number)];
    return recreate ? InstantiateElement(isActive) : nullptr;
}

SceneObject* GroupLayoutPool::InstantiateElement(bool isActive) {
    SceneObject* element = nullptr;
    if (stack.empty()) {
        element = elementPrefab->Copy();
        element->SetActive(false);
        element->SetParent(GetObject(), Keep::Local);
    } else {
        element = stack.back();
        stack.pop_back();
    }
    activeElements.emplace_back(element);
    element->SetSiblingIndex(GetObject()->ChildCount() - 1);
    element->SetLocalScale(Vector3::One());
    element->SetLocalRotation({});
    if (auto item = element->GetComponent<GUIItem>()) item->index = int(activeElements.size()) - 1;
    element->SetActive(isActive);
    return element;
}

void GroupLayoutPool::DestroyElement(SceneObject* element) {
    stack.emplace_back(element);
    std::erase(activeElements, element);
    element->SetActive(false);
}

void GroupLayoutPool::Clear() {
    while (!activeElements.empty()) DestroyElement(activeElements.front());
}
