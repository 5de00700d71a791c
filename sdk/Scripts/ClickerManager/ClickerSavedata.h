#pragma once

#include <vector>

#include "sdk/Scripts/User/PlayerStored.h"

class ClickerGroup;

// How often the player tapped the clickers of each group. Taps come back with time, and all of them with a
// new day or level.
class ClickerSavedata : public PlayerStored {
public:
    struct ClickInfo {
        ClickerGroup* Group;
        int Clicks;
        // In game time, when the next tap comes back.
        double NextDecrease;

        void AddClick() { ++Clicks; }
        void FreeClick();
    };

    void Update() override;
    JsonObject Serialize() override;
    void BeforeDeserialize() override { clicksList.clear(); }
    void Deserialize(const JsonObject& section) override;

    int GetClicks(const ClickerGroup* group) const;
    // None does nothing.
    void AddClick(ClickerGroup* group);
    // The game time of the check that gives the next tap back; -1 when none is missing.
    double GetNextTimeAppear(const ClickerGroup* group) const;

    static void InitStatics();

private:
    const ClickInfo* Find(const ClickerGroup* group) const;
    static void Subscribe(::Player* player, bool firstLoad);
    static void ActivateOnce();
    static void Activate();
    static void StartAnew(::Player* player);

    std::vector<ClickInfo> clicksList;
    double lastCheck = 0;
};
