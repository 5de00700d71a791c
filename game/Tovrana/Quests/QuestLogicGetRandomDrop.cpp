#include "game/Tovrana/Quests/QuestLogicGetRandomDrop.h"

#include "engine/base/Fields.h"
#include "engine/base/Random.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/Entities/Behaviours/EntityProducer.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/User/Player.h"

void QuestLogicGetRandomDrop::Fields(FieldVisitor& fields) {
    QuestLogic::Fields(fields);
    fields("ItemToGet", ItemToGet)("DropChance", DropChance);
}

void QuestLogicGetRandomDrop::OnQuestBegin() {
    EntityProducer::OnCollect.Add(this, &QuestLogicGetRandomDrop::OnCollect);
}

void QuestLogicGetRandomDrop::OnQuestEnd() {
    EntityProducer::OnCollect.Remove(this, &QuestLogicGetRandomDrop::OnCollect);
}

void QuestLogicGetRandomDrop::OnStart() {
    if (GetProgress() >= ItemToGet->Count) Complete();
}

int QuestLogicGetRandomDrop::GetProgress() const {
    return ::Player::Current()->Items->ItemCount(ItemToGet->id());
}

void QuestLogicGetRandomDrop::OnCollect(EntityProducer* producer) {
    // Enough of it may have come from elsewhere.
    if (GetProgress() < ItemToGet->Count) {
        if (Random::Value() > DropChance) return;
        ::Player::Current()->Items->AddItem(ItemToGet->id(), 1, producer->ViewGameObject(),
                                            StatisticTag::QUEST_RANDOM_DROP, ProcessMethod::NoCheck);
    }
    OnProgressUpdate();
    OnStart();
}

std::optional<QuestLogic::Line> QuestLogicGetRandomDrop::GetObjectivesInfo() {
    const ItemData* row = ItemToGet->Data();
    return Line(this, Language::Get("QuestGetRandomDrop") + ": " + Language::Get(row->name), GetProgress(),
                ItemToGet->Count, row->icon, Language::Get("QuestGetRandomDrop_hint"));
}

void QuestLogicGetRandomDrop::Show() {
    std::vector<EntityProducer*> producers = ::Player::Current()->Entities->GetEntities<EntityProducer>();
    std::vector<EntityProducer*> ready = producers;
    std::erase_if(ready, [](const EntityProducer* producer) { return !producer->IsReady(); });
    auto camera = GameCamera::instance();
    EntityProducer* nearest = camera->FindNearest(ready.empty() ? producers : ready);
    if (nearest) camera->ShowObject(nearest->ViewGameObject());
}

std::string QuestLogicGetRandomDrop::GetObjectivesCorrect() const {
    return ItemToGet && ItemToGet->Data() ? "" : "ItemToGet is not specified";
}
