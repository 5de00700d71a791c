#pragma once

#include "game/Scripts/GUI/Cells/ClickableItemPrefab.h"

class DatabaseEntry;

// Something that a new level brings.
class NewItemsPrefab : public ClickableItemPrefab {
public:
    using ClickableItemPrefab::Init;

    void InitItem(int id);
    void InitEntity(int id);
    // So many more may be built.
    void Init(int id, int count);

private:
    void Show(const DatabaseEntry* row, bool isGoods, const std::string& count);
};
