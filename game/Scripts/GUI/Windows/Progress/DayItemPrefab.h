#pragma once

#include "game/Scripts/GUI/ItemPrefab.h"

class SpriteToggle;

// The reward of one day.
class DayItemPrefab : public ItemPrefab {
public:
    // On the cell of today.
    Ref<Image> currentDayImage;
    Ref<SpriteToggle> bg;
    Ref<Label> dayText;

    void Fields(FieldVisitor& fields) override;
    using ItemPrefab::Init;
    // Days count from 0. The last one stands out once it has come.
    void Init(const SharedItem& bonus, int day, int currentDay, bool isLast);
};
