#pragma once

#include <cstdint>
#include <memory>

#include "sdk/Scripts/Entities/Components/EntityProduction.h"

// Something being made, done when the game clock reaches its end.
class EntityJob : public EntityProduction {
public:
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

using SharedJob = std::shared_ptr<EntityJob>;
