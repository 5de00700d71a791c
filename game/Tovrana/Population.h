#pragma once

#include <unordered_set>

#include "engine/base/Event.h"
#include "engine/base/Static.h"
#include "sdk/Scripts/Tools/JsonObject.h"
#include "sdk/Scripts/User/PlayerStored.h"

class EntityBase;
class EntityData;

// How many citizens the town holds and how many it can take. Never saved: the town's entities tell it anew.
class Population : public PlayerStored {
public:
    static constexpr int LimitStart = 100;

    // What one entity of a type adds.
    struct PopulationInfo {
        int Value = 0;
        int Limit = 0;
        bool isFilled() const { return Value != 0 || Limit != 0; }
        PopulationInfo operator+(const PopulationInfo& other) const {
            return {Value + other.Value, Limit + other.Limit};
        }
    };

    inline static Static<Event<Population*>> OnValuesGlobalChanged;
    inline static Static<Event<int>> OnValuesUP;
    inline static Static<Event<int>> OnValuesDown;
    inline static Static<Event<int>> OnLimitUP;
    Event<> OnValuesChanged;

    int population() const { return value; }
    int Limit() const { return limit; }
    void SetValue(int number);
    void SetLimit(int number);

    static PopulationInfo GetPopulationInfo(const EntityData* type);
    // Of the current player's construction sites.
    static PopulationInfo IncompletePopulationInfo();
    // With +1 when it comes and -1 when it goes.
    static void OnEntityAppear(EntityBase* entity, int multiplier);

    void OnWake() override;
    JsonObject Serialize() override { return nullptr; }
    void BeforeDeserialize() override;
    void Deserialize(const JsonObject&) override {}

    // Listens to the entities of all towns.
    static void InitStatics();

private:
    // Entities by their identity: each counts once, however often it is reported repaired.
    std::unordered_set<std::uint64_t> counted;
    int value = 0;
    int limit = LimitStart;
};
