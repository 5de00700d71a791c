#pragma once

#include <functional>
#include <optional>

#include "engine/scene/Routine.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/Items/PlayerItems.h"

class Animator;
class ComponentAnimatorData;
class FilterValuesLocalData;

// What the player takes away piece by piece. Each time costs a life, and perhaps a tool.
class EntityCollectable : public EntityBase {
public:
    // Asked before anything is taken, with whether it needs no tool. All must agree.
    inline static Static<ConsentEvent<EntityCollectable*, bool>> OnCollect;
    // May answer what is to be seen meanwhile; the last answer counts.
    inline static Static<BasicEvent<std::optional<Routine>, EntityCollectable*>> OnCollectAnimation;
    inline static Static<Event<EntityCollectable*>> OnCollected;

    std::uint8_t LivesMax = 0;
    const ItemData* ItemRequired = nullptr;
    std::uint8_t Lives = 0;
    Ref<ComponentAnimatorData> anims;
    // Set while it is being collected.
    RoutineHandle CurrentAnimation;

    void Init() override;
    JsonObject Serialize() override;
    void Deserialize(const JsonObject& record) override;

    virtual bool CanCollect() const;
    // A forced one takes no tool. True when it took place.
    virtual bool Collect(bool forced);
    virtual void CollectLivesChange();

    const FilterValuesLocalData* GetFilter() const;
    // Takes the tap when the player's level is too low for the tool, and says so.
    bool RefuseLevel(bool isOwnTown);
    Routine CollectAnimation(Ref<Animator> animator);
    Routine CompleteCollection(Routine routine, std::function<void()> action);
    bool DoCollect(PlayerItems::EffectStack stack);
};
