#pragma once

#include "game/Scripts/GUI/Cells/DragItemPrefab.h"

// Loses its colour while the player has none of the item, and shows that it can be bought.
class ColorDragItem : public DragItemPrefab {
public:
    using DragItemPrefab::Init;

    Ref<Image> ruby;

    void Fields(FieldVisitor& fields) override;
    void Init(int id) override;
    void Init(int id, int count, int need, bool showCount) override;

private:
    void ShowOwned(int id);
};
