#include "game/Tovrana/Quests/QuestLogicBoardComplete.h"

#include "engine/base/Fields.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Scripts/Entities/Behaviours/Board/EntityBoard.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"
#include "sdk/Scripts/User/Player.h"

void QuestLogicBoardComplete::Fields(FieldVisitor& fields) {
    QuestLogic::Fields(fields);
    fields("TargetEntity", TargetEntity)("Count", Count);
}

void QuestLogicBoardComplete::OnQuestBegin() {
    QuestLogic::OnQuestBegin();
    EntityBase::OnEntityCreate.Add(this, &QuestLogicBoardComplete::OnEntityCreated);
    OnEntityCreated(::Player::Current()->Entities->GetEntity(TargetEntity));
}

void QuestLogicBoardComplete::OnEntityCreated(EntityBase* entity) {
    if (!entity || entity->EntityData() != TargetEntity || !entity->GetPlayer()->IsCurrent()) return;
    board = dynamic_cast<EntityBoard*>(entity);
    if (!board) return;
    EntityBase::OnEntityCreate.Remove(this, &QuestLogicBoardComplete::OnEntityCreated);
    board->OnQuestComplete.Add(this, &QuestLogicBoardComplete::OnComplete);
}

void QuestLogicBoardComplete::OnEnd() {
    EntityBase::OnEntityCreate.Remove(this, &QuestLogicBoardComplete::OnEntityCreated);
    if (board) board->OnQuestComplete.Remove(this, &QuestLogicBoardComplete::OnComplete);
    board = nullptr;
}

void QuestLogicBoardComplete::OnStart() {
    if (completeCount >= Count) Complete();
}

void QuestLogicBoardComplete::OnComplete(EntityBoard*, SharedQuest) {
    ++completeCount;
    OnStart();
}

std::optional<QuestLogic::Line> QuestLogicBoardComplete::GetObjectivesInfo() {
    std::string text = Language::Get("QuestBoardComplete", {Extensions::CapitalLocalize(TargetEntity->name)});
    return Line(this, text, completeCount, Count, TargetEntity->icon);
}

void QuestLogicBoardComplete::Show() {
    if (board) GameCamera::instance()->ShowObject(board->ViewGameObject());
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

std::string QuestLogicBoardComplete::GetObjectivesCorrect() const {
    return TargetEntity ? "" : "TargetEntity is not specified";
}
