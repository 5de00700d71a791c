#include "game/Scripts/GUI/Windows/UIReceipeHint.h"

#include "engine/base/Fields.h"
#include "engine/interface/Label.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/ItemPrefab.h"
#include "sdk/Examples/Database/ItemCraftData.h"
#include "sdk/Scripts/GUI/GUIList.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"
#include "sdk/Scripts/User/Player.h"

void UIReceipeHint::Fields(FieldVisitor& fields) {
    HintBase::Fields(fields);
    fields("countText", countText)("timeText", timeText);
}

void UIReceipeHint::Init(const ItemCraftData* receipe) {
    if (!receipe) return;
    Init(receipe->Product->id(), Extensions::CapitalLocalize(receipe->Product->name()), receipe->Time,
         receipe->Components, false);
}

void UIReceipeHint::Init(int itemId, const std::string& title, int time, const ItemList& items,
                         bool hideOwned) {
    if (!IsOpened() && !Open()) return;
    titleText->GetObject()->SetActive(!title.empty());
    titleText->text = title;
    timeText->GetObject()->SetActive(time > 0);
    timeText->text = Clocks::SecToTime(time);
    componentsItems->Clear();
    for (std::size_t i = 0; i < items.size(); ++i) {
        auto cell = componentsItems->Cell<ItemPrefab>(int(i));
        if (hideOwned || items[i]->id() == Item::CoinID()) {
            cell->Init(items[i]->id(), std::to_string(items[i]->Count));
        } else {
            cell->Init(items[i]);
        }
    }
    countText->text = std::to_string(Player::Current()->Items->ItemCount(itemId));
    SetPosition();
}
