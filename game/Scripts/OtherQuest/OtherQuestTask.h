#pragma once

#include "engine/base/Enumeration.h"
#include "sdk/Scripts/Items/Item.h"

class OtherQuestInfo;

// `sbLoad`: the goods are there and can be loaded.
enum class OtherQuestState { done, active, sbLoad };
template <>
inline constexpr auto enumMembers<OtherQuestState> =
    Members<OtherQuestState>({{"done", 0}, {"active", 1}, {"sbLoad", 2}});

// One stack of goods that a vehicle takes, with a pay of its own.
class OtherQuestTask : public ISerializable<JsonObject> {
public:
    // It owns this task.
    OtherQuestInfo* Quest = nullptr;
    SharedItem Item;
    ItemList RewardItems;

    explicit OtherQuestTask(OtherQuestInfo* quest) : Quest(quest) {}
    OtherQuestTask(OtherQuestInfo* quest, SharedItem item, ItemList rewards);

    OtherQuestState State() const { return _state; }
    // The pay; nothing when it was done already.
    ItemList SetQuestTaskDone();
    void SetQuestTaskSBLoad() { _state = OtherQuestState::sbLoad; }
    JsonObject Serialize() override;
    void Deserialize(const JsonObject& data) override;

private:
    OtherQuestState _state = OtherQuestState::done;
};
