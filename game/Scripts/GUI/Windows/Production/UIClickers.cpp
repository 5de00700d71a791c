#include "game/Scripts/GUI/Windows/Production/UIClickers.h"

#include "game/Scripts/GUI/Cells/DragItemPrefab.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/GUI/GroupLayoutPool.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/User/Player.h"

void UIClickers::InitReciept(const Recipes& recipes) {
    if (recipes.size() != 1 || recipes[0]->Components.empty()) {
        return UIProduceInterface::InitReciept(recipes);
    }
    const SharedItem& food = recipes[0]->Components.front();
    auto cell = RecieptItems->Cell<DragItemPrefab>(0);
    cell->Init(IconOf(food->Data()->icon), Target()->EntityData()->Category(), food->Count,
               Player::Current()->Items->ItemCount(food->id()), food->id(), true);
}
