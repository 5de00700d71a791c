#include "sdk/Scripts/Quests/PremadeQuest.h"

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "sdk/Examples/Database/Quests/QuestData.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/Tools/JsonArray.h"

void PremadeQuest::Fields(FieldVisitor& fields) {
    fields("ID", ID)("questGiver", questGiver)("tasks", tasks)("rewards", rewards);
    fields("levelNeeded", levelNeeded)("previousQuests", previousQuests)("RequiredQuests", RequiredQuests);
    fields("IsSkipable", IsSkipable)("IsBuyable", IsBuyable);
}

std::shared_ptr<PremadeQuest> PremadeQuest::Copy() const {
    auto copy = std::make_shared<PremadeQuest>(*this);
    for (SharedTask& task : copy->tasks) task = std::make_shared<QuestTask>(*task);
    return copy;
}

JsonObject PremadeQuest::Serialize() {
    if (!IsStoredFresh()) {
        changed = false;
        JsonObject data{{"id", ID}};
        if (OwnerID >= 0) data.Set("ow", OwnerID);
        data.Set("g", questGiver);
        JsonArray taskList;
        for (const SharedTask& task : tasks) taskList.Add(JsonObject{{"p", task->progress()}});
        data.Set("task", taskList);
        serialized = data;
    }
    return serialized;
}

void PremadeQuest::Deserialize(const JsonObject& data) {
    serialized = data;
    ID = JSONHelper::Get<std::int16_t>(data, "id", -1);
    OwnerID = JSONHelper::Get<std::int16_t>(data, "ow", -1);
    questGiver = JSONHelper::Get(data, "g", questGiver);
    std::size_t index = 0;
    for (const LooseValue& element : JSONHelper::Get<JsonArray>(data, "task")) {
        if (index < tasks.size()) {
            tasks[index]->SetProgress(JSONHelper::Get(element.AsObject(), "p", 0));
        } else {
            Log::Error("Error loading progress of quest with ID " + std::to_string(ID) + ": Task #" +
                       std::to_string(index) + " does not exists.");
        }
        ++index;
    }
    state = QuestState::Active;
}
