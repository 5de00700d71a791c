#include "sdk/Scripts/Quests/Steps/QuestLogicUseRecipe.h"

#include "engine/base/Fields.h"
#include "game/Scripts/GUI/SoaringText.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/Entities/Components/ComponentJobQueueData.h"
#include "sdk/Scripts/Localization/Language.h"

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
}

void QuestLogicUseRecipe::OnEnd() {
    ComponentJobQueueData::OnGlobalProduceEnqueue.Remove(this, &QuestLogicUseRecipe::CheckBegin);
}

void QuestLogicUseRecipe::CheckBegin(ComponentJobQueueData*, SharedJob job) {
    if (job->AsItem == Item) Advance();
}

std::optional<QuestLogic::Line> QuestLogicUseRecipe::GetObjectivesInfo() {
    return Line(this, Title("QuestUseRecipe", Item->name), progress, Count, Item->icon, GetItemHint(Item));
}

void QuestLogicUseRecipe::Show() {
    if (producer) return ShowObject(producer, true);
    SoaringText::Say(Language::Get("QuestProducerNotFound"));
}

std::string QuestLogicUseRecipe::GetObjectivesCorrect() const {
    return Item ? "" : "Item is not specified";
}
