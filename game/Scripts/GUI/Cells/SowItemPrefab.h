#pragma once

#include "game/Scripts/GUI/Cells/ReceipeItem.h"

// What animals are fed, or the basket for what they have made.
class SowItemPrefab : public ReceipeItem {
public:
    using ReceipeItem::Init;

    // Holds the count.
    Ref<SceneObject> itemCountTransform;

    void Fields(FieldVisitor& fields) override;
    void Init(const Recipe& recipe, EntityCategory kind, bool isActive);
    void Init(const Sprite* basket, EntityCategory kind, bool isActive);
    void ShowHint() override;

private:
    // What the recipe eats first; -1 without a recipe.
    int resId = -1;
};
