#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "engine/base/Quaternion.h"
#include "engine/scene/Component.h"

class Animator;
class Sprite;

// Whatever animations have done to its object and those below, all is as at first when they appear again.
class AnimatorResetter : public Component {
public:
    // The first one below when none is given.
    Ref<::Animator> Animator;

    void Fields(FieldVisitor& fields) override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    // Of an object and its children.
    struct TransformState {
        Vector3 Position;
        Vector3 Scale;
        Quaternion Rotation;
        bool Enabled;
        // Of a renderer, which may have shown nothing.
        std::optional<const Sprite*> UsedSprite;
        std::optional<float> Order;
        std::vector<TransformState> Substates;

        explicit TransformState(const SceneObject& object);
        void Restore(SceneObject& object, bool isRoot) const;
    };

    std::unique_ptr<TransformState> cache;
};
