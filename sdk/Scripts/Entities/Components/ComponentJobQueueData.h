#pragma once

#include <functional>
#include <map>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Static.h"
#include "sdk/Scripts/Entities/Components/ComponentDataBase.h"
#include "sdk/Scripts/Entities/Components/ComponentJobQueueSettings.h"
#include "sdk/Scripts/Entities/Components/EntityDrop.h"
#include "sdk/Scripts/Entities/Components/EntityJob.h"
#include "sdk/Scripts/Items/UnknownRecords.h"

class ComponentJobQueue;
class PlayerItems;
class SceneObject;

// An entity's production: jobs one after another on the game clock, and finished products that wait to be
// claimed. It takes no ingredients: they are the business of whoever queues a recipe.
class ComponentJobQueueData : public ComponentDataBase<ComponentJobQueue, ComponentJobQueueSettings> {
public:
    using Queue = ComponentJobQueueData*;

private:
    // What every step reads lies together.
    std::vector<SharedJob> jobs;

public:
    // Whether the bonus window is open.
    bool BonusActive = false;
    // After each second that leaves jobs in the queue.
    Event<Queue, SharedJob> OnProduceUpdate;

    inline static Static<Event<Queue, SharedJob>> OnGlobalProduceEnqueue;
    inline static Static<Event<Queue, SharedJob>> OnGlobalProduceBegin;
    inline static Static<Event<Queue, SharedJob>> OnGlobalProduceFinish;
    inline static Static<Event<Queue>> OnGlobalDropUpdate;
    inline static Static<Event<Queue, SharedDrop>> OnGlobalDropClaimed;
    inline static Static<Event<Queue>> OnGlobalDropsClaimed;

    Event<Queue, SharedJob> OnProduceEnqueue;
    Event<Queue, SharedJob> OnProduceBegin;
    Event<Queue, SharedJob> OnProduceFinish;
    Event<Queue> OnDropUpdate;
    // With what was taken.
    Event<Queue, SharedDrop> OnDropClaimed;
    // No drop is left.
    Event<Queue> OnDropsClaimed;
    // A slot was bought.
    Event<> OnQueueUpdate;
    // A handler refuses a claim by clearing the flag.
    Event<Queue, bool&> OnTryClaim;
    std::function<void()> OnBonusEnd;

    // ---- Jobs. None when the queue is full or the recipe unknown. ----
    SharedJob AddJob(int duration, int itemId, int count);
    SharedJob AddJob(const ItemCraftData& recipe);
    SharedJob AddJob(const ItemData* item);
    // A plain timer, without a product.
    SharedJob AddJob(int duration);
    bool GotJob() const { return !jobs.empty(); }
    SharedJob GetCurrentJob() const { return jobs.empty() ? nullptr : jobs.front(); }
    const std::vector<SharedJob>& GetJobs() const { return jobs; }
    int GetQueueSlots() const { return queueSlots; }
    // No further job finds room.
    bool IsFull() const { return int(jobs.size()) > queueSlots; }
    // Finishes the current job now; those behind it follow from the present.
    void DoCurrentJob();
    void ClearJobs();

    // ---- Drops ----
    bool GotDrop() const { return !drops.empty(); }
    // A copy, so that its drops can be claimed one by one.
    std::vector<SharedDrop> GetDrop() const { return drops; }
    // Hands out everything; with `onlyAll` nothing unless each product finds room for a unit.
    bool ClaimDropAll(bool onlyAll = true, const std::map<const ItemData*, float>* factors = nullptr,
                      DisplayType display = DisplayType::Normal);
    // One drop, or one unit of it, or all of its kind.
    bool ClaimDrop(SharedDrop drop, bool one = false, DisplayType display = DisplayType::Normal,
                   bool byType = false);
    bool ClaimDrop(bool one);
    bool IsClaimAllowed();
    void ClearDrop();
    // What the player gets when the entity goes: the products, and what was paid for slots and for products
    // that don't follow.
    ItemList Owed() const;

    // ---- Slots and speed, paid in gems ----
    // -1 for any slot but the next one that can be bought.
    int SlotPrice(int slot) const;
    bool SlotPurchase();
    bool SpeedUp();

    void UpdateSecond(float seconds) override;
    void OnViewEnable(EntityView* view) override;
    JsonObject Serialize() override;
    void Deserialize(const JsonObject& data) override;

protected:
    void OnInit() override;

private:
    SharedJob MakeJob(int duration, int itemId = -1, int count = 0);
    int PriceOf(int slot) const;
    void Announce(const SharedJob& job);
    void ExpireBonus();
    void LimitJobs();
    void FinishJobs();
    void FinishCurrentJob();
    // Found before anybody is told, as whoever is told may end the entity; what it made is handed out all the
    // same.
    struct Receiver {
        PlayerItems& items;
        Ref<SceneObject> source;
        DisplayType display;
    };
    Receiver GetReceiver(DisplayType display) const;
    // Takes units of a drop, gives the player so many for them, and answers what was taken. None when the
    // storage refuses.
    SharedDrop HandOut(const Receiver& to, const SharedDrop& drop, int units, int given);
    void NotifyDropUpdate();
    void NotifyDropClaimed(const SharedDrop& taken);
    void NotifyDropsClaimed();

    std::vector<SharedDrop> drops;
    UnknownRecords unknown;
    std::uint8_t queueSlots = 0;
    std::int64_t bonusTime = 0;
};
