#include "sdk/Scripts/Quests/Tasks.h"

#include "engine/base/Fields.h"
#include "engine/base/Log.h"

void Tasks::Fields(FieldVisitor& fields) {
    TaskManagerBasic::Fields(fields);
    fields("QuestWaitTime", QuestWaitTime);
}

EntityBase* Tasks::GetTarget(const SharedQuest&) const {
    Pending("EntityCitizen::IsWaitingForQuest");
    return nullptr;
}
