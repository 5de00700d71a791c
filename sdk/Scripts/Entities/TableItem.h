#pragma once

#include <memory>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Static.h"
#include "engine/scene/Component.h"
#include "sdk/Scripts/Game/IClickable.h"

class BoxCollider;
class EntityProduction;
class ItemTableController;
class Sprite;

// One icon of a table over a building. It is seen while it shows something.
class TableItem : public Component, public IClickable {
public:
    using Production = std::shared_ptr<EntityProduction>;

    inline static Static<Event<TableItem*>> OnClick;

    // Has pictures of its own, below.
    bool altered = false;
    std::vector<const Sprite*> CustomGrowthSprites;
    const Sprite* CustomDropSprite = nullptr;
    // The job or product that it shows.
    Production Drop;
    Ref<ItemTableController> Owner;

    void Fields(FieldVisitor& fields) override;
    void OnEnabled() override;
    void OnDisabled() override;

    bool CustomDrop() const { return altered && CustomDropSprite; }
    bool CustomGrowth() const { return altered && !CustomGrowthSprites.empty(); }
    // Whether it can be tapped.
    bool IsClickable() const { return isClickable; }
    void SetIsClickable(bool value);
    // Its size follows from its picture's.
    bool AutoScale() const { return autoScale; }
    void SetAutoScale(bool value) { autoScale = value; }

    // None hides it.
    void Set(const Sprite* picture);
    void Reset();
    // Hands the product to the player, if it is one that waits in the player's own town.
    bool TryClaim();
    void OnTap() override { OnClick(this); }

private:
    // A long press means the building.
    SceneObject* Entity(SceneObject* target, bool isLongPress);
    void FitCollider();

    static constexpr float targetScale = 0.4f;
    static constexpr float targetSize = 128;

    bool isClickable = false;
    bool autoScale = true;
    Ref<BoxCollider> collider;
};
