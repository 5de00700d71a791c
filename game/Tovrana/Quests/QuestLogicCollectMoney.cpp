#include "game/Tovrana/Quests/QuestLogicCollectMoney.h"

#include "engine/base/Numbers.h"
#include "game/Scripts/GUI/SoaringText.h"
#include "game/Scripts/GUI/Windows/Shop/ShopWindow.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/Entities/Behaviours/EntityProducer.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"
#include "sdk/Scripts/User/Player.h"

namespace {

std::shared_ptr<ItemCraftData> RecipeOf(const EntityBase* entity, const ItemData* item) {
    auto* settings = entity->EntityData()->GetSettings<ComponentJobQueueSettings>();
    return settings ? settings->GetRecipe(item) : nullptr;
}

std::vector<EntityProducer*> FindProducers(const ItemData* item) {
    return Player::Current()->Entities->GetEntities<EntityProducer>(
        [item](EntityBase* entity) { return RecipeOf(entity, item) != nullptr; });
}

}  // namespace

// ---- The objective ----

void ObjectiveMoney::Fields(FieldVisitor& fields) {
    Objective::Fields(fields);
    fields("Koef", Koef);
}

void ObjectiveMoney::Generate(const ItemData* item) {
    std::vector<EntityProducer*> producers = FindProducers(item);
    int sum = 0;
    for (const EntityProducer* producer : producers) sum += RecipeOf(producer, item)->Product->Count;
    Progress = 0;
    Required = RoundUp(Koef * float(sum) * 0.01f) * 100;
    ClickCount = RoundUp(Koef * float(producers.size()));
}

JsonObject ObjectiveMoney::Serialize() {
    JsonObject record = Objective::Serialize();
    record.Set("p", Progress);
    record.Set("m", Required);
    record.Set("c", ClickCount);
    return record;
}

void ObjectiveMoney::Deserialize(const JsonObject& record) {
    Objective::Deserialize(record);
    Progress = JSONHelper::Get(record, "p", 0);
    Required = JSONHelper::Get(record, "m", 0);
    ClickCount = JSONHelper::Get(record, "c", -1);
    if (ClickCount > 0) return;
    ClickCount = RoundUp(Koef * float(Player::Current()->Entities->GetEntities<EntityProducer>().size()));
}

// ---- The step ----

void QuestLogicCollectMoney::Fields(FieldVisitor& fields) {
    QuestLogicOf::Fields(fields);
    fields("ItemType", ItemType)("RewardPerClick", RewardPerClick);
}

void QuestLogicCollectMoney::OnGenerate() {
    if (Obj()) Obj()->Generate(ItemType);
}

void QuestLogicCollectMoney::OnStart() {
    if (!CheckComplete())
        ::Player::Current()->Items->ItemsUpdatedEvent.Add(this, &QuestLogicCollectMoney::CheckChanged);
}

void QuestLogicCollectMoney::OnEnd() {
    ::Player::Current()->Items->ItemsUpdatedEvent.Remove(this, &QuestLogicCollectMoney::CheckChanged);
}

void QuestLogicCollectMoney::CheckChanged(int itemId, int change, StatisticTag) {
    if (itemId != ItemType->id || change < 0) return;
    Obj()->Progress += change;
    OnProgressUpdate();
    CheckComplete();
}

bool QuestLogicCollectMoney::CheckComplete() {
    if (Obj()->Progress < Obj()->Required) return false;
    Complete();
    return true;
}

ItemList QuestLogicCollectMoney::GetBonusReward() {
    return Obj() ? ItemHelper::Convert(RewardPerClick, float(Obj()->ClickCount)) : ItemList();
}

std::optional<QuestLogic::Line> QuestLogicCollectMoney::GetObjectivesInfo() {
    int required = Obj() ? Obj()->Required : 0;
    std::string text = Language::Get("QuestMoneyCollect",
                                     {Extensions::CapitalLocalize(ItemType->name), std::to_string(required)});
    return Line(this, text, Obj() ? Obj()->Progress : 0, Obj() ? required : 500, ItemType->icon,
                Language::Get(ItemType->name + "_info"));
}

void QuestLogicCollectMoney::Show() {
    if (!OwnerActions()) return;
    std::vector<EntityProducer*> producers = FindProducers(ItemType);
    if (producers.empty()) return ShopWindow::Show(EntityCategory::House);
    std::vector<EntityProducer*> ready = producers;
    std::erase_if(ready, [](const EntityProducer* producer) { return !producer->jobs->GotDrop(); });
    const std::vector<EntityProducer*>& shown = ready.empty() ? producers : ready;
    ShowObject(EntityList(shown.begin(), shown.end()), false);
    if (ready.empty()) SoaringText::Say(Language::Get("QuestMoneyNoTargets"));
}

std::string QuestLogicCollectMoney::GetObjectivesCorrect() const {
    return ItemType ? "" : "ItemType is not specified";
}
