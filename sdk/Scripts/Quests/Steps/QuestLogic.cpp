#include "sdk/Scripts/Quests/Steps/QuestLogic.h"

#include "engine/base/Fields.h"
#include "engine/view/Sprite.h"
#include "game/Scripts/GUI/FloatingGUI.h"
#include "game/Scripts/GUI/Windows/Shop/ShopWindow.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Examples/Database/Quests/QuestActionsOrder.h"
#include "sdk/Scripts/Entities/Behaviours/Characters/EntityCitizen.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Quests/ZQQuestManager.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"
#include "sdk/Scripts/User/Player.h"

void QuestLogic::Fields(FieldVisitor& fields) {
    TutorialPrefab::Fields(fields);
    fields("DefaultIcon", DefaultIcon);
}

QuestActions* QuestLogic::OwnerActions() {
    return dynamic_cast<QuestActions*>(Root());
}

// ---- The quest begins and ends ----

void QuestLogic::OnWake() {
    OnProgressUpdate.Add(this, [this] { OnGlobalProgressUpdate(this); });
}

void QuestLogic::OnEnabled() {
    TutorialPrefab::OnEnabled();
    if (Root()) Root()->OnStopEvent.Add(this, &QuestLogic::OnRootStopped);
    QuestActions* stage = OwnerActions();
    if (!stage) return OnQuestBegin();
    ZQQuestManager::OnQuestBegin.Add(this, &QuestLogic::CheckQuestBegin);
    ZQQuestManager::OnQuestComplete.Add(this, &QuestLogic::CheckQuestComplete);
    if (::Player::Current()->Quests->IsPlaying(stage->OwnerQuest)) HearQuestBegin();
}

void QuestLogic::OnDisabled() {
    if (Root()) Root()->OnStopEvent.Remove(this, &QuestLogic::OnRootStopped);
    if (!OwnerActions()) return OnQuestEnd();
    ZQQuestManager::OnQuestBegin.Remove(this, &QuestLogic::CheckQuestBegin);
    ZQQuestManager::OnQuestComplete.Remove(this, &QuestLogic::CheckQuestComplete);
}

void QuestLogic::CheckQuestBegin(QuestActionsOrder* order) {
    // One whose steps were all met is over by now.
    if (order == OwnerActions()->Orders && order->Active()) HearQuestBegin();
}

void QuestLogic::HearQuestBegin() {
    if (!std::exchange(hasHeardBegin, true)) OnQuestBegin();
}

void QuestLogic::CheckQuestComplete(QuestActionsOrder* order) {
    if (order == OwnerActions()->Orders) OnQuestEnd();
}

void QuestLogic::OnRootStopped(ITutorialStageController* root) {
    if (IsStopped(root)) OnOwnerEnd();
}

// ---- The player comes to the step ----

void QuestLogic::OnBegin() {
    // Its own stages may be over long before the player has done it.
    AddPause();
    // The quest only tells of its begin when the first stage has begun, and perhaps ended.
    if (OwnerActions()) HearQuestBegin();
    if (!IsComplete()) TryStart();
}

void QuestLogic::TryStart() {
    QuestActions* stage = OwnerActions();
    InitObjectives(false);
    if (IsSkipped || (stage && stage->IsSettled)) return Complete();
    if (!HasObjective()) return ::Player::OnLevelUp.Add(this, &QuestLogic::OnLevelUp);
    if (ShouldAbandon()) return Abandon();
    OnStart();
}

void QuestLogic::OnLevelUp(::Player* player) {
    if (!player->IsCurrent()) return;
    ::Player::OnLevelUp.Remove(this, &QuestLogic::OnLevelUp);
    if (!IsPlaying()) return;
    if (QuestActions* stage = OwnerActions()) stage->LevelFixed = player->level();
    TryStart();
}

void QuestLogic::Skip() {
    if (std::exchange(IsSkipped, true)) return;
    OnProgressUpdate();
    Complete();
}

void QuestLogic::Abandon() {
    if (QuestActions* stage = OwnerActions()) stage->Abandon();
    Complete();
}

// ---- Saves ----

JsonObject QuestLogic::Serialize() {
    JsonObject record;
    if (IsSkipped) record.Set("skp", true);
    return record;
}

void QuestLogic::Deserialize(const JsonObject& record) {
    IsLoaded = bool(record);
    IsSkipped = JSONHelper::Get(record, "skp", false);
}

// ---- What the player sees ----

std::string QuestLogic::GetItemHint(const ItemData* item) {
    if (!item) return "";
    const EntityData* producer = EntityDatabase::instance()->GetProducer(item->id);
    if (!producer) return Language::Get(item->name + "_info");
    return Language::Get("made_by") + " " + Extensions::CapitalLocalize(producer->name);
}

std::string QuestLogic::Title(std::string_view tag, std::string_view name) {
    return Language::Get(tag) + ": " + Extensions::CapitalLocalize(name);
}

void QuestLogic::ShowObject(const EntityList& entities, bool showShop) {
    if (entities.empty()) return ShowObject(static_cast<EntityBase*>(nullptr), showShop);
    bool isPointing = FloatingGUI::DoesExists(OwnerActions());
    ShowObject(isPointing ? entities.front() : GameCamera::instance()->FindNearest(entities), false);
}

void QuestLogic::ShowObject(EntityBase* entity, bool showShop) {
    if (auto* citizen = dynamic_cast<EntityCitizen*>(entity)) {
        ShowObject(citizen->ShowWish());
    } else if (entity) {
        ShowObject(entity->ViewGameObject());
    } else if (showShop) {
        ShopWindow::Show();
    }
}

void QuestLogic::ShowObject(const RowList& types, bool showShop) {
    EntityList placed = ::Player::Current()->Entities->GetEntities(
        [&](EntityBase* entity) { return Extensions::Contains(types, entity->EntityData()); });
    if (!placed.empty()) {
        ShowObject(placed, false);
    } else if (showShop && !types.empty()) {
        ShopWindow::Show(types.front());
    }
}

void QuestLogic::ShowObject(const EntityData* type, bool showShop) {
    if (type) ShowObject(RowList{type}, showShop);
}

void QuestLogic::ShowObject(const std::vector<Ref<SceneObject>>& objects) {
    ShowObject(GameCamera::instance()->FindNearest(objects));
}

void QuestLogic::ShowObject(SceneObject* object) {
    if (QuestActions* stage = OwnerActions()) stage->ShowObject(object);
}
