#pragma once

#include "game/Scripts/GUI/Cells/ReceipeItem.h"

// One of the tree's decorations. Those that the player lacks stay in their cell.
class UIChristmasTreeItem : public ReceipeItem {
public:
    using ReceipeItem::Init;
    void Init(const Recipe& decoration);
    void ShowHint() override;
};
