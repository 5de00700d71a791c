#pragma once

#include "game/Scripts/OtherQuest/OtherQuestInfo.h"

class CarQuestInfo : public OtherQuestInfo {
public:
    std::string Name;
    bool IsPremade = false;
    bool IsSpecialQuest = false;
    int Number = 0;

    CarQuestInfo() = default;
    // The tasks are shared, the rewards its own.
    explicit CarQuestInfo(const OtherQuestInfo& other);

    int GetExpReward() const;
    int GetCoinReward() const;
    // The player holds all that isn't loaded yet.
    bool IsReady() const;

    JsonObject Serialize() override;
    void Deserialize(const JsonObject& data) override;

private:
    int RewardOf(int itemId) const;
};
