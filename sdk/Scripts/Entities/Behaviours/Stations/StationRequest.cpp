#include "sdk/Scripts/Entities/Behaviours/Stations/StationRequest.h"

#include "engine/base/Log.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/Tools/_ISerializeableHelpers.h"

StationRequest::StationRequest(const SharedQuest& order) : BaseQuest(order) {
    if (order->tasks.size() > 1) {
        Log::Warning("Camelcade got a task with " + std::to_string(order->tasks.size()) +
                     " requests. Only first item saved.");
    }
    if (!order->tasks.empty()) Item = order->tasks.front()->Item();
    for (const SharedReward& reward : order->rewards) {
        if (reward->itemID == ItemDatabase::instance()->expId()) {
            ExpReward = reward->itemCount;
        } else {
            Rewards.push_back(reward->Item());
        }
    }
}

ItemList StationRequest::Pay() const {
    ItemList pay = Rewards, missing = Unknown.Items("r");
    pay.insert(pay.end(), missing.begin(), missing.end());
    return pay;
}

JsonObject StationRequest::Serialize() {
    if (!Item) return {};
    JsonObject record{{"i", Item->Serialize()}};
    if (IsComplete) record.Set("c", true);
    record.Set("e", ExpReward);
    record.Set("r", _ISerializeableHelpers::Serialize(Rewards));
    Unknown.WriteTo(record);
    record.Set("q", BaseQuest->Serialize());
    return record;
}

void StationRequest::Deserialize(const JsonObject& record) {
    Item = std::make_shared<::Item>(JSONHelper::Get<JsonObject>(record, "i"));
    IsComplete = JSONHelper::Get(record, "c", false);
    ExpReward = JSONHelper::Get(record, "e", 0);
    Unknown.Clear();
    Rewards = Unknown.ReadItems("r", JSONHelper::Get<JsonArray>(record, "r"));
    BaseQuest = std::make_shared<QuestInfo>();
    if (record.ContainsKey("q")) BaseQuest->Deserialize(JSONHelper::Get<JsonObject>(record, "q"));
    // Orders of a caravan are read so too.
    BaseQuest->type = QuestType::Boat;
}
