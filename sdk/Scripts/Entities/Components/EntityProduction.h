#pragma once

#include <cstdint>
#include <memory>

#include "sdk/Scripts/Items/Item.h"

class ItemCraftData;

// A number of units of one product. Without a product the id is -1.
class EntityProduction : public ISerializable<JsonObject> {
public:
    int ID = -1;
    const ItemData* AsItem = nullptr;
    int Count = 0;

    EntityProduction() = default;
    EntityProduction(int id, int count);
    explicit EntityProduction(const ItemCraftData& recipe);

    SharedItem ToItem() const { return Item::Make(AsItem, Count); }
    JsonObject Serialize() override;
    void Deserialize(const JsonObject& data) override;
};

// Something being made, done when the game clock reaches its end.
class EntityJob : public EntityProduction {
public:
    // Only the job's queue may change it, as it keeps the end of its current job beside the jobs.
    std::int64_t endingTime = 0;
    // From when the job was queued to its end, jobs ahead of it included; -1 when an old save doesn't know.
    int Length = -1;

    EntityJob() = default;
    EntityJob(int id, int count, std::int64_t endingTime);

    // Seconds that are left; negative once it is over.
    int Timer() const;
    bool IsDone() const;
    // More is left than there was at first: the clock has been set back.
    bool IsOverlong() const;
    JsonObject Serialize() override;
    void Deserialize(const JsonObject& data) override;
};

// A finished product that waits on its entity.
class EntityDrop : public EntityProduction {
public:
    using EntityProduction::EntityProduction;
    explicit EntityDrop(const EntityProduction& production) : EntityProduction(production) {}

    // Expires with the bonus window unless it waits alone. Not saved.
    bool isBonus = false;
};

using SharedJob = std::shared_ptr<EntityJob>;
using SharedDrop = std::shared_ptr<EntityDrop>;
