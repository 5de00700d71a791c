#pragma once

#include <string>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Flags.h"
#include "engine/base/Static.h"
#include "sdk/Scripts/Database/DatabaseEntry.h"
#include "sdk/Scripts/Entities/Enumerations.h"
#include "sdk/Scripts/Items/Item.h"
#include "sdk/Scripts/Tools/TypeSerialized.h"

class EntityBuildData;
class Player;
class SceneObject;

// A kind of town object: how placed ones behave and look, and on which terms the player may buy one.
class EntityData : public DatabaseEntry {
public:
    // Flags; the text of a value names those that are set.
    enum class CanBuyResult : std::uint8_t {
        Success = 0,
        FailNotBuyable = 1,
        FailInsufficientLevel = 2,
        FailLimitReached = 4,
        FailNeedParent = 8,
        FailPoplulationLimit = 16,
        FailCustom = 32
    };
    struct CanBuyInfo {
        CanBuyResult Type = CanBuyResult::Success;
        std::string Message;
        CanBuyInfo(CanBuyResult type);
        CanBuyInfo(CanBuyResult type, std::string message) : Type(type), Message(std::move(message)) {}
        operator CanBuyResult() const { return Type; }
    };

    // A handler forbids the purchase by clearing the flag, and may say why.
    inline static Static<Event<const EntityData*, bool&, std::string&>> OnCanBuy;

    const Sprite* IconGUI = nullptr;
    // None leaves it to the category or the table.
    TypeSerialized IndividualBehaviour;
    // The template that placed entities copy for their view.
    Ref<SceneObject> prefab;
    // In ascending order of their levels.
    std::vector<EntityBuildData> shopPacks;

    EntityData();
    ~EntityData() override;
    void Fields(FieldVisitor& fields) override;
    void AfterLoad() override;

    EntityCategory Category() const { return category; }
    void SetCategory(EntityCategory value);
    // None when no class of that name exists.
    const ClassInfo* GetBehaviour() const;

    // Of the forms with a player, none means the current one.
    const EntityBuildData* GetPack(const Player* player = nullptr) const;
    const EntityBuildData* GetPack(int level, int count, int population) const;
    const EntityBuildData* GetPackLast(const Player* player = nullptr) const;
    const EntityBuildData* GetPackLast(CanBuyResult& result, const Player* player = nullptr) const;
    const EntityBuildData* GetPackLast(int level, int population, int count) const;
    const EntityBuildData* GetPackLast(CanBuyResult& result, int level, int population, int count) const;
    int GetMaximum(const Player* player = nullptr) const;
    int GetMinLevel() const;
    SharedItem GetPrice(const Player* player = nullptr) const;
    // What was paid for the last one that stands in the town.
    SharedItem SellPrice(const Player* player = nullptr) const;
    int GetBuildTime(const Player* player = nullptr) const;
    int GetBuildReward(const Player* player = nullptr) const;
    const EntityData* GetParent(const Player* player = nullptr) const;
    int GetParentsRequired(const Player* player = nullptr) const;
    CanBuyInfo CanBuy(const Player* player = nullptr) const;

    const std::vector<Ref<iComponent>>* ComponentList() const override;
    std::string GetCategoryKey() const override;
    std::uint8_t GetCategoryID() const override { return std::uint8_t(category); }
    void SetCategory(std::uint8_t value) override { SetCategory(EntityCategory(value)); }

private:
    EntityCategory category = EntityCategory::None;
};

// The terms of buying an entity type from one level on.
class EntityBuildData {
public:
    int level = 1;
    // Needed to finish the construction.
    ItemList FinalizePrice;
    int price = 0;
    int expOnBuild = 0;
    int time = 0;
    // -1 is without limit.
    int maxSelfCount = -1;
    const EntityData* Parent = nullptr;
    int minParentCount = 0;
    int PopulationRequired = 0;

    void Fields(FieldVisitor& fields);
    // The first currency of the item table when none is authored.
    const ItemData* itemType() const;
    void SetItemType(const ItemData* row) { _itemType = row; }
    SharedItem Item() const;

private:
    mutable const ItemData* _itemType = nullptr;
};

template <>
inline constexpr bool isFlags<EntityData::CanBuyResult> = true;
template <>
inline constexpr auto enumMembers<EntityData::CanBuyResult> =
    Members<EntityData::CanBuyResult>({{"Success", 0},
                                       {"FailNotBuyable", 1},
                                       {"FailInsufficientLevel", 2},
                                       {"FailLimitReached", 4},
                                       {"FailNeedParent", 8},
                                       {"FailPoplulationLimit", 16},
                                       {"FailCustom", 32}});
