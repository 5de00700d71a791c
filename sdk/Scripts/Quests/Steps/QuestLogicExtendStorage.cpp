#include "sdk/Scripts/Quests/Steps/QuestLogicExtendStorage.h"

#include "engine/base/Fields.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Items/PlayerItemsStorage.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/User/Player.h"

void QuestLogicExtendStorage::Fields(FieldVisitor& fields) {
    QuestLogic::Fields(fields);
    fields("StorageEntity", StorageEntity)("Level", Level)("StorageName", StorageName);
}

PlayerItems::Storage* QuestLogicExtendStorage::Target() const {
    return ::Player::Current()->Items->GetStorage(StorageName);
}

bool QuestLogicExtendStorage::IsReached() const {
    return Level <= 0 || Target()->StorageLevel >= Level;
}

void QuestLogicExtendStorage::OnQuestBegin() {
    PlayerItems::Storage::OnStorageUpdate.Add(this, &QuestLogicExtendStorage::OnUpdated);
}

void QuestLogicExtendStorage::OnEnd() {
    PlayerItems::Storage::OnStorageUpdate.Remove(this, &QuestLogicExtendStorage::OnUpdated);
}

void QuestLogicExtendStorage::OnStart() {
    if (isComplete) Complete();
}

void QuestLogicExtendStorage::OnUpdated(PlayerItems::Storage* storage, MapObject*) {
    if (storage != Target()) return;
    isComplete = isComplete || IsReached();
    OnProgressUpdate();
    if (isComplete) Complete();
}

std::optional<QuestLogic::Line> QuestLogicExtendStorage::GetObjectivesInfo() {
    std::string text = Language::Get("QuestExtendStorage");
    if (Level <= 0) return Line(this, text, isComplete, StorageEntity->icon);
    return Line(this, text, Target()->StorageLevel, Level, StorageEntity->icon);
}

void QuestLogicExtendStorage::Show() {
    auto building = ::Player::Current()->Entities->GetEntity(StorageEntity);
    if (building) GameCamera::instance()->ShowObject(building->ViewGameObject());
}

JsonObject QuestLogicExtendStorage::Serialize() {
    JsonObject record = QuestLogic::Serialize();
    if (isComplete) record.Set("c", true);
    return record;
}

void QuestLogicExtendStorage::Deserialize(const JsonObject& record) {
    QuestLogic::Deserialize(record);
    isComplete = JSONHelper::Get(record, "c", false);
}

std::string QuestLogicExtendStorage::GetObjectivesCorrect() const {
    return StorageEntity ? "" : "StorageEntity is not specified";
}
