#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Bounds.h"
#include "engine/base/Enumeration.h"
#include "engine/base/Event.h"
#include "engine/base/Static.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "sdk/Scripts/Items/Item.h"
#include "sdk/Scripts/Tools/JsonObject.h"

class GraphNode;

// A piece of the town's land that the player buys. Some take time to open once they are paid for; then a tap
// opens them.
class Area : public Component {
public:
    // In a frozen one nothing can be moved; a blocker is never for sale.
    enum class AreaMode { Normal, Frozen, Blocker };

    // Whether it is open, each time that is settled, also after a load.
    Event<bool> OnUnlocked;
    inline static Static<Event<Area*, bool>> OnGlobalUnlocked;
    inline static Static<Event<Area*>> OnTimerBegin;
    inline static Static<Event<Area*>> OnTimerEnd;

    AreaMode Mode = AreaMode::Normal;
    bool UnlockedByDefault = false;
    std::uint8_t Level = 1;
    std::int16_t Population = 0;
    ItemList price;
    ItemList reward;
    // Seconds.
    int unlockTime = 0;
    // It can be tapped though no land beside it is open.
    bool EnabledForClick = false;
    Vector3 Size{1, 1, 1};

    void Fields(FieldVisitor& fields) override;

    // Saves name it by its number.
    int Index() const { return index; }
    bool Unlocked() const { return isUnlocked; }
    // A tap may choose it.
    bool IsClickable() const { return isClickable; }
    ItemList Price() const;
    ItemList ItemPrice() const { return Price(); }
    ItemList Reward() const;
    int UnlockTime() const;
    // What the price is worth in coins.
    int BasicPrice() const;
    // Its level or people are lacking, which the player is told. The offer that a tap makes doesn't ask.
    bool HaveError() const;
    // Closed, beside open land.
    bool EnabledForOpen() const;
    // On the game's clock; 0 is none.
    std::int64_t UnlockFinishTime() const { return unlockFinishTime; }

    Bounds ZoneBorder() const;
    bool IsInside(const Vector3& point) const;
    bool IsInside(const Bounds& box) const;
    // Its cells of the grid.
    const std::vector<GraphNode*>& Nodes() const { return nodes; }
    std::vector<Area*> Neighbours() const;
    // Those that stand in it from the start.
    std::vector<std::uint16_t> OwnedEntities() const;
    static Area* GetDefaultArea(std::uint16_t entity);

    // Buys it, or opens it when its time has come. False while it still takes time, and when it is open.
    bool DoUnlock();
    // For gems.
    void SpeedUp();
    void Set(bool unlocked, bool applyColliders);
    // Settles what follows from being open, or not; with `recursive` for its neighbours too.
    void Apply(bool recursive);
    void ToggleHighlight(bool show);
    void TakeReward();

    // Absent when there is nothing to keep.
    JsonObject Serialize() const;
    void BeforeDeserialize();
    // False when the town has no such area.
    static bool Deserialize(const LooseValue& record);

    static void InitStatics();

private:
    void StartUnlock();
    void Open();
    void SetUnlockFinishTime(std::int64_t value);
    Routine Timer();
    void ApplyUnlockStatus();
    static void ReenableEntities(Area* area, bool unlocked);

    int index = -1;
    // As it was when the timer began.
    int unlockTimeCached = 0;
    std::int64_t unlockFinishTime = 0;
    bool isUnlocked = false;
    bool isClickable = false;
    std::vector<GraphNode*> nodes;
    // On the manager, for closed land is hidden.
    RoutineHandle timer;
};
template <>
inline constexpr auto enumMembers<Area::AreaMode> =
    Members<Area::AreaMode>({{"Normal", 0}, {"Frozen", 1}, {"Blocker", 2}});
