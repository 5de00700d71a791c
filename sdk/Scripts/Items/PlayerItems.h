#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Static.h"
#include "sdk/Scripts/Items/UnknownRecords.h"
#include "sdk/Scripts/User/PlayerStored.h"

class JsonArray;
class MapObject;
class SceneObject;
class VirtualGood;

// Everything the player owns, in storages chosen by the items' categories. All changes of items go through
// here.
class PlayerItems : public PlayerStored {
public:
    class Storage;

    // A change whose display waits for an animation.
    struct OnItemUpdateStack {
        int ID;
        int Count;
        Ref<SceneObject> Object;
        DisplayType Type;
        bool IsFirstItem;
    };
    struct EffectStack {
        std::vector<OnItemUpdateStack> Stack;
    };

    // Implemented by components on the player's object that want items.
    class IItemRequester {
    public:
        virtual ~IItemRequester() = default;
        Event<> OnUpdate;
        virtual int GetItemRequested(int itemId) const = 0;
    };

    // Item id, change, source of the change, why.
    inline static Static<Event<int, int, SceneObject*, StatisticTag>> OnGlobalItemsUpdate;
    inline static Static<Event<::Player*, int, int, StatisticTag>> ItemsUpdatedEventGlobal;
    // The last flag: the first of its kind ever.
    inline static Static<Event<::Player*, int, int, SceneObject*, DisplayType, bool>>
        ItemUpdatedEventEndGlobal;
    inline static Static<Event<const VirtualGood*>> OnGlobalPurchased;
    // What showed the upgrade, if anything, and the storage's new level.
    inline static Static<Event<MapObject*, int>> OnGlobalStorageUp;
    Event<int, int, StatisticTag> ItemsUpdatedEvent;
    Event<int, int, SceneObject*, DisplayType, bool> ItemUpdatedEventEnd;

    // What a new profile starts with.
    ItemList itemsDefault;
    // Authored and never changed while the game runs. The first one takes what no other wants.
    std::vector<std::shared_ptr<Storage>> Storages;
    // Levels reached whose rewards wait for PlayerExperience::TakeReward.
    std::vector<int> levelRewards;

    PlayerItems();
    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void Start() override;
    void Update() override;

    bool CanSave() const override { return true; }
    JsonObject Serialize() override;
    void BeforeDeserialize() override;
    void Deserialize(const JsonObject& section) override;

    Storage* GetStorage(int itemId) const;
    // The first storage when none has the tag.
    Storage* GetStorage(std::string_view tag = {}) const;
    SharedItem GetItem(int id) const;
    SharedItem GetItem(std::string_view name) const;
    // Made empty when missing.
    SharedItem GetItemForced(int id);
    SharedItem Coins();
    SharedItem Gems();
    SharedItem Experience();
    int ItemCount(int id) const;
    int ItemCount(std::string_view name) const;
    ItemList GetItems(ItemCategory category) const;
    ItemList GetItemTypesByCategory(ItemCategory category) const { return GetItems(category); }

    bool CanRemoveItem(int id, int count) const { return ItemCount(id) >= count; }
    bool CanRemoveItem(const SharedItem& item) const;
    // In a list, stacks of one kind count together.
    bool CanRemoveItems(const ItemList& items) const;
    int NotEnought(int id, int count) const;
    int NotEnought(const SharedItem& item) const;
    // Empty when nothing is missing.
    ItemList NotEnought(const ItemList& items) const;

    bool CanAddItem(int id, int count, ProcessMethod method = ProcessMethod::Reject) const;
    Storage* GetStorageTight(int id, int count, ProcessMethod method = ProcessMethod::Reject) const;
    Storage* GetStorageTight(const ItemList& adding, ProcessMethod method = ProcessMethod::Reject) const;
    bool CanAddItems(const ItemList& items, ProcessMethod method = ProcessMethod::Reject,
                     bool showExtentMessage = false) const;

    bool AddItem(int id, int count, SceneObject* source, StatisticTag tag,
                 ProcessMethod method = ProcessMethod::Reject, DisplayType display = DisplayType::Normal);
    bool AddItem(const SharedItem& item, SceneObject* source, StatisticTag tag,
                 ProcessMethod method = ProcessMethod::Reject, DisplayType display = DisplayType::Normal);
    bool AddItems(const ItemList& items, SceneObject* source, StatisticTag tag,
                  ProcessMethod method = ProcessMethod::Reject, DisplayType display = DisplayType::Normal);
    bool RemoveItem(int id, int count, SceneObject* source, StatisticTag tag);
    bool RemoveItem(const ItemData* item, int count, SceneObject* source, StatisticTag tag);
    bool RemoveItem(const SharedItem& item, SceneObject* source, StatisticTag tag);
    bool RemoveItems(const ItemList& items, SceneObject* source, StatisticTag tag);

    // Equal items in one stack, absent ones left out. The stacks are new.
    static ItemList SumUp(const ItemList& items);
    // Stacks of the destination grow in place, others are copied behind them. Without a destination the given
    // stacks themselves are answered.
    static ItemList AddItemsToListWithoutDuplicates(const ItemList& added,
                                                    const ItemList* destination = nullptr);
    static ItemList AddItemsToListWithoutDuplicates(const SharedItem& added,
                                                    const ItemList* destination = nullptr);
    static void MultResources(const ItemList& resources, float multiplier);

    // Display events made between the two wait in the batch until it is executed.
    static void EffectDelayBegin();
    static EffectStack EffectDelayEnd();
    void EffectDelayExecute(const EffectStack& stack);
    // All of them shown at this object.
    void EffectDelayExecute(EffectStack stack, SceneObject* from);

    // What all requesters want together.
    int GetItemRequested(int itemId) const;
    static int GetItemRequested(const IItemRequester& requester, int itemId) {
        return requester.GetItemRequested(itemId);
    }

    // Credits a bought bundle, at once or as soon as the own town is there. The store may only hear that the
    // purchase is complete when `onStored` is called: a save on the disk then holds the goods. What the store
    // delivers again under the same transaction is credited once.
    static void Purchase(const std::string& sku, std::function<void()> onStored = {},
                         const std::string& transaction = {});
    static void purchase(const std::string& sku) { Purchase(sku); }

    // Offers to enlarge the storage, or the one that has no room for the items. None does nothing.
    void ExtendStorage(Storage* storage);
    void ExtendStorage(const SharedItem& adding);
    void ExtendStorage(const ItemList& adding);
    // Enlarges every storage, without a price, until it holds its share of the capacity.
    void RecalcStorage(int capacity);
    // Finds the storage of every item. A forced rebuild also forgets which items were ever seen.
    void InitCache(bool forced = false);

private:
    void RaiseItemEvents(int id, int change, SceneObject* source, StatisticTag tag, DisplayType display,
                         bool isFirst);
    void EchoUpdate(int id, int change, StatisticTag tag);
    void EchoDisplay(int id, int change, SceneObject* source, DisplayType display, bool isFirst);
    void RefreshRequests();
    void ResetRequests(::Player* player, bool firstLoad);
    void OnPlayerSaved(::Player* player);
    void AddSaved(const JsonArray& records);
    // Without a list the player has seen what is there.
    void ReadSeen(const JsonArray& seen);
    bool IsKnown(int id) const { return id >= 0 && std::size_t(id) < shownItems.size(); }

    UnknownRecords unknown;
    // By item id.
    std::vector<char> shownItems;
    std::vector<Storage*> storageBindings;
    std::vector<int> requestCount;
    std::vector<Ref<IItemRequester>> requesters;
};
