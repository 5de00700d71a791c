#pragma once

#include <string>
#include <vector>

#include "engine/base/Static.h"
#include "engine/base/Vector3.h"
#include "engine/scene/Component.h"

class Label;
class SceneObject;

// A short text beside something.
class DropText : public Component {
public:
    static constexpr float RANDOM_OFFSET = 20;

    Ref<Label> dropText;

    // One that was put back, or a new copy.
    static DropText* Instantiate(SceneObject* dropTextPrefab);
    void Initialize(const std::string& text, SceneObject* go);
    // Back into the pool.
    void Destroy();

    void Fields(FieldVisitor& fields) override;
    void UpdateLate() override;

private:
    Ref<SceneObject> anchor;
    Vector3 randomOffset;
    inline static Static<std::vector<Ref<DropText>>> dropTextPool;
};
