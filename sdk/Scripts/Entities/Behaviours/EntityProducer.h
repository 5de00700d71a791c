#pragma once

#include <memory>

#include "engine/scene/Routine.h"
#include "sdk/Scripts/Entities/Components/ComponentJobQueueData.h"
#include "sdk/Scripts/Entities/Components/EntityDrop.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/Items/PlayerItems.h"

class ComponentAnimatorData;
class ComponentMapObjectData;

// A building that makes goods by recipes. The player pays the ingredients and collects the products.
class EntityProducer : public EntityBase {
public:
    using Recipe = std::shared_ptr<ItemCraftData>;

    // Asked before products are collected; one yes is enough.
    inline static Static<ConsentEvent<EntityProducer*>> OnTryCollect;
    // Products wait, or still wait as they don't fit into the storage.
    inline static Static<Event<EntityProducer*>> OnReady;
    inline static Static<Event<EntityProducer*>> OnCollect;
    inline static Static<Event<EntityProducer*>> OnIdle;
    inline static Static<Event<EntityProducer*>> OnStart;
    inline static Static<Event<EntityProducer*>> OnBonusEnd;

    Ref<ComponentJobQueueData> jobs;
    Ref<ComponentMapObjectData> map;
    Ref<ComponentAnimatorData> anim;
    // It plays "start" and "end" by itself.
    bool UseAnimator = true;

    void Init() override;
    void OnViewEnable() override;

    bool IsReady() const { return jobs->GotDrop(); }
    bool IsWorking() const { return jobs->GotJob(); }
    std::vector<SharedDrop> GetDrop() const { return jobs->GetDrop(); }

    // Whether the player has the ingredients.
    virtual bool CanStart(const Recipe& recipe) const;
    // True when the job was queued now. What is missing is offered for gems, and the job follows the payment.
    virtual bool StartJob(const Recipe& recipe);
    // By the first recipe.
    virtual bool StartJob();
    virtual bool StartJob(const ItemData* item);
    // Whose ingredients are paid already. False when it can't take the job any more.
    virtual bool StartPaidJob(const Recipe& recipe);
    virtual bool IsIdle() const { return !IsWorking() && !IsReady(); }
    // One product and all others of its kind, or everything that waits when none is given.
    virtual bool TryCollect(const SharedDrop& drop);

protected:
    // For one more job, whose product must not take the place of one that waits.
    bool HasRoom() const;
    // The n-th one of the type; none when there are fewer.
    Recipe RecipeAt(std::size_t index) const;
    // Takes the ingredients and answers true, or offers what is missing: StartPaidJob follows the payment,
    // and the player gets the ingredients back when it fails.
    bool PayIngredients(const Recipe& recipe);

private:
    // Who has used up a crop plants it again for nothing.
    bool IsSeedFree(const ItemCraftData& recipe) const;
    void ShowCollected(PlayerItems::EffectStack stack);
    static void ShowFromBubble(EntityProducer* producer, PlayerItems* items, PlayerItems::EffectStack stack);
    static Routine ShowLater(Ref<EntityProducer> producer, Ref<PlayerItems> items,
                             PlayerItems::EffectStack stack);
};
