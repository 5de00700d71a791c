#include "game/Scripts/OtherQuest/OtherQuestTask.h"

#include "engine/base/Log.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/Tools/JsonObject.h"

OtherQuestTask::OtherQuestTask(OtherQuestInfo* quest, SharedItem item, ItemList rewards)
    : Quest(quest), Item(std::move(item)), RewardItems(std::move(rewards)), _state(OtherQuestState::active) {}

ItemList OtherQuestTask::SetQuestTaskDone() {
    if (_state == OtherQuestState::done) return {};
    _state = OtherQuestState::done;
    return RewardItems;
}

JsonObject OtherQuestTask::Serialize() {
    JsonObject data;
    if (Item) {
        data.Set("i", Item->id());
        data.Set("c", Item->Count);
    } else {
        Log::Error("item is null in OtherQuestTask");
    }
    data.Set("rewCount", int(RewardItems.size()));
    for (std::size_t i = 0; i < RewardItems.size(); ++i) {
        const SharedItem& reward = RewardItems[i];
        if (!reward) Log::Error("Reward item is null in OtherQuestTask");
        data.Set("iR" + std::to_string(i), reward ? reward->id() : 0);
        data.Set("cR" + std::to_string(i), reward ? reward->Count : 0);
    }
    data.Set(NameOf(_state), "active");
    return data;
}

void OtherQuestTask::Deserialize(const JsonObject& data) {
    if (!data) return;
    Item = ::Item::Make(JSONHelper::Get(data, "i", 0), JSONHelper::Get(data, "c", 0));
    RewardItems.clear();
    int count = JSONHelper::Get(data, "rewCount", 0);
    // A damaged record may name any number; only what is there counts.
    for (int i = 0; i < count && data.ContainsKey("iR" + std::to_string(i)); ++i) {
        std::string index = std::to_string(i);
        RewardItems.push_back(
            ::Item::Make(JSONHelper::Get(data, "iR" + index, 0), JSONHelper::Get(data, "cR" + index, 0)));
    }
    _state = data.ContainsKey("done")     ? OtherQuestState::done
             : data.ContainsKey("sbLoad") ? OtherQuestState::sbLoad
                                          : OtherQuestState::active;
}
