#pragma once

#include <string>
#include <vector>

#include "game/Scripts/Drops/DropSetting.h"
#include "sdk/Scripts/Items/Item.h"

class EntityData;

// The drops of one kind of source.
class DropSettings {
public:
    struct KeyInfo {
        std::string Key;
        // Whose name the key is; or none.
        const EntityData* Entity = nullptr;
        // That one collect gives the item, from 0 to 1.
        float Chance = 0;
    };

    // Its mode, chance and list are those of the table.
    DropSetting DropChanceDefault;
    std::vector<DropSetting> DropChance;

    void Fields(FieldVisitor& fields);
    // Makes an entry for each key in this order, and removes all others.
    void Init(const std::vector<std::string>& keys);
    // Entries without a chance of their own take the table's.
    void Prepare();

    // One draw: up to two stacks.
    ItemList GetItem(const std::string& key) const;
    // All that can drop; none of an unknown key.
    ItemList GetAllItem(const std::string& key) const;
    std::vector<KeyInfo> GetAllKeys(const ItemData* item) const;
    DropSetting* Find(const std::string& key);
    const DropSetting* Find(const std::string& key) const;

private:
    float Probability(const DropSetting& entry, const ItemData* item) const;
};
