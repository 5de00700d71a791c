#include "sdk/Scripts/Quests/Steps/QuestLogicBuild.h"

#include "engine/base/Fields.h"
#include "engine/view/Sprite.h"
#include "game/Scripts/GUI/Windows/Shop/ShopWindow.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Scripts/Entities/Behaviours/Clearable/EntityClearable.h"
#include "sdk/Scripts/Entities/Behaviours/EntityBuilder.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/User/Player.h"

void QuestLogicBuild::Fields(FieldVisitor& fields) {
    QuestLogic::Fields(fields);
    fields("SelectionType", SelectionType)("Data", Data)("Category", Category)("Count", Count);
    fields("AutomaticSpeedUp", AutomaticSpeedUp)("IncludeIncomplete", IncludeIncomplete);
}

bool QuestLogicBuild::IsWanted(const EntityData* row) const {
    return row && (SelectionType == Kind::ByKind ? row == Data : row->Category() == Category);
}

int QuestLogicBuild::GetProgress() const {
    return ::Player::Current()->Entities->CountEntities([this](EntityBase* entity) {
        // What an obstacle hides isn't there yet.
        if (!IsWanted(entity->EntityData()) || dynamic_cast<EntityClearable*>(entity)) return false;
        return IncludeIncomplete || !dynamic_cast<EntityBuilder*>(entity);
    });
}

void QuestLogicBuild::OnQuestBegin() {
    QuestLogic::OnQuestBegin();
    if (Count < 0) Count = GetProgress() - Count;
    EntityBuilder::OnGlobalConfirm.Add(this, &QuestLogicBuild::OnSiteConfirmed);
    EntityBuilder::OnGlobalBuilt.Add(this, &QuestLogicBuild::OnBuilt);
    EntityClearable::OnGlobalClearEnd.Add(this, &QuestLogicBuild::OnCleared);
}

void QuestLogicBuild::OnOwnerEnd() {
    EntityBuilder::OnGlobalConfirm.Remove(this, &QuestLogicBuild::OnSiteConfirmed);
    EntityBuilder::OnGlobalBuilt.Remove(this, &QuestLogicBuild::OnBuilt);
    EntityClearable::OnGlobalClearEnd.Remove(this, &QuestLogicBuild::OnCleared);
}

void QuestLogicBuild::OnStart() {
    if (GetProgress() >= Count) Complete();
}

void QuestLogicBuild::OnSiteConfirmed(EntityBuilder* site, bool isAccepted) {
    if (!isAccepted) return;
    Ref<EntityBuilder> own = site;
    CheckComplete(site->PlacedData());
    if (own && AutomaticSpeedUp && IsWanted(own->PlacedData()) && own->jobs->GotJob())
        own->jobs->DoCurrentJob();
}

void QuestLogicBuild::OnBuilt(EntityBase* entity, bool) {
    CheckComplete(entity->EntityData());
}

void QuestLogicBuild::OnCleared(EntityClearable* obstacle, bool isSuccess) {
    if (isSuccess) CheckComplete(obstacle->EntityData());
}

void QuestLogicBuild::CheckComplete(const EntityData* row) {
    if (!IsWanted(row)) return;
    if (GetProgress() >= Count) Complete();
    OnProgressUpdate();
}

std::string QuestLogicBuild::GetObjectiveName() const {
    if (SelectionType == Kind::ByCategory) return std::string(NameOf(Category));
    return Data ? Data->name : "null";
}

std::optional<QuestLogic::Line> QuestLogicBuild::GetObjectivesInfo() {
    std::string name = GetObjectiveName();
    const EntityDatabase::CategorySettings* category = EntityDatabase::instance()->GetSettings(Category);
    const Sprite* icon = SelectionType == Kind::ByKind ? Data->icon : category ? category->Icon : nullptr;
    return Line(this, Title("QuestBuild", name), GetProgress(), Count, icon, Language::Get(name + "_info"));
}

void QuestLogicBuild::Show() {
    EntityList sites = ::Player::Current()->Entities->GetEntities([this](EntityBase* entity) {
        bool isOnItsWay = dynamic_cast<EntityBuilder*>(entity) || dynamic_cast<EntityClearable*>(entity);
        return isOnItsWay && IsWanted(entity->EntityData());
    });
    if (!sites.empty()) return ShowObject(sites, false);
    if (SelectionType == Kind::ByKind) return ShopWindow::Show(Data);
    ShopWindow::Show(Category);
}

JsonObject QuestLogicBuild::Serialize() {
    JsonObject record = QuestLogic::Serialize();
    record.Set("c", Count);
    return record;
}

void QuestLogicBuild::Deserialize(const JsonObject& record) {
    QuestLogic::Deserialize(record);
    if (Count < 0) JSONHelper::Get(record, "c", &Count);
}

std::string QuestLogicBuild::GetObjectivesCorrect() const {
    return SelectionType == Kind::ByCategory || Data ? "" : "Data is not specified";
}
