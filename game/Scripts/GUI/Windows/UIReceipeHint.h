#pragma once

#include "game/Scripts/GUI/Windows/HintBase.h"
#include "sdk/Scripts/Items/Item.h"

class ItemCraftData;

// What a product is made of, and how long that takes.
class UIReceipeHint : public HintBase {
public:
    Ref<Label> countText;
    Ref<Label> timeText;

    UIReceipeHint() : HintBase(-250) {}
    void Fields(FieldVisitor& fields) override;

    void Init(const ItemCraftData* receipe);
    // Otherwise each ingredient shows how many the player has.
    void Init(int itemId, const std::string& title, int time, const ItemList& items, bool hideOwned);
};
