#include "game/Scripts/GUI/Cells/NewItemsPrefab.h"

#include "engine/interface/Label.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Examples/Database/ItemDatabase.h"

void NewItemsPrefab::Show(const DatabaseEntry* row, bool isGoods, const std::string& count) {
    myId = row->id;
    isItem = isGoods;
    showHint = true;
    SetImage(row->icon);
    countText->GetObject()->SetActive(!count.empty());
    countText->text = count;
}

void NewItemsPrefab::InitItem(int id) {
    Show(ItemDatabase::instance()->Item(id), true, "");
}

void NewItemsPrefab::InitEntity(int id) {
    Show(EntityDatabase::instance()->Item(id), false, "");
}

void NewItemsPrefab::Init(int id, int count) {
    Show(EntityDatabase::instance()->Item(id), false, "+" + std::to_string(count));
}
