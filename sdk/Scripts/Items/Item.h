#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "sdk/Scripts/Items/Enumerations.h"
#include "sdk/Scripts/Tools/ISerializable.h"

class FieldVisitor;
class Item;
class ItemData;

// A stack has identity: lists hold the same stack, and a change shows in all of them. Only Clone makes
// another.
using SharedItem = std::shared_ptr<Item>;
using ItemList = std::vector<SharedItem>;

// An amount of one kind of item. The kind is looked up on first use, so a stack may exist before the item
// table does.
class Item : public ISerializable<JsonObject> {
public:
    int Count = 1;

    Item() = default;
    Item(int id, int count) : Count(count), dataId(id) {}
    Item(const ItemData* data, int count);
    explicit Item(const JsonObject& data) { Item::Deserialize(data); }
    Item& operator=(const Item&) = delete;

    static SharedItem Make(int id, int count) { return std::make_shared<Item>(id, count); }
    static SharedItem Make(const ItemData* data, int count) { return std::make_shared<Item>(data, count); }
    SharedItem Clone() const;

    // None when no row has the id; a missing row is looked for again on the next read.
    const ItemData* Data() const;
    // It has an id, but no row has it.
    bool LacksRow() const { return !Data() && dataId >= 0; }
    void SetData(const ItemData* row);
    // -1 without a row, whatever id the stack was made with.
    int id() const;
    // Also of a missing row, which may be back with the next start.
    int SavedId() const { return LacksRow() ? dataId : id(); }
    std::string name() const;
    ItemCategory Category() const;
    bool IsWeightless() const;
    // In coins, by the basic price.
    std::int64_t Worth() const;
    // Of the storage in which the current player keeps this item.
    int maxCapacity() const;
    std::string SaveName() const;
    // -1 while there is no table.
    static int CoinID();
    static int GemId();
    // New stacks. What the player has is in PlayerItems.
    static SharedItem Coins(int count) { return Make(CoinID(), count); }
    static SharedItem Gems(int count) { return Make(GemId(), count); }

    // Both are of one kind, whose row may be missing; counts don't matter.
    static bool Equal(const Item* first, const Item* second);
    bool operator==(const Item& other) const { return Equal(this, &other); }
    static bool IsIdentical(const Item& first, const Item& second);

    // They change this stack. One of another row changes nothing and is logged.
    Item& operator+=(const Item& other);
    Item& operator-=(const Item& other);
    Item& operator+=(int value);
    Item& operator-=(int value);

    static int BoostValue(int value, float boost);
    static SharedItem BoostItem(const SharedItem& item, float boost, bool clone);
    static ItemList BoostItems(const ItemList& items, float boost, bool clone);

    JsonObject Serialize() override;
    void Deserialize(const JsonObject& data) override;
    static bool IsJsonDataKeyValid(std::string_view key) { return key == "c"; }
    static std::string SerializeToJsonString(const ItemList& items);

    void Fields(FieldVisitor& fields);

protected:
    Item(const Item&) = default;

private:
    int dataId = -1;
    mutable const ItemData* data = nullptr;
};
