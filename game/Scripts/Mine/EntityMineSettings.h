#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/base/Enumeration.h"
#include "engine/base/Flags.h"
#include "engine/scene/Component.h"
#include "sdk/Scripts/Items/Item.h"
#include "sdk/Scripts/Tools/Pair.h"
#include "sdk/Scripts/Tools/TypeSerialized.h"

class Sprite;
class UIMineItem;
class UIMineToolAnimation;

// What a mine is made of and dug with. It stands on the template of the mine's view. Saved mines keep their
// blocks and ores as places in these lists.
class EntityMineSettings : public Component {
public:
    class ToolLogic;

    struct TypeBase {
        int id = 0;
        std::string Name;
        // How often it is drawn, beside the others.
        float Weight = 1;

        void Fields(FieldVisitor& fields);
        bool operator==(const TypeBase& other) const { return id == other.id; }
    };

    struct BlockType : TypeBase {
        // Without one, the block never hides an ore.
        float OreChanceMultiplier = 1;
        // Open space, whatever its hit points.
        bool Transparent = false;
        // Below 0 nothing destroys it.
        int HP = 1;
        // How far a new block spreads, and what it loses with each step.
        IntPair Expand;
        IntPair ExpandReduction;
        // The block, then what covers its edges: up, right, down, left.
        std::vector<const Sprite*> Images;

        void Fields(FieldVisitor& fields);
        bool IsDestructable() const { return HP >= 0; }
    };

    struct OreType : TypeBase {
        enum class RewardType { Fixed, Random };

        RewardType Type = RewardType::Fixed;
        // An item, or a row of the order generator.
        int DataID = 0;
        // Seen in the block that hides it.
        const Sprite* Image = nullptr;
        // Of the loose ore.
        Ref<UIMineItem> Prefab;

        void Fields(FieldVisitor& fields);
        // What it gives; random ores draw anew each time.
        ItemList GetItems() const;
    };

    struct Tool {
        enum class PlacementType { AtBlocks = 1, AtEmptySpace = 2, Anywhere = 3 };

        std::string Name;
        // One use takes one of these.
        int Item = 0;
        int Damage = 1;
        PlacementType Placement = PlacementType::AtEmptySpace;
        Ref<UIMineToolAnimation> ToolPrefab;
        // Its ToolLogic.
        TypeSerialized logic;

        void Fields(FieldVisitor& fields);
        const ::ItemData* ItemData() const;
        // Made on first use.
        ToolLogic* Logic() const;

    private:
        // Copies of the tool share it; the last one takes it along.
        mutable std::shared_ptr<ToolLogic> _logic;
    };

    int GridWidth = 7;
    // With the lines below the floor, which aren't shown yet.
    int GridHeight = 7;
    int FloorLevel = 7;
    // The first fills a line that nothing could break, the second opens a way down.
    std::vector<BlockType> TileTypes;
    // Cracks, from the first damage on.
    std::vector<const Sprite*> DamageFrames;
    std::vector<OreType> OreTypes;
    float OreChance = 0.05f;
    std::vector<Tool> Tools;

    void Fields(FieldVisitor& fields) override;
    // Numbers the types. Whoever changes the lists calls it.
    void OnValidate();
    // None when the mine has no such type.
    const BlockType* FindBlock(int id) const;
    const OreType* FindOre(int id) const;
};

template <>
inline constexpr auto enumMembers<EntityMineSettings::OreType::RewardType> =
    Members<EntityMineSettings::OreType::RewardType>({{"Fixed", 0}, {"Random", 1}});
template <>
inline constexpr auto enumMembers<EntityMineSettings::Tool::PlacementType> =
    Members<EntityMineSettings::Tool::PlacementType>({{"AtBlocks", 1}, {"AtEmptySpace", 2}, {"Anywhere", 3}});
template <>
inline constexpr bool isFlags<EntityMineSettings::Tool::PlacementType> = true;
