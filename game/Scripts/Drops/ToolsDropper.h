#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "game/Scripts/Drops/DropSettings.h"
#include "sdk/Scripts/Entities/Enumerations.h"

class EntityBase;
class Player;
class SceneObject;

// The extra items that buildings, obstacles and clickers give when the player collects from them.
class ToolsDropper : public Component {
public:
    // Where an item can drop.
    struct ItemKeys {
        std::vector<DropSettings::KeyInfo> Info;
        std::vector<std::string> Keys;
        std::vector<const EntityData*> Entities;
        // Only whether it is above 0 says anything.
        float TotalChance = 0;
    };

    // Their keys are names of entity types; those of clickers are numbers of groups, perhaps with "_" and a
    // postfix.
    DropSettings HouseDrops;
    DropSettings GarbageDrops;
    DropSettings FarmDrops;
    DropSettings FactoryDrops;
    DropSettings BuyableClickersDrops;
    DropSettings ClickerDrops;
    int ClickerExperienceGain = 1;

    // The one that was enabled last.
    static Ref<ToolsDropper> Instance();

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void OnEnabled() override;

    // False when the drop doesn't fit. A visited town drops nothing, which is fine.
    static bool Drop(Player* player, const DropSettings& table, const std::string& key, SceneObject* source,
                     bool forced, bool noStorageDialogue, DisplayType display);
    static bool Drop(EntityBase* entity, const DropSettings& table, bool forced, bool noStorageDialogue,
                     DisplayType display);
    // What comes with products that the player collects from a building. False when it doesn't fit.
    bool OnProducerCollect(EntityBase* entity);
    // What comes with a removed obstacle.
    bool OnObstacleCollect(EntityBase* entity, bool forced);

    // What a tapped clicker gives, and experience for every tap. The postfix tells kinds of one group apart.
    bool OnClickerTapped(std::optional<int> groupIndex, const std::string& postfix, SceneObject* view);

    // Makes this the only drop of a farm's or factory's type.
    void ForceAddDrop(EntityCategory category, const std::string& entityName, const SharedItem& drop);
    // All that a type can drop.
    static ItemList GetEntityDrop(const EntityData* type);
    // All that a clicker group can drop.
    ItemList GetAllDropItems(int groupIndex) const {
        return ClickerDrops.GetAllItem(std::to_string(groupIndex));
    }
    // The ids of what can drop and has a source in the town.
    std::vector<int> GetAllItems() const;
    static std::vector<int> GetAllDropItems();
    static const ItemKeys& GetDropperInfo(int itemId);
    static const std::vector<std::string>& GetDropperKeys(const ItemData* item);
    static const std::vector<const EntityData*>& GetDroppers(const ItemData* item);

private:
    // By the item's id, as they are asked for.
    std::map<int, ItemKeys> item2Keys;

    // The table of buildings of a category, if there is one.
    DropSettings* TableOf(EntityCategory category);
};
