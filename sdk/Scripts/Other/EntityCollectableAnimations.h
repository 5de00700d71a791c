#pragma once

#include <optional>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

class EntityCollectable;
class ItemData;

// Shows the tool at work when something is taken away with it.
class EntityCollectableAnimations : public Component {
public:
    struct ItemAnimation {
        const ItemData* Data = nullptr;
        Ref<SceneObject> Prefab;

        void Fields(FieldVisitor& fields);
    };

    std::vector<ItemAnimation> Animations;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    // None for a tool without an animation.
    std::optional<Routine> OnCollect(EntityCollectable* entityCollectable);

private:
    Routine Show(Ref<EntityCollectable> target, Ref<SceneObject> prefab);
};
