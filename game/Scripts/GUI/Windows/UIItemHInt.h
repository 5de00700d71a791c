#pragma once

#include "game/Scripts/GUI/Windows/HintBase.h"
#include "sdk/Scripts/Items/Item.h"

class Button;
class EntityData;

// What an item or a building is, and where the item is made.
class UIItemHInt : public HintBase {
public:
    Ref<Label> descriptionText;
    Ref<Button> ShowButton;

    UIItemHInt() : HintBase(-280) {}
    void Fields(FieldVisitor& fields) override;

    void Init(const SharedItem& item);
    void Init(const EntityData* entity);
    void ShowItem(const SharedItem& item);
    // The button tells of whatever the cell's field holds when it is tapped.
    static void ShowOnTap(Component* cell, Button* button, const SharedItem& item);

private:
    void Show(const std::string& name, bool isDescribed);
};
