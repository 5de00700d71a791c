#include "game/Tovrana/Quests/QuestLogicTreeCollect.h"

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/view/Sprite.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Scripts/Localization/Language.h"

void QuestLogicTreeCollect::Fields(FieldVisitor& fields) {
    QuestLogic::Fields(fields);
    fields("TargetEntity", TargetEntity);
}

void QuestLogicTreeCollect::OnQuestBegin() {
    Pending("EntityChristmasTree::OnRewardCollected");
}

void QuestLogicTreeCollect::OnStart() {
    if (isComplete) Complete();
}

std::optional<QuestLogic::Line> QuestLogicTreeCollect::GetObjectivesInfo() {
    return Line(this, Language::Get("QuestTreeCollect"), isComplete, TargetEntity->icon);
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
