#include "sdk/Scripts/Quests/Steps/QuestLogicCounter.h"

#include <algorithm>

#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/Tools/JsonObject.h"

JsonObject QuestLogicCounter::Serialize() {
    JsonObject record = QuestLogic::Serialize();
    record.Set("p", progress);
    return record;
}

void QuestLogicCounter::Deserialize(const JsonObject& record) {
    QuestLogic::Deserialize(record);
    progress = std::max(0, JSONHelper::Get(record, "p", 0));
}

void QuestLogicCounter::Advance() {
    ++progress;
    CheckCompleted();
    OnProgressUpdate();
}

void QuestLogicCounter::CheckCompleted() {
    if (GetProgress() >= Required()) Complete();
}
