#include "sdk/Scripts/Quests/Steps/QuestFeedMobsQueue.h"

#include "engine/base/Fields.h"
#include "engine/view/Sprite.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Examples/Database/TaskDatabase.h"
#include "sdk/Scripts/Entities/Behaviours/Characters/EntityCitizen.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Localization/Language.h"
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

void QuestFeedMobsQueue::Refresh(EntityNPC*, SharedQuest) {
    // The visitors of other steps are none of its business.
    if (!IsPlaying() || IsComplete()) return;
    auto served = ::Player::Current()->Entities->GetEntity(MobQueue[std::size_t(progress)]);
    if (served) served->Destroy(false, true);
    Advance();
    if (!IsComplete()) BringVisitor();
}

void QuestFeedMobsQueue::BringVisitor() {
    const EntityData* row = MobQueue[std::size_t(progress)];
    EntitiesController* town = ::Player::Current()->Entities;
    if (!town->GetEntity(row)) EntityBase::Create(row, Position, 0, town);
    auto* citizen = dynamic_cast<EntityCitizen*>(town->GetEntity(row).Get());
    if (!citizen) return;
    citizen->ViewObjectCreate();
    citizen->GiveQuest(nullptr);
}

std::optional<QuestLogic::Line> QuestFeedMobsQueue::GetObjectivesInfo() {
    const TaskData* generator = TaskDatabase::instance()->Item(2);
    return Line(this, Language::Get("QuestCompleteTasks", {"TaskData2"}), progress, Required(),
                generator->icon);
}
