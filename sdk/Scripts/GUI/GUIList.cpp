#include "sdk/Scripts/GUI/GUIList.h"

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"

void GUIList::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("cellTemplate", cellTemplate);
}

void GUIList::RefreshList(int amount) {
    Clear(amount);
    while (count() < amount) AddItemObject(true);
}

void GUIList::Clear(int amount) {
    for (int i = 0; i < count(); ++i) Item(i)->GetObject()->SetActive(i < amount);
}

GUIItem* GUIList::AddItemObject(bool isActive) {
    SceneObject* object = cellTemplate->Copy();
    object->SetActive(false);
    object->SetParent(GetObject(), Keep::Local);
    object->SetLocalPosition({});
    object->SetLocalScale(Vector3::One());
    auto item = object->GetComponent<GUIItem>();
    item->index = count();
    entries.emplace_back(item);
    object->SetActive(isActive);
    return item;
}

GUIItem* GUIList::getElement(int number, bool isActive) {
    return number < count() ? getHiddenElement(number, isActive) : AddItemObject(isActive);
}

GUIItem* GUIList::getHiddenElement(int number, bool isActive) {
    Item(number)->GetObject()->SetActive(isActive);
    return Item(number);
}

GUIItem* GUIList::GetItem(const Condition& condition, bool createIfNotExists) {
    for (const Ref<GUIItem>& item : entries) {
        if (condition ? !condition(item) : item->GetObject()->IsActive()) continue;
        item->GetObject()->SetSiblingIndex(GetObject()->ChildCount() - 1);
        item->GetObject()->SetActive(true);
        return item;
    }
    return createIfNotExists ? AddItemObject(true) : nullptr;
}

std::vector<GUIItem*> GUIList::ActiveItems() const {
    std::vector<GUIItem*> active;
    for (const Ref<GUIItem>& item : entries) {
        if (item->GetObject()->IsActive()) active.push_back(item);
    }
    return active;
}
