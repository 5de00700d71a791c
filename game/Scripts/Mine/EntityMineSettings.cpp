#include "game/Scripts/Mine/EntityMineSettings.h"

#include "engine/base/Fields.h"
#include "engine/view/Sprite.h"
#include "game/Scripts/Mine/ToolLogic.h"
#include "game/Scripts/Mine/UIMineItem.h"
#include "game/Scripts/Mine/UIMineToolAnimation.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Examples/Database/TaskDatabase.h"
#include "sdk/Scripts/Quests/QuestInfo.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"

void EntityMineSettings::TypeBase::Fields(FieldVisitor& fields) {
    fields("Name", Name)("Weight", Weight);
}

void EntityMineSettings::BlockType::Fields(FieldVisitor& fields) {
    TypeBase::Fields(fields);
    fields("OreChanceMultiplier", OreChanceMultiplier)("Transparent", Transparent)("HP", HP);
    fields("Expand", Expand)("ExpandReduction", ExpandReduction)("Images", Images);
}

void EntityMineSettings::OreType::Fields(FieldVisitor& fields) {
    TypeBase::Fields(fields);
    fields("Type", Type)("DataID", DataID)("Image", Image)("Prefab", Prefab);
}

ItemList EntityMineSettings::OreType::GetItems() const {
    ItemList items;
    if (Type == RewardType::Fixed) {
        items.push_back(Item::Make(DataID, 1));
    } else if (const TaskData* row = TaskDatabase::instance()->Item(DataID)) {
        if (SharedQuest order = row->Generate()) {
            for (const SharedTask& task : order->tasks) items.push_back(task->Item());
            for (const SharedReward& reward : order->rewards) items.push_back(reward->Item());
        }
    }
    std::erase_if(items, [](const SharedItem& stack) { return !stack->Data(); });
    return items;
}

void EntityMineSettings::Tool::Fields(FieldVisitor& fields) {
    fields("Name", Name)("Item", Item)("Damage", Damage)("Placement", Placement);
    fields("ToolPrefab", ToolPrefab)("logic", logic);
}

const ItemData* EntityMineSettings::Tool::ItemData() const {
    return ItemDatabase::instance()->Item(Item);
}

EntityMineSettings::ToolLogic* EntityMineSettings::Tool::Logic() const {
    if (!_logic && logic.Type())
        _logic = std::shared_ptr<ToolLogic>(static_cast<ToolLogic*>(logic.Type()->create()), DestroyNow);
    // It may have served a copy of this tool.
    if (_logic) _logic->Settings = this;
    return _logic.get();
}

void EntityMineSettings::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("GridWidth", GridWidth)("GridHeight", GridHeight)("FloorLevel", FloorLevel);
    fields("TileTypes", TileTypes)("DamageFrames", DamageFrames)("OreTypes", OreTypes);
    fields("OreChance", OreChance)("Tools", Tools);
}

void EntityMineSettings::OnValidate() {
    for (std::size_t i = 0; i < TileTypes.size(); ++i) TileTypes[i].id = int(i);
    for (std::size_t i = 0; i < OreTypes.size(); ++i) OreTypes[i].id = int(i);
}

const EntityMineSettings::BlockType* EntityMineSettings::FindBlock(int id) const {
    return Extensions::IsInRange(TileTypes, id) ? &TileTypes[std::size_t(id)] : nullptr;
}

const EntityMineSettings::OreType* EntityMineSettings::FindOre(int id) const {
    return Extensions::IsInRange(OreTypes, id) ? &OreTypes[std::size_t(id)] : nullptr;
}
