#include "game/christmas/QuestLogicTreeCollect.h"

#include "engine/base/Fields.h"
#include "game/christmas/EntityChristmasTree.h"
#include "game/christmas/EntitySleds.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/User/Player.h"

void QuestLogicTreeCollect::Fields(FieldVisitor& fields) {
    QuestLogic::Fields(fields);
    fields("TargetEntity", TargetEntity);
}

void QuestLogicTreeCollect::OnQuestBegin() {
    EntityBase::OnEntityCreate.Add(this, &QuestLogicTreeCollect::OnEntityCreated);
    OnEntityCreated(::Player::Current()->Entities->GetEntity(TargetEntity));
}

void QuestLogicTreeCollect::OnEntityCreated(EntityBase* entity) {
    if (!entity || entity->EntityData() != TargetEntity || !entity->GetPlayer()->IsCurrent()) return;
    tree = dynamic_cast<EntityChristmasTree*>(entity);
    if (!tree) return;
    EntityBase::OnEntityCreate.Remove(this, &QuestLogicTreeCollect::OnEntityCreated);
    tree->OnRewardCollected.Add(this, &QuestLogicTreeCollect::OnRewardCollect);
    tree->GetPlayer()->Items->ItemsUpdatedEvent.Add(this, &QuestLogicTreeCollect::OnItemsChanged);
}

void QuestLogicTreeCollect::OnEnd() {
    EntityBase::OnEntityCreate.Remove(this, &QuestLogicTreeCollect::OnEntityCreated);
    if (!tree) return;
    tree->GetPlayer()->Items->ItemsUpdatedEvent.Remove(this, &QuestLogicTreeCollect::OnItemsChanged);
    tree->OnRewardCollected.Remove(this, &QuestLogicTreeCollect::OnRewardCollect);
    tree = nullptr;
}

void QuestLogicTreeCollect::OnStart() {
    if (isComplete) Complete();
}

void QuestLogicTreeCollect::OnRewardCollect() {
    isComplete = true;
    Complete();
    OnProgressUpdate();
}

void QuestLogicTreeCollect::OnItemsChanged(int id, int change, StatisticTag) {
    if (change > 0 && tree->JoyItem && id == tree->JoyItem->id) OnProgressUpdate();
}

std::optional<QuestLogic::Line> QuestLogicTreeCollect::GetObjectivesInfo() {
    return Line(this, Language::Get("QuestTreeCollect"), isComplete, TargetEntity->icon);
}

void QuestLogicTreeCollect::Show() {
    if (!tree) return;
    EntityBase* shown = tree;
    if (!tree->RewardReady()) {
        if (Ref<EntitySleds> sleds = tree->Controller->GetEntity<EntitySleds>()) shown = sleds;
    }
    ShowObject(shown, false);
}

JsonObject QuestLogicTreeCollect::Serialize() {
    JsonObject record = QuestLogic::Serialize();
    if (isComplete) record.Set("c", true);
    return record;
}

void QuestLogicTreeCollect::Deserialize(const JsonObject& record) {
    QuestLogic::Deserialize(record);
    isComplete = JSONHelper::Get(record, "c", false);
}

std::string QuestLogicTreeCollect::GetObjectivesCorrect() const {
    return TargetEntity ? "" : "TargetEntity is not specified";
}
