#include "game/Tovrana/Quests/QuestLogicClearGarbage.h"

#include "engine/base/Numbers.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Scripts/Entities/Behaviours/EntityClicker.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"
#include "sdk/Scripts/Map/MapObject.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/User/Player.h"

namespace {

// What grows again when it is picked is no obstacle.
bool IsObstacle(const EntityBase* entity) {
    return dynamic_cast<const EntityGarbage*>(entity) && !dynamic_cast<const EntityClicker*>(entity);
}

std::vector<EntityBase*> FindObstacles() {
    return Player::Current()->Entities->GetEntities([](EntityBase* entity) {
        auto map = IsObstacle(entity) ? entity->GetData<ComponentMapObjectData>() : nullptr;
        return map && map->mapObject && map->mapObject->IsClickable();
    });
}

}  // namespace

// ---- The objective ----

void QuestLogicClearGarbage_Objective::Fields(FieldVisitor& fields) {
    Objective::Fields(fields);
    fields("Koef", Koef)("MinAmount", MinAmount)("MaxAmount", MaxAmount)("UseKoef", UseKoef);
    fields("Entities", Entities);
}

void QuestLogicClearGarbage_Objective::OnGenerate() {
    GarbageCount = MaxAmount;
    if (UseKoef) GarbageCount = std::min(MaxAmount, RoundEven(Koef * float(FindObstacles().size())));
}

JsonObject QuestLogicClearGarbage_Objective::Serialize() {
    JsonObject record = Objective::Serialize();
    record.Set("p", Progress);
    record.Set("t", GarbageCount);
    return record;
}

void QuestLogicClearGarbage_Objective::Deserialize(const JsonObject& record) {
    Objective::Deserialize(record);
    Progress = JSONHelper::Get(record, "p", 0);
    GarbageCount = JSONHelper::Get(record, "t", 1);
}

// ---- The step ----

void QuestLogicClearGarbage::Fields(FieldVisitor& fields) {
    QuestLogicOf::Fields(fields);
    fields("RewardPerClick", RewardPerClick);
}

void QuestLogicClearGarbage::OnQuestBegin() {
    QuestLogicOf::OnQuestBegin();
    EntityCollectable::OnCollected.Add(this, &QuestLogicClearGarbage::OnRemoved);
}

void QuestLogicClearGarbage::OnEnd() {
    EntityCollectable::OnCollected.Remove(this, &QuestLogicClearGarbage::OnRemoved);
}

void QuestLogicClearGarbage::OnStart() {
    if (Obj()->Progress >= Obj()->GarbageCount) Complete();
}

bool QuestLogicClearGarbage::IsWanted(const EntityBase* obstacle) const {
    const auto& wanted = Obj()->Entities;
    return IsObstacle(obstacle) && (wanted.empty() || Extensions::Contains(wanted, obstacle->EntityData()));
}

void QuestLogicClearGarbage::OnRemoved(EntityCollectable* obstacle) {
    if (!Obj() || obstacle->Lives > 0 || !IsWanted(obstacle)) return;
    ++Obj()->Progress;
    OnProgressUpdate();
    OnStart();
}

ItemList QuestLogicClearGarbage::GetBonusReward() {
    return ItemHelper::Convert(RewardPerClick, float(GetCost()));
}

std::optional<QuestLogic::Line> QuestLogicClearGarbage::GetObjectivesInfo() {
    if (!Obj()) return std::nullopt;
    return Line(this, Language::Get("QuestClearGarbage"), Obj()->Progress, Obj()->GarbageCount, DefaultIcon,
                Language::Get("QuestClearGarbage_hint"));
}

void QuestLogicClearGarbage::Show() {
    EntityList obstacles = FindObstacles();
    std::erase_if(obstacles, [this](EntityBase* obstacle) { return !IsWanted(obstacle); });
    ShowObject(obstacles, false);
}
