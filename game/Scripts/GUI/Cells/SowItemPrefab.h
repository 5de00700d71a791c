#pragma once

#include "game/Scripts/GUI/Cells/ReceipeItem.h"

// What animals are fed, or the basket for what they have made.
class SowItemPrefab : public ReceipeItem {
public:
    using ReceipeItem::Init;

    // Holds the count.
    Ref<SceneObject> itemCountTransform;

    void Fields(FieldVisitor& fields) override;
    // For so many animals; with none of them it is grey.
    void Init(const Recipe& recipe, EntityCategory kind, int eaters);
    void Init(const Sprite* basket, EntityCategory kind, bool isActive);
    // Again, when the player has taken or used some meanwhile.
    void ShowOwned();
    void ShowHint() override;

private:
    // What the recipe eats first; -1 without a recipe.
    int resId = -1;
    // What the cell counts, and how much of it all of them eat; 0 when they eat nothing.
    int counted = -1;
    int need = 0;
};
