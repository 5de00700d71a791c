#include "game/Tovrana/Quests/QuestLogicBoardComplete.h"

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/view/Sprite.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Scripts/Localization/Language.h"

void QuestLogicBoardComplete::Fields(FieldVisitor& fields) {
    QuestLogic::Fields(fields);
    fields("TargetEntity", TargetEntity)("Count", Count);
}

void QuestLogicBoardComplete::OnQuestBegin() {
    QuestLogic::OnQuestBegin();
    Pending("EntityBoard::OnQuestComplete");
}

void QuestLogicBoardComplete::OnStart() {
    if (completeCount >= Count) Complete();
}

std::optional<QuestLogic::Line> QuestLogicBoardComplete::GetObjectivesInfo() {
    return Line(this, Language::Get("QuestBoardComplete"), completeCount, Count, TargetEntity->icon);
}

void QuestLogicBoardComplete::Show() {
    ShowObject(TargetEntity, false);
}

JsonObject QuestLogicBoardComplete::Serialize() {
    JsonObject record = QuestLogic::Serialize();
    record.Set("c", completeCount);
    return record;
}

void QuestLogicBoardComplete::Deserialize(const JsonObject& record) {
    QuestLogic::Deserialize(record);
    completeCount = JSONHelper::Get(record, "c", 0);
}
