#pragma once

#include <memory>
#include <vector>

#include "game/Scripts/OtherQuest/OtherQuestTask.h"

// A vehicle's order: what it loads, and what it has earned so far.
class OtherQuestInfo : public ISerializable<JsonObject> {
public:
    using SharedTask = std::shared_ptr<OtherQuestTask>;

    OtherQuestState state = OtherQuestState::done;
    std::vector<SharedTask> tasks;
    // A group for each task that was settled.
    std::vector<ItemList> rewards;

    OtherQuestInfo() = default;
    explicit OtherQuestInfo(std::vector<SharedTask> tasks)
        : state(OtherQuestState::active), tasks(std::move(tasks)) {}

    void SetTaskLoad(OtherQuestTask& task);
    void SetTaskDone(OtherQuestTask& task);
    // Settles what is left and answers all rewards.
    const std::vector<ItemList>& SetDone();
    bool CheckTasksDone();
    ItemList NeededItemQuest() const;

    JsonObject Serialize() override;
    void Deserialize(const JsonObject& data) override;
};
