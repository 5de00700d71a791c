#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionSpawnItem.h"

#include "engine/base/Fields.h"
#include "sdk/Scripts/ClickerManager/ItemObject.h"
#include "sdk/Scripts/Map/Map.h"

void TutorialActionSpawnItem::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("Item", Item)("Position", Position);
}

std::string TutorialActionSpawnItem::Autoname() const {
    std::string name = TutorialAction::Autoname();
    if (!Item || !Item->Data()) return name;
    return name + " " + Item->name() + " x " + std::to_string(Item->Count);
}

void TutorialActionSpawnItem::Begin() {
    ItemObject::Create(Item, Map::FindOpenGround(Position));
    Complete();
}
