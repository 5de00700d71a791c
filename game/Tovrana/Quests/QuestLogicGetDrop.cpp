#include "game/Tovrana/Quests/QuestLogicGetDrop.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Numbers.h"
#include "game/Scripts/Drops/ToolsDropper.h"
#include "game/Scripts/GUI/SoaringText.h"
#include "game/Scripts/GUI/Windows/Shop/ShopWindow.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Examples/Database/Quests/QuestActionsOrder.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Entities/EntityHelper.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Tools/RandomExtensions.h"
#include "sdk/Scripts/User/Player.h"

// ---- The objective ----

void QuestLogicGetDrop_Objective::Fields(FieldVisitor& fields) {
    Objective::Fields(fields);
    fields("Koef", Koef);
}

const SharedItem& QuestLogicGetDrop_Objective::Target() {
    if (!target) target = Item::Coins(1);
    return target;
}

void QuestLogicGetDrop_Objective::Generate(const ItemData* item) {
    if (!item) return;
    float dropped = 0;
    for (const DropSettings::KeyInfo& source : ToolsDropper::GetDropperInfo(item->id).Info) {
        if (!source.Entity) continue;
        SharedItem price = EntityHelper::Price(source.Entity);
        // Not every town has what costs gems.
        if (!price || price->Data() != ItemDatabase::instance()->basicCurrency) continue;
        auto placed = Player::Current()->Entities->GetEntities(source.Entity).size();
        dropped = 1 - (1 - dropped) * std::pow(1 - source.Chance, float(placed));
    }
    target = Item::Make(item, RoundUp(dropped * Koef));
}

JsonObject QuestLogicGetDrop_Objective::Serialize() {
    JsonObject record = Objective::Serialize();
    record.Set("i", Target()->Serialize());
    return record;
}

void QuestLogicGetDrop_Objective::Deserialize(const JsonObject& record) {
    Objective::Deserialize(record);
    if (auto saved = JSONHelper::Get<JsonObject>(record, "i")) target = std::make_shared<Item>(saved);
}

// ---- The step ----

void QuestLogicGetDrop::ItemLevelInfo::Fields(FieldVisitor& fields) {
    fields("Item", Item)("MinLevel", MinLevel);
}

bool QuestLogicGetDrop::ItemLevelInfo::CheckCondition() const {
    return ::Player::Current()->level() >= MinLevel;
}

void QuestLogicGetDrop::Fields(FieldVisitor& fields) {
    QuestLogicOf::Fields(fields);
    fields("PossibleItems", PossibleItems)("RewardPerItem", RewardPerItem);
}

void QuestLogicGetDrop::OnGenerate() {
    if (!Obj()) return;
    std::vector<const ItemData*> possible;
    for (const ItemLevelInfo& info : PossibleItems) {
        if (info.Item && info.CheckCondition()) possible.push_back(info.Item);
    }
    Obj()->Generate(Extensions::GetRandom(possible));
}

bool QuestLogicGetDrop::ShouldAbandon() {
    return !Obj()->Target()->Data() || Obj()->Target()->Count <= 0;
}

std::string QuestLogicGetDrop::GetObjectivesCorrect() const {
    bool hasItem = std::ranges::any_of(PossibleItems, &ItemLevelInfo::Item);
    return hasItem ? "" : "No item is specified";
}

void QuestLogicGetDrop::OnStart() {
    if (CheckCondition()) return Complete();
    ::Player::Current()->Items->ItemsUpdatedEvent.Add(this, &QuestLogicGetDrop::CheckItem);
}

void QuestLogicGetDrop::OnOwnerEnd() {
    PlayerItems* items = ::Player::Current()->Items;
    items->ItemsUpdatedEvent.Remove(this, &QuestLogicGetDrop::CheckItem);
    // When the town is left the stage begins anew later.
    QuestActions* stage = OwnerActions();
    if (!Obj() || (stage && stage->Orders && stage->Orders->IsBrokenOff())) return;
    items->RemoveItem(Obj()->Target(), nullptr, StatisticTag::QUEST);
}

bool QuestLogicGetDrop::CheckCondition() const {
    return ::Player::Current()->Items->CanRemoveItem(Obj()->Target());
}

void QuestLogicGetDrop::CheckItem(int itemId, int, StatisticTag) {
    if (itemId != Obj()->Target()->id()) return;
    OnProgressUpdate();
    if (CheckCondition()) Complete();
}

ItemList QuestLogicGetDrop::GetBonusReward() {
    return Obj() ? ItemHelper::Convert(RewardPerItem, float(Obj()->Target()->Count)) : ItemList();
}

std::optional<QuestLogic::Line> QuestLogicGetDrop::GetObjectivesInfo() {
    if (!Obj()) return std::nullopt;
    const SharedItem& target = Obj()->Target();
    return Line(this, Title("QuestGetDrop", target->name()),
                ::Player::Current()->Items->ItemCount(target->id()), target->Count, nullptr,
                Language::Get("QuestGetDrop_hint"));
}

void QuestLogicGetDrop::Show() {
    if (!Obj()) return;
    const RowList& droppers = ToolsDropper::GetDroppers(Obj()->Target()->Data());
    if (droppers.empty()) return Log::Warning("Not dropper entities found!");
    for (const EntityData* dropper : droppers) {
        EntityList placed = ::Player::Current()->Entities->GetEntities(dropper);
        if (placed.empty()) continue;
        SoaringText::Say(Language::Get("QuestGetDrop_show"));
        return ShowObject(placed, false);
    }
    SoaringText::Say(Language::Get("QuestGetDrop_buy", {Language::Get(droppers.front()->name)}));
    ShopWindow::Show(droppers.front()->Category());
}
