#pragma once

#include <cstdint>
#include <functional>
#include <vector>

class EntityBase;

// Which numbers a town's entities get: those that were given back first, in their order, then fresh ones.
class EntityNumbers {
public:
    static constexpr std::uint16_t START_ID = 10;

    // The identity of a new entity, or 0 when all numbers are in use.
    std::uint16_t Next(bool isDefault, const std::function<EntityBase*(std::uint16_t identity)>& ownerOf);
    void GiveBack(std::uint16_t number);
    void SetHighest(int number);

    // As a save has them. The records' numbers, read from its list, aren't given to anybody else: not while
    // they come to life, and not while one can't, as its row is missing.
    void Read(int maxId, std::vector<std::uint16_t> freeIDs, const std::vector<std::uint16_t>& ofRecords);
    // Whether it was among those that were given back.
    bool TakeOut(std::uint16_t number) { return std::erase(freeIDs, number) > 0; }
    void Clear() { freeIDs.clear(); }

    int MaxId() const { return maxId; }
    const std::vector<std::uint16_t>& FreeIDs() const { return freeIDs; }

private:
    bool IsReserved(int number) const {
        return std::size_t(number) < reserved.size() && reserved[std::size_t(number)];
    }

    int maxId = START_ID;
    int maxIdDef = START_ID;
    std::vector<std::uint16_t> freeIDs;
    std::vector<bool> reserved;
};
