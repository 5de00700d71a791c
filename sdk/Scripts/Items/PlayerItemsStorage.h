#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Static.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Localization/StringLocale.h"
#include "sdk/Scripts/Tools/JsonObject.h"

class Sprite;

// A place for items of some categories. It grows by levels.
class PlayerItems::Storage : public std::enable_shared_from_this<PlayerItems::Storage> {
public:
    // What a step of the level costs from this level on.
    struct UpgradeItemsLevel {
        int Level = 0;
        // Goes on counting for its own levels when a higher entry applies.
        bool Inherited = true;
        ItemList UpgradeItems;

        void Fields(FieldVisitor& fields);
    };

    // After an upgrade; the map object may be none.
    inline static Static<Event<Storage*, MapObject*>> OnStorageUpdate;

    Ref<PlayerItems> Owner;
    // Its key is also the storage's tag.
    StringLocale StorageName;
    const Sprite* StorageIcon = nullptr;
    // Bit c: items of the category c belong here.
    int CategoryMask = 0;
    // Stacks that reach 0 stay.
    ItemList Items;
    int defaultSize = 60;
    int bonusSize = 20;
    int StorageLevel = 0;
    // In rising order of their levels.
    std::vector<UpgradeItemsLevel> StorageUpgradeItems;

    void Fields(FieldVisitor& fields);

    int Size() const { return SizeAt(StorageLevel); }
    int NextSize() const { return SizeAt(StorageLevel + 1); }
    // An addition may fill one place more than the room test promises.
    int MaxCapacity() const { return Size() + 1; }
    // Without weightless items.
    int CurrentAmount() const { return currentAmount; }

    SharedItem GetItem(int id) const;
    SharedItem GetItem(std::string_view name) const;
    // Made empty when missing.
    SharedItem GetItemForced(int id);
    ItemList& GetItems() { return Items; }
    ItemList GetItems(ItemCategory category) const;

    bool CanAdd(int id, int count, ProcessMethod method = ProcessMethod::Reject);
    // Offers to enlarge the storage when it is refused or the storage is more than full.
    bool Add(int id, int count, ProcessMethod method = ProcessMethod::Reject);
    bool Add(const ItemData* item, int count, ProcessMethod method = ProcessMethod::Reject);
    bool Add(const SharedItem& item, ProcessMethod method = ProcessMethod::Reject);
    bool CanRemove(int id, int count) const;
    bool Remove(int id, int count);
    bool Remove(const ItemData* item, int count);
    bool Remove(const SharedItem& item);
    void Clear();

    // Without prices it never grows.
    bool CanUpgrade() const { return !StorageUpgradeItems.empty(); }
    // Of the next level. Below the first entry it is free.
    ItemList UpgradePrice() const;
    // Pays the price and raises the level, or changes nothing.
    bool TryUpgrade(MapObject* mapObject = nullptr);
    // Raises the level until the storage holds so much.
    void GrowTo(int size);

    JsonObject Serialize() const;
    void BeforeDeserialize(const JsonObject& data) { jsonData = data; }
    void DeserializeStorage();
    // The saved stacks, once.
    JsonArray TakeSavedItems();

private:
    int SizeAt(int level) const;

    int currentAmount = 0;
    // Its saved record, between the two steps of reading.
    JsonObject jsonData{nullptr};
};
