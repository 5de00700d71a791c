#include "sdk/Scripts/Entities/Components/EntityJob.h"

#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/Tools/JsonObject.h"

EntityJob::EntityJob(int id, int count, std::int64_t endingTime)
    : EntityProduction(id, count), endingTime(endingTime), Length(int(endingTime - Clocks::time)) {}

int EntityJob::Timer() const {
    return int(endingTime - Clocks::time);
}
bool EntityJob::IsDone() const {
    return Clocks::time >= endingTime;
}

bool EntityJob::IsOverlong() const {
    return Length >= 0 && endingTime > Clocks::time + Length;
}

JsonObject EntityJob::Serialize() {
    JsonObject data = EntityProduction::Serialize();
    data.Set("t", endingTime);
    data.Set("l", Length);
    return data;
}

void EntityJob::Deserialize(const JsonObject& data) {
    EntityProduction::Deserialize(data);
    endingTime = JSONHelper::Get(data, "t", Clocks::time);
    Length = JSONHelper::Get(data, "l", -1);
}
