#include "game/Scripts/OtherQuest/CarQuestInfo.h"

#include <cstdint>

#include "engine/base/Numbers.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/Tools/JsonObject.h"
#include "sdk/Scripts/User/Player.h"

CarQuestInfo::CarQuestInfo(const OtherQuestInfo& other) : OtherQuestInfo(other.tasks) {
    state = other.state;
}

int CarQuestInfo::RewardOf(int itemId) const {
    std::int64_t sum = 0;
    for (const SharedTask& task : tasks) {
        for (const SharedItem& reward : task->RewardItems) {
            if (reward && reward->id() == itemId) sum += reward->Count;
        }
    }
    return LimitToInt(sum);
}

int CarQuestInfo::GetExpReward() const {
    return RewardOf(Player::Current()->Items->Experience()->id());
}

int CarQuestInfo::GetCoinReward() const {
    return RewardOf(Player::Current()->Items->Coins()->id());
}

bool CarQuestInfo::IsReady() const {
    return Player::Current()->Items->CanRemoveItems(NeededItemQuest());
}

JsonObject CarQuestInfo::Serialize() {
    JsonObject data = OtherQuestInfo::Serialize();
    data.Set("qname", Name);
    if (IsSpecialQuest) data.Set("spec", true);
    return data;
}

void CarQuestInfo::Deserialize(const JsonObject& data) {
    OtherQuestInfo::Deserialize(data);
    if (!data) return;
    Name = JSONHelper::Get(data, "qname", "");
    IsSpecialQuest = data.ContainsKey("spec");
}
