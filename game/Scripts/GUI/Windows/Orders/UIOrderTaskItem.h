#pragma once

#include "game/Scripts/GUI/Cells/ClickableItemPrefab.h"

// Goods that an order asks for.
class UIOrderTaskItem : public ClickableItemPrefab {
public:
    // On the mark that says there are enough.
    Ref<TweenScale> checkMarkScaleTweener;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    // The marks appear one after the other.
    void Set(int position, int id, int have, int need, const Sprite* icon);
};
