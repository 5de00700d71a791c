#include "sdk/Scripts/Quests/QuestInfo.h"

#include <algorithm>

#include "sdk/Scripts/Database/Database.h"
#include "sdk/Scripts/Database/DatabaseEntry.h"
#include "sdk/Scripts/Quests/QuestConnections.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/Tools/JsonArray.h"
#include "sdk/Scripts/Tools/_ISerializeableHelpers.h"

const DatabaseEntry* QuestInfo::FindOwner(const Database* table, int complex) {
    return table ? table->FindEntry(GetOwnerID(complex)) : nullptr;
}

void QuestInfo::SetOwner(const DatabaseEntry* row) {
    OwnerID = row ? row->id : -1;
}

void QuestInfo::SetGiver(std::uint8_t number) {
    questGiver = number;
    changed = true;
}

void QuestInfo::SetTime(std::int64_t value) {
    _time = value;
    changed = true;
}

void QuestInfo::SetComplete() {
    state = QuestState::Complete;
    changed = true;
}

bool QuestInfo::ready() const {
    return state == QuestState::Active && std::ranges::all_of(tasks, [](const SharedTask& task) {
               return task->progress() >= task->itemCount;
           });
}

// Progress that is counted changes without a word.
bool QuestInfo::IsStoredFresh() const {
    return serialized && !changed && std::ranges::none_of(tasks, [](const SharedTask& task) {
               return QuestConnections::NeedSaveProgress(task->type);
           });
}

JsonObject QuestInfo::Serialize() {
    if (IsStoredFresh()) return serialized;
    changed = false;
    JsonObject data;
    if (ID >= 0) data.Set("id", ID);
    if (OwnerID >= 0) data.Set("ow", OwnerID);
    if (questGiver != 0) data.Set("g", questGiver);
    data.Set("t", int(type));
    if (_time > Clocks::time) data.Set("tm", _time);
    JsonArray taskList;
    for (const SharedTask& task : tasks) {
        JsonObject record{{"t", int(task->type)}, {"i", task->itemID}, {"c", task->itemCount}};
        if (QuestConnections::NeedSaveProgress(task->type)) record.Set("p", task->progress());
        taskList.Add(record);
    }
    data.Set("task", taskList);
    if (state == QuestState::Complete) data.Set("done", "");
    data.Set("rew", _ISerializeableHelpers::Serialize(rewards));
    serialized = data;
    return data;
}

void QuestInfo::Deserialize(const JsonObject& data) {
    serialized = data;
    ID = JSONHelper::Get<std::int16_t>(data, "id", -1);
    OwnerID = JSONHelper::Get(data, "ow", -1);
    questGiver = JSONHelper::Get<std::uint8_t>(data, "g", 0);
    type = JSONHelper::Get(data, "t", QuestType::None);
    _time = JSONHelper::Get<std::int64_t>(data, "tm", -1);
    if (data.ContainsKey("task")) {
        tasks.clear();
        for (const LooseValue& element : JSONHelper::Get<JsonArray>(data, "task")) {
            JsonObject record = element.AsObject();
            auto task = std::make_shared<QuestTask>();
            task->type = JSONHelper::Get(record, "t", QuestTaskType::None);
            task->itemID = JSONHelper::Get(record, "i", 0);
            task->itemCount = JSONHelper::Get(record, "c", 0);
            task->SetProgress(JSONHelper::Get(record, "p", 0));
            if (task->Data()) tasks.push_back(task);
        }
    }
    if (data.ContainsKey("rew")) {
        // Also goods whose row is missing: whoever is paid with them has them as soon as it is back.
        rewards = _ISerializeableHelpers::Deserialize<SharedReward>(data, "rew");
    }
    state = data.ContainsKey("done") ? QuestState::Complete : QuestState::Active;
}

std::string QuestInfo::ToString() const {
    std::string text = "Quest of type " + std::string(NameOf(type)) + " from " + std::to_string(questGiver);
    text += "\nTasks: \n";
    for (const SharedTask& task : tasks) text += task->ToString() + "\n";
    text += "Reward: \n";
    for (const SharedReward& reward : rewards) text += reward->ToString() + "\n";
    return text;
}
