#include "sdk/Scripts/Quests/Steps/QuestFeedMobsQueue.h"

#include "engine/base/Fields.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Examples/Database/TaskDatabase.h"
#include "sdk/Scripts/Entities/Behaviours/Characters/EntityCitizen.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Quests/Tasks.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"
#include "sdk/Scripts/User/Player.h"

void QuestFeedMobsQueue::Fields(FieldVisitor& fields) {
    QuestLogicCounter::Fields(fields);
    fields("MobQueue", MobQueue)("Position", Position);
}

void QuestFeedMobsQueue::OnQuestBegin() {
    EntityNPC::OnGlobalSold.Add(this, &QuestFeedMobsQueue::Refresh);
}

void QuestFeedMobsQueue::OnStart() {
    CheckCompleted();
    if (!IsComplete()) BringVisitor();
}

void QuestFeedMobsQueue::OnEnd() {
    QuestLogicCounter::OnEnd();
    EntityNPC::OnGlobalSold.Remove(this, &QuestFeedMobsQueue::Refresh);
}

void QuestFeedMobsQueue::Refresh(EntityNPC* visitor, SharedQuest) {
    // The townspeople have wishes, too.
    bool isOurs = IsPlaying() && !IsComplete() && visitor->EntityData() == MobQueue[std::size_t(progress)];
    if (!isOurs) return;
    visitor->Destroy(false, true);
    Advance();
    if (!IsComplete()) BringVisitor();
}

void QuestFeedMobsQueue::BringVisitor() {
    const EntityData* row = MobQueue[std::size_t(progress)];
    EntitiesController* town = ::Player::Current()->Entities;
    if (!town->GetEntity(row)) EntityBase::Create(row, Map::FindFreeGround(Position), 0, town);
    auto* citizen = dynamic_cast<EntityCitizen*>(town->GetEntity(row).Get());
    if (!citizen) return;
    citizen->ViewObjectCreate();
    // However many of the townspeople have wishes already.
    if (!citizen->CurrentQuest())
        citizen->GiveQuest(::Player::Current()->Tasks->AddRequest(citizen->MainGenerator()));
}

std::optional<QuestLogic::Line> QuestFeedMobsQueue::GetObjectivesInfo() {
    const TaskData* generator = TaskDatabase::instance()->Item(2);
    if (!generator) return std::nullopt;
    return Line(this, Language::Get("QuestCompleteTasks", {Extensions::CapitalLocalize(generator->name)}),
                progress, Required(), generator->icon);
}

std::string QuestFeedMobsQueue::GetObjectivesCorrect() const {
    return Extensions::Contains(MobQueue, nullptr) ? "MobQueue has an empty place" : "";
}
