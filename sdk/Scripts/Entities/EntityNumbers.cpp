#include "sdk/Scripts/Entities/EntityNumbers.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/Entities/EntityID.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"

std::uint16_t EntityNumbers::Next(bool isDefault, const std::function<EntityBase*(std::uint16_t)>& ownerOf) {
    if (isDefault) {
        if (maxIdDef > EntityID::highestNumber)
            return Log::Error("No number is left for a default entity"), 0;
        return EntityID::GetValue(maxIdDef++, true);
    }
    while (!freeIDs.empty()) {
        int number = freeIDs.front();
        freeIDs.erase(freeIDs.begin());
        // From a damaged save.
        if (number == 0 || number > EntityID::highestNumber) continue;
        std::uint16_t identity = EntityID::GetValue(number, false);
        EntityBase* owner = ownerOf(identity);
        if (!owner && !IsReserved(number)) return identity;
        Log::Error("Entity with ID " + std::to_string(number) + " already exists (" +
                   (owner ? owner->name() : "null") + "). Searching for another free ID...");
    }
    for (; maxId <= EntityID::highestNumber; ++maxId) {
        std::uint16_t identity = EntityID::GetValue(maxId, false);
        if (IsReserved(maxId) || ownerOf(identity)) continue;
        ++maxId;
        return identity;
    }
    return Log::Error("No number is left for a new entity"), 0;
}

void EntityNumbers::GiveBack(std::uint16_t number) {
    Extensions::AddOnce(freeIDs, number);
    if (IsReserved(number)) reserved[number] = false;
}

void EntityNumbers::SetHighest(int number) {
    maxId = std::max<int>(START_ID, number + 1);
}

void EntityNumbers::Read(int storedMaxId, std::vector<std::uint16_t> storedFreeIDs,
                         const std::vector<std::uint16_t>& ofRecords) {
    freeIDs = std::move(storedFreeIDs);
    reserved.assign(EntityID::highestNumber + 1, false);
    int highest = 0;
    for (std::uint16_t number : ofRecords) {
        reserved[number] = true;
        highest = std::max<int>(highest, number);
    }
    SetHighest(highest);
    if (storedMaxId <= EntityID::highestNumber) maxId = std::max(maxId, storedMaxId);
}
