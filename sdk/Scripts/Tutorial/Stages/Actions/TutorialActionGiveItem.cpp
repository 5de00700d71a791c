#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionGiveItem.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/User/Player.h"

void TutorialActionGiveItem::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("AddMode", AddMode)("Items", Items)("Display", Display);
}

void TutorialActionGiveItem::Begin() {
    PlayerItems& items = *Player::Current()->Items;
    SceneObject* source = Extensions::First(AllViews());
    ItemList wanted = PlayerItems::SumUp(Items);
    if (AddMode) {
        items.AddItems(wanted, source, StatisticTag::TUTORIAL, ProcessMethod::NoCheck, Display);
        return Complete();
    }
    ItemList taken;
    for (const SharedItem& item : wanted) {
        int count = std::min(item->Count, items.ItemCount(item->id()));
        if (count > 0) taken.push_back(Item::Make(item->Data(), count));
    }
    items.RemoveItems(taken, source, StatisticTag::TUTORIAL);
    Complete();
}
