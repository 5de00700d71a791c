#pragma once

#include "engine/base/Enumeration.h"
#include "sdk/Scripts/Database/DatabaseEntry.h"

class SceneObject;

// One modifier of a unit's abilities.
struct Stat {
    enum class Identifier { None, Health, Damage, Range, DamageReduction, DamageMultiplier };
    enum class Modifier { Add, Add_Percent };

    Identifier identifier = Identifier::None;
    Modifier modifier = Modifier::Add;
    int amount = 0;

    void Fields(FieldVisitor& fields);
};
template <>
inline constexpr auto enumMembers<Stat::Identifier> = Members<Stat::Identifier>({{"None", 0},
                                                                                 {"Health", 1},
                                                                                 {"Damage", 2},
                                                                                 {"Range", 3},
                                                                                 {"DamageReduction", 4},
                                                                                 {"DamageMultiplier", 5}});
template <>
inline constexpr auto enumMembers<Stat::Modifier> = Members<Stat::Modifier>({{"Add", 0}, {"Add_Percent", 1}});

// An id of some row with an amount.
struct Stack {
    int id = 0;
    int amount = 0;
};

struct UnitLevelData {
    std::vector<Stat> stats;
    void Fields(FieldVisitor& fields);
};

// A kind of unit with its look and its abilities by level.
class UnitData : public DatabaseEntry {
public:
    std::vector<UnitLevelData> levels;
    Ref<SceneObject> appearance;

    void Fields(FieldVisitor& fields) override;
    const std::vector<Ref<iComponent>>* ComponentList() const override { return nullptr; }
    std::string GetCategoryKey() const override { return "none"; }
    std::uint8_t GetCategoryID() const override { return 0; }
    void SetCategory(std::uint8_t) override {}
};
