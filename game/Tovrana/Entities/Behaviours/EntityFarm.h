#pragma once

#include "sdk/Scripts/Entities/Behaviours/EntityProducer.h"

// A field. A seed that is all used up is given back, so that it can always be planted.
class EntityFarm : public EntityProducer {
public:
    // The player has none left, and none grows or waits on a field. No player means the current one.
    static bool IsAllSpent(const ItemData* item, const ::Player* player = nullptr);
    static bool IsAllSpent(int itemId, const ::Player* player = nullptr);
    static bool IsAllSpent(const SharedItem& stack, const ::Player* player = nullptr);

    bool CanStart(const Recipe& recipe) const override;
    using EntityProducer::StartJob;
    // Always true.
    bool StartJob(const Recipe& recipe) override;
};
