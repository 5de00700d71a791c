#pragma once

#include <functional>
#include <vector>

#include "sdk/Scripts/GUI/GUIItem.h"

// Cells copied from a template below the list's own object. They are hidden instead of destroyed, and used
// again.
class GUIList : public Component {
public:
    using Condition = std::function<bool(GUIItem*)>;

    // An object with a GUIItem.
    Ref<SceneObject> cellTemplate;

    void Fields(FieldVisitor& fields) override;

    GUIItem* Item(int index) const { return entries.at(std::size_t(index)); }
    // Active and hidden ones.
    int count() const { return int(entries.size()); }
    // Exactly the first ones are active; missing ones are made.
    void RefreshList(int amount);
    // Past the end one new cell is made, whatever the distance.
    GUIItem* getElement(int number, bool isActive = true);
    // The same, of the class that the template has; none if it has another.
    template <class T>
    Ref<T> Cell(int number) {
        return dynamic_cast<T*>(getElement(number));
    }
    GUIItem* getHiddenElement(int number, bool isActive);
    GUIItem* AddItemObject(bool isActive = true);
    // The first that meets the condition, or a hidden one without it, becomes the last and active.
    GUIItem* GetItem(const Condition& condition = {}, bool createIfNotExists = true);
    template <class T>
    Ref<T> GetItem() {
        return GetItem()->template GetComponent<T>();
    }
    void Clear(int amount = 0);
    std::vector<GUIItem*> ActiveItems() const;

private:
    std::vector<Ref<GUIItem>> entries;
};
