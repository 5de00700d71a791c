#include "sdk/Scripts/Quests/QuestTask.h"

#include "engine/base/Fields.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Scripts/Quests/QuestConnections.h"

void QuestTask::Fields(FieldVisitor& fields) {
    fields("type", type)("itemID", itemID)("itemCount", itemCount);
}

const ItemData* QuestTask::Data() const {
    return ItemDatabase::instance()->Item(itemID);
}

int QuestTask::progress() const {
    return QuestConnections::NeedSaveProgress(type) ? _progress : QuestConnections::GetTaskProgress(*this);
}

void QuestTask::SetProgress(int value) {
    if (QuestConnections::NeedSaveProgress(type)) _progress = value;
}

std::string QuestTask::ToString() const {
    return std::string(NameOf(type)) + ", need " + (Data() ? Data()->name : "null") + " x " +
           std::to_string(itemCount) + ". Progress: " + std::to_string(progress());
}
