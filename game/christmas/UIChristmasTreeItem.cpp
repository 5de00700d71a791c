#include "game/christmas/UIChristmasTreeItem.h"

#include "game/Scripts/GUI/Windows/UIReceipeHint.h"
#include "sdk/Examples/Database/ItemCraftData.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"
#include "sdk/Scripts/User/Player.h"

void UIChristmasTreeItem::Init(const Recipe& decoration) {
    const ItemData* item = decoration->Product->Data();
    receipeCraftData = decoration;
    DragItemPrefab::Init(item->icon, EntityCategory::None, true, true, item->id, true);
    Draggable = Player::Current()->Items->ItemCount(item->id) > 0;
    // Without the lock, which stands for a level.
    DragItemPrefab::Discolor(Draggable);
}

void UIChristmasTreeItem::ShowHint() {
    auto* hint = showHint ? GUIManager::GetWindow<UIReceipeHint>() : nullptr;
    if (!hint) return;
    const SharedItem& decoration = receipeCraftData->Product;
    hint->Init(decoration->id(), Extensions::CapitalLocalize(decoration->name()), -1,
               receipeCraftData->Components, true);
}
