#pragma once

#include <vector>

#include "engine/scene/Component.h"

class FieldVisitor;
class SceneObject;

// Elements of a layout group, copied from a template and used again.
class GroupLayoutPool : public Component {
public:
    Ref<SceneObject> elementPrefab;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;

    // Past the end a new one, or none without `recreate`.
    SceneObject* getElement(int number, bool recreate = true, bool isActive = true);
    SceneObject* InstantiateElement(bool isActive = true);
    void DestroyElement(SceneObject* element);
    void Clear();
    const std::vector<Ref<SceneObject>>& ActiveElements() const { return activeElements; }

private:
    std::vector<Ref<SceneObject>> activeElements;
    std::vector<Ref<SceneObject>> stack;
};
