#include "game/Scripts/OtherQuest/OtherQuestInfo.h"

#include <algorithm>

#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/Tools/JsonArray.h"
#include "sdk/Scripts/Tools/JsonObject.h"
#include "sdk/Scripts/Tools/LooseValue.h"
#include "sdk/Scripts/Tools/_ISerializeableHelpers.h"

void OtherQuestInfo::SetTaskLoad(OtherQuestTask& task) {
    if (task.State() == OtherQuestState::active) task.SetQuestTaskSBLoad();
}

void OtherQuestInfo::SetTaskDone(OtherQuestTask& task) {
    if (task.State() != OtherQuestState::done) rewards.push_back(task.SetQuestTaskDone());
}

const std::vector<ItemList>& OtherQuestInfo::SetDone() {
    for (const SharedTask& task : tasks) SetTaskDone(*task);
    state = OtherQuestState::done;
    return rewards;
}

bool OtherQuestInfo::CheckTasksDone() {
    bool isDone = std::ranges::all_of(
        tasks, [](const SharedTask& task) { return task->State() == OtherQuestState::done; });
    if (isDone) state = OtherQuestState::done;
    return isDone;
}

ItemList OtherQuestInfo::NeededItemQuest() const {
    ItemList needed;
    for (const SharedTask& task : tasks) {
        if (task->State() != OtherQuestState::done) needed.push_back(task->Item);
    }
    return needed;
}

JsonObject OtherQuestInfo::Serialize() {
    JsonArray groups;
    for (const ItemList& group : rewards) {
        JsonArray items;
        for (const SharedItem& item : group) {
            if (item) items.Add(JsonObject{{"iR", item->id()}, {"cR", item->Count}});
        }
        groups.Add(items);
    }
    return {{"tasks", _ISerializeableHelpers::Serialize(tasks)},
            {state == OtherQuestState::done ? "done" : "active", "active"},
            {"rew", groups}};
}

void OtherQuestInfo::Deserialize(const JsonObject& data) {
    if (!data) return;
    if (data.ContainsKey("tasks")) {
        tasks.clear();
        for (const LooseValue& element : JSONHelper::Get<JsonArray>(data, "tasks")) {
            tasks.push_back(std::make_shared<OtherQuestTask>(this));
            tasks.back()->Deserialize(element.AsObject());
        }
    }
    auto read = [](const LooseValue& value) {
        JsonObject item = value.AsObject();
        return Item::Make(JSONHelper::Get(item, "iR", 0), JSONHelper::Get(item, "cR", 0));
    };
    if (data.ContainsKey("rew")) {
        rewards.clear();
        for (const LooseValue& element : JSONHelper::Get<JsonArray>(data, "rew")) {
            ItemList& group = rewards.emplace_back();
            if (JsonArray items = element.AsArray()) {
                for (const LooseValue& item : items) group.push_back(read(item));
            } else {
                group.push_back(read(element));
            }
        }
    }
    state = data.ContainsKey("done") ? OtherQuestState::done : OtherQuestState::active;
}
