#include "sdk/Scripts/Quests/Steps/QuestLogicUseRecipe.h"

#include "engine/base/Fields.h"
#include "game/Scripts/GUI/SoaringText.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/Entities/Components/ComponentJobQueueData.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/Tools/JsonObject.h"

void QuestLogicUseRecipe::Fields(FieldVisitor& fields) {
    QuestLogicCounter::Fields(fields);
    fields("Item", Item)("Count", Count);
}

std::string QuestLogicUseRecipe::Autoname() const {
    return "Use Recipe: " + (Item ? Item->name : "null");
}

void QuestLogicUseRecipe::OnQuestBegin() {
    QuestLogicCounter::OnQuestBegin();
    producer = EntityDatabase::instance()->GetProducer(Item->id);
    ComponentJobQueueData::OnGlobalProduceEnqueue.Add(this, &QuestLogicUseRecipe::CheckBegin);
    ComponentJobQueueData::OnGlobalDropClaimed.Add(this, &QuestLogicUseRecipe::CheckTaken);
}

void QuestLogicUseRecipe::OnEnd() {
    ComponentJobQueueData::OnGlobalProduceEnqueue.Remove(this, &QuestLogicUseRecipe::CheckBegin);
    ComponentJobQueueData::OnGlobalDropClaimed.Remove(this, &QuestLogicUseRecipe::CheckTaken);
}

void QuestLogicUseRecipe::CheckBegin(ComponentJobQueueData*, SharedJob job) {
    if (job->AsItem == Item) Advance();
}

void QuestLogicUseRecipe::CheckTaken(ComponentJobQueueData*, SharedDrop drop) {
    if (drop->AsItem == Item && ++taken > progress) Advance();
}

JsonObject QuestLogicUseRecipe::Serialize() {
    JsonObject record = QuestLogicCounter::Serialize();
    record.Set("t", taken);
    return record;
}

void QuestLogicUseRecipe::Deserialize(const JsonObject& record) {
    QuestLogicCounter::Deserialize(record);
    taken = JSONHelper::Get(record, "t", 0);
}

std::optional<QuestLogic::Line> QuestLogicUseRecipe::GetObjectivesInfo() {
    return Line(this, Title("QuestUseRecipe", Item->name), progress, Count, Item->icon, GetItemHint(Item));
}

void QuestLogicUseRecipe::Show() {
    if (producer) return ShowObject(producer, true);
    if (auto message = SoaringText::instance()) message->Init(Language::Get("QuestProducerNotFound"));
}

std::string QuestLogicUseRecipe::GetObjectivesCorrect() const {
    return Item ? "" : "Item is not specified";
}
