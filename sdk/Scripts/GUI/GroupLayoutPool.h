#pragma once

#include <vector>

#include "engine/scene/SceneObject.h"

class FieldVisitor;

// Elements of a layout group, copied from a template and used again.
class GroupLayoutPool : public Component {
public:
    Ref<SceneObject> elementPrefab;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;

    // Past the end a new one, or none without `recreate`.
    SceneObject* getElement(int number, bool recreate = true, bool isActive = true);
    // The same, by the component that the template has.
    template <class T>
    Ref<T> Cell(int number) {
        return getElement(number)->GetComponent<T>();
    }
    SceneObject* InstantiateElement(bool isActive = true);
    void DestroyElement(SceneObject* element);
    void Clear();
    const std::vector<Ref<SceneObject>>& ActiveElements() const { return activeElements; }

private:
    std::vector<Ref<SceneObject>> activeElements;
    std::vector<Ref<SceneObject>> stack;
};
