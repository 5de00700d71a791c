/*
 * Keeps what a player owns, spread over storages by item category, and tells listeners about
 * changes. InitCache binds each known id to a storage; lookups, additions and removals then go
 * through GetStorage. A successful change runs through RaiseItemEvents, which reports it at once
 * but puts the display event into the innermost open batch, if there is one. Loading adds to the
 * storages directly and so raises none of these events. Goods and seen marks whose row is missing
 * are kept in unknown and written back with the save.
 */
#include "sdk/Scripts/Items/PlayerItems.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <stdexcept>

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Scripts/Bank/PurchaseCredits.h"
#include "sdk/Scripts/Items/PlayerItemsStorage.h"
#include "sdk/Scripts/Items/StorageExtension.h"
#include "sdk/Scripts/Tools/Events.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/Tools/JsonArray.h"
#include "sdk/Scripts/Tools/_ISerializeableHelpers.h"
#include "sdk/Scripts/User/Player.h"
#include "sdk/Scripts/User/PlayerExperience.h"

namespace {

// Beside the storages, as nobody knows to which they belong.
constexpr const char* unknownGoods = "u";

// Open batches of display events, the innermost last. Shared by all players.
Static<std::vector<PlayerItems::EffectStack>> tempStack;

int ExperienceId() {
    return ItemDatabase::instance() ? ItemDatabase::instance()->expId() : -1;
}

}  // namespace

// One storage exists from the start, because the lookups fall back on Storages.front().
PlayerItems::PlayerItems() : Storages{std::make_shared<Storage>()} {}

void PlayerItems::Fields(FieldVisitor& fields) {
    PlayerStored::Fields(fields);
    fields("itemsDefault", itemsDefault)("Storages", Storages);
}

void PlayerItems::OnWake() {
    InitCache();
    // The object listens to its own events and passes them on to the global ones, with the player
    // added.
    ItemsUpdatedEvent.Add(this, &PlayerItems::EchoUpdate);
    ItemUpdatedEventEnd.Add(this, &PlayerItems::EchoDisplay);
    ::Player::OnSaved.Add(this, &PlayerItems::OnPlayerSaved);
}

void PlayerItems::Start() {
    // Takes its size from shownItems, so InitCache has to have run before. While that is empty,
    // GetItemRequested answers 0 for each id.
    requestCount.assign(shownItems.size(), 0);
    if (Player) {
        for (IItemRequester* requester : Player->GetObject()->GetComponents<IItemRequester>()) {
            requesters.push_back(requester);
            requester->OnUpdate.Add(this, &PlayerItems::RefreshRequests);
        }
    }
    ::Player::OnBeforeLoad.Add(this, &PlayerItems::ResetRequests);
}

void PlayerItems::Update() {
    if (Player && Player->IsCurrent()) PurchaseCredits::Step();
}

void PlayerItems::InitCache(bool forced) {
    ItemDatabase* table = ItemDatabase::instance();
    // Runs once unless forced. A forced run also forgets which items were seen, as it assigns
    // shownItems anew.
    if (!table || (!forced && !shownItems.empty())) return;
    // The lists are indexed by id, so a highest id of 40 needs 41 places. Ids without a row keep a
    // null binding, by which AddItem recognizes them.
    std::size_t count = std::size_t(table->maxID() + 1);
    shownItems.assign(count, false);
    storageBindings.assign(count, nullptr);
    for (const std::shared_ptr<Storage>& storage : Storages) storage->Owner = this;
    for (const DatabaseEntry* row : table->Entries()) {
        if (!IsKnown(row->id)) continue;
        // Category 3 becomes bit 8, which is looked for in the mask of each storage.
        int bit = 1 << (row->GetCategoryID() % 32);
        // The last storage that accepts the category holds it.
        auto storage = std::find_if(
            Storages.rbegin(), Storages.rend(),
            [bit](const std::shared_ptr<Storage>& candidate) { return candidate->CategoryMask & bit; });
        // A category that no storage accepts goes to the first one.
        storageBindings[std::size_t(row->id)] =
            storage == Storages.rend() ? Storages.front().get() : storage->get();
    }
}

// ---- Looking up ----

PlayerItems::Storage* PlayerItems::GetStorage(int itemId) const {
    // Ids that are unknown or not bound lead to the first storage, so callers needn't test for
    // null.
    Storage* bound = IsKnown(itemId) ? storageBindings[std::size_t(itemId)] : nullptr;
    return bound ? bound : Storages.front().get();
}

PlayerItems::Storage* PlayerItems::GetStorage(std::string_view tag) const {
    if (!tag.empty()) {
        for (const std::shared_ptr<Storage>& storage : Storages) {
            if (storage->StorageName.tag == tag) return storage.get();
        }
    }
    // An empty tag and one that no storage has both end here.
    return Storages.front().get();
}

SharedItem PlayerItems::GetItem(int id) const {
    return GetStorage(id)->GetItem(id);
}

SharedItem PlayerItems::GetItem(std::string_view name) const {
    ItemDatabase* table = ItemDatabase::instance();
    const ItemData* row = table ? table->Item(name) : nullptr;
    return row ? GetItem(row->id) : nullptr;
}

SharedItem PlayerItems::GetItemForced(int id) {
    return GetStorage(id)->GetItemForced(id);
}

SharedItem PlayerItems::Coins() {
    return GetItemForced(Item::CoinID());
}
SharedItem PlayerItems::Gems() {
    return GetItemForced(Item::GemId());
}
SharedItem PlayerItems::Experience() {
    return GetItemForced(ExperienceId());
}

int PlayerItems::ItemCount(int id) const {
    SharedItem item = GetItem(id);
    return item ? item->Count : 0;
}

int PlayerItems::ItemCount(std::string_view name) const {
    SharedItem item = GetItem(name);
    return item ? item->Count : 0;
}

ItemList PlayerItems::GetItems(ItemCategory category) const {
    ItemList found;
    for (const std::shared_ptr<Storage>& storage : Storages) {
        if (!(storage->CategoryMask & (1 << int(category)))) continue;
        ItemList items = storage->GetItems(category);
        found.insert(found.end(), items.begin(), items.end());
    }
    return found;
}

bool PlayerItems::CanRemoveItem(const SharedItem& item) const {
    return item && CanRemoveItem(item->id(), item->Count);
}

bool PlayerItems::CanRemoveItems(const ItemList& items) const {
    // Amounts are summed by kind before they are compared: two stacks of 3 need 6, even if the
    // player has enough for either alone. A null in the list refuses the whole.
    return std::ranges::count(items, nullptr) == 0 && NotEnought(items).empty();
}

int PlayerItems::NotEnought(int id, int count) const {
    // With 5 owned, 8 wanted gives 3 and 4 wanted gives 0.
    return std::max(0, count - ItemCount(id));
}

int PlayerItems::NotEnought(const SharedItem& item) const {
    return item ? NotEnought(item->id(), item->Count) : 0;
}

ItemList PlayerItems::NotEnought(const ItemList& items) const {
    ItemList sums = SumUp(items), missing;
    // Walks backwards, so what is missing comes out in the reverse order of the sums. The stacks
    // are new and hold just the shortfall.
    for (auto item = sums.rbegin(); item != sums.rend(); ++item) {
        if (int count = NotEnought(*item)) missing.push_back(Item::Make((*item)->id(), count));
    }
    return missing;
}

// ---- Room ----

bool PlayerItems::CanAddItem(int id, int count, ProcessMethod method) const {
    return !GetStorageTight(id, count, method);
}

PlayerItems::Storage* PlayerItems::GetStorageTight(int id, int count, ProcessMethod method) const {
    Storage* storage = GetStorage(id);
    // Null means that there is room; otherwise the result is the storage that lacks it.
    return storage->CanAdd(id, count, method) ? nullptr : storage;
}

PlayerItems::Storage* PlayerItems::GetStorageTight(const ItemList& adding, ProcessMethod method) const {
    if (method == ProcessMethod::NoCheck) return nullptr;
    for (const std::shared_ptr<Storage>& storage : Storages) {
        // In 64 bits, so that large counts can't overflow while they are summed.
        std::int64_t demand = 0;
        for (const SharedItem& item : adding) {
            // What has no row waits outside of the storages.
            bool isStored = item && item->Data() && !item->IsWeightless();
            if (!isStored || GetStorage(item->id()) != storage.get()) continue;
            // Truncation is content when one of each fits.
            demand += method == ProcessMethod::Truncate ? 1 : item->Count;
        }
        // With 18 of 20 places taken, a demand of 3 makes 21 and is too much. A demand of 0 passes
        // even in a storage that is already overfull, as nothing would be put there.
        if (demand > 0 && storage->CurrentAmount() + demand > storage->Size()) return storage.get();
    }
    return nullptr;
}

bool PlayerItems::CanAddItems(const ItemList& items, ProcessMethod method, bool showExtentMessage) const {
    Storage* tight = GetStorageTight(items, method);
    if (tight && showExtentMessage) {
        if (::Player* player = ::Player::Current(); player && player->Items)
            player->Items->ExtendStorage(tight);
    }
    return !tight;
}

// ---- Changes ----

bool PlayerItems::AddItem(int id, int count, SceneObject* source, StatisticTag tag, ProcessMethod method,
                          DisplayType display) {
    // The binding is read only after IsKnown has accepted the id, which keeps the index in range.
    if (!IsKnown(id) || !storageBindings[std::size_t(id)]) {
        Log::Error("Item with ID " + std::to_string(id) + " is out of bounds");
        // The player has it as soon as its row is back.
        if (id >= 0 && count > 0) unknown.Keep(unknownGoods, Item::Make(id, count)->Serialize());
        // Counts as done, since the goods are kept aside and saved. No event is raised for them,
        // and they aren't marked as seen.
        return true;
    }
    // When the storage refuses, nothing is marked and nobody is told.
    if (!GetStorage(id)->Add(id, count, method)) return false;
    // Has to be read before the next line sets the mark, or the display would never learn that the
    // item is new.
    bool isFirst = !shownItems[std::size_t(id)];
    shownItems[std::size_t(id)] = true;
    RaiseItemEvents(id, count, source, tag, display, isFirst);
    if (id == ExperienceId()) PlayerExperience::check();
    return true;
}

bool PlayerItems::AddItem(const SharedItem& item, SceneObject* source, StatisticTag tag, ProcessMethod method,
                          DisplayType display) {
    // Passes the saved id, not id(), which would be -1 without a row; so AddItem can keep the
    // goods under their own number.
    return item && AddItem(item->SavedId(), item->Count, source, tag, method, display);
}

bool PlayerItems::AddItems(const ItemList& items, SceneObject* source, StatisticTag tag, ProcessMethod method,
                           DisplayType display) {
    // The room is checked for the whole list before the first stack is added, so a refusal leaves
    // the player with none of it.
    if (!CanAddItems(items, method, true)) return false;
    // What follows from the first ones may fill the storage; the others are owed all the same.
    if (method == ProcessMethod::Reject) method = ProcessMethod::NoCheck;
    for (const SharedItem& item : items) {
        if (item && item->Count > 0) AddItem(item, source, tag, method, display);
    }
    return true;
}

bool PlayerItems::RemoveItem(int id, int count, SceneObject* source, StatisticTag tag) {
    if (!GetStorage(id)->Remove(id, count)) return false;
    // A removal is reported as a negative change: taking 3 tells listeners -3.
    RaiseItemEvents(id, -count, source, tag, DisplayType::Normal, false);
    return true;
}

bool PlayerItems::RemoveItem(const ItemData* item, int count, SceneObject* source, StatisticTag tag) {
    return item && RemoveItem(item->id, count, source, tag);
}

bool PlayerItems::RemoveItem(const SharedItem& item, SceneObject* source, StatisticTag tag) {
    return item && RemoveItem(item->id(), item->Count, source, tag);
}

bool PlayerItems::RemoveItems(const ItemList& items, SceneObject* source, StatisticTag tag) {
    // Checked as a whole before anything is taken, so a price is paid in full or not at all.
    if (!CanRemoveItems(items)) return false;
    // Summed, so stacks of one kind are removed in one step and reported by one event.
    for (const SharedItem& item : SumUp(items)) RemoveItem(item, source, tag);
    return true;
}

ItemList PlayerItems::SumUp(const ItemList& items) {
    ItemList none;
    // An empty destination, not a null one: null would return the list as it is, with its
    // duplicates.
    return AddItemsToListWithoutDuplicates(items, &none);
}

// The change is made. A listener that fails mustn't keep what was paid for from coming.
void PlayerItems::RaiseItemEvents(int id, int change, SceneObject* source, StatisticTag tag,
                                  DisplayType display, bool isFirst) {
    // Listeners hear of the change in a fixed order: the global event, this player's own, and last
    // the display. Only the display is held back by a batch, so game logic never waits for it.
    Extensions::Tell(OnGlobalItemsUpdate, id, change, source, tag);
    Extensions::Tell(ItemsUpdatedEvent, id, change, tag);
    if (!tempStack.empty()) {
        tempStack.back().Stack.push_back({id, change, source, display, isFirst});
    } else {
        Extensions::Tell(ItemUpdatedEventEnd, id, change, source, display, isFirst);
    }
}

void PlayerItems::EchoUpdate(int id, int change, StatisticTag tag) {
    Extensions::Tell(ItemsUpdatedEventGlobal, Player, id, change, tag);
}

void PlayerItems::EchoDisplay(int id, int change, SceneObject* source, DisplayType display, bool isFirst) {
    Extensions::Tell(ItemUpdatedEventEndGlobal, Player, id, change, source, display, isFirst);
}

ItemList PlayerItems::AddItemsToListWithoutDuplicates(const ItemList& added, const ItemList* destination) {
    if (!destination) return added;
    // Copies the pointers, not the stacks. Merging therefore changes the stacks of the destination
    // itself: 5 there and 3 added make 8 in the caller's stack too.
    ItemList result = *destination;
    for (const SharedItem& item : added) {
        if (!item) continue;
        auto equal = std::find_if(result.begin(), result.end(), [&](const SharedItem& other) {
            return Item::Equal(other.get(), item.get());
        });
        if (equal != result.end()) {
            (*equal)->Count = LimitToInt(std::int64_t((*equal)->Count) + item->Count);
        } else {
            // A kind that is new to the result is cloned, so that later duplicates raise the copy
            // and leave the added stacks as they were.
            result.push_back(item->Clone());
        }
    }
    return result;
}

ItemList PlayerItems::AddItemsToListWithoutDuplicates(const SharedItem& added, const ItemList* destination) {
    return AddItemsToListWithoutDuplicates(added ? ItemList{added} : ItemList{}, destination);
}

void PlayerItems::MultResources(const ItemList& resources, float multiplier) {
    // Without cloning, the stacks in the list are boosted themselves, which is why the returned
    // list can be dropped.
    Item::BoostItems(resources, multiplier, false);
}

// ---- Batches and requests ----

void PlayerItems::EffectDelayBegin() {
    tempStack.emplace_back();
}

PlayerItems::EffectStack PlayerItems::EffectDelayEnd() {
    // Each end needs its own begin. An end too many throws, as there is no batch to hand over.
    if (tempStack.empty()) throw std::logic_error("No batch of item events is open");
    EffectStack batch = std::move(tempStack.back());
    tempStack.pop_back();
    return batch;
}

void PlayerItems::EffectDelayExecute(const EffectStack& stack) {
    for (const OnItemUpdateStack& update : stack.Stack) {
        // Tells the listeners directly, so replayed events don't land in another batch that is
        // still open.
        Extensions::Tell(ItemUpdatedEventEnd, update.ID, update.Count, update.Object, update.Type,
                         update.IsFirstItem);
    }
}

void PlayerItems::EffectDelayExecute(EffectStack stack, SceneObject* from) {
    // The stack was taken by value, so the new source doesn't show in the caller's batch.
    for (OnItemUpdateStack& update : stack.Stack) update.Object = from;
    EffectDelayExecute(stack);
}

int PlayerItems::GetItemRequested(int itemId) const {
    bool isInside = itemId >= 0 && std::size_t(itemId) < requestCount.size();
    return isInside ? requestCount[std::size_t(itemId)] : 0;
}

void PlayerItems::RefreshRequests() {
    // Counts anew from zero on each update of a requester, for the sums don't record who asked for
    // what. With two requesters that want 2 and 3 of an id, the result is 5.
    std::fill(requestCount.begin(), requestCount.end(), 0);
    for (auto requester = requesters.rbegin(); requester != requesters.rend(); ++requester) {
        if (!*requester) continue;
        for (std::size_t id = requestCount.size(); id-- > 0;) {
            requestCount[id] += (*requester)->GetItemRequested(int(id));
        }
    }
}

void PlayerItems::ResetRequests(::Player*, bool) {
    // Requests of the player being replaced mustn't stay; the next update of a requester fills the
    // counts again.
    std::fill(requestCount.begin(), requestCount.end(), 0);
}

// ---- Purchases and larger storages ----

void PlayerItems::Purchase(const std::string& sku, std::function<void()> onStored,
                           const std::string& transaction) {
    PurchaseCredits::Add(sku, transaction, std::move(onStored));
}

void PlayerItems::OnPlayerSaved(::Player* player) {
    // The event reports saves of other players as well, so it is passed on only for the own
    // player, and only while that is the current one.
    if (player == Player && player->IsCurrent()) PurchaseCredits::OnSaved();
}

void PlayerItems::ExtendStorage(Storage* storage) {
    // Null means that no storage is tight, so the two overloads below show nothing when the goods
    // fit.
    if (storage) StorageExtension(this, storage).Show();
}

void PlayerItems::ExtendStorage(const SharedItem& adding) {
    if (!adding) return;
    ExtendStorage(::Player::Current()->Items->GetStorageTight(adding->id(), adding->Count));
}

void PlayerItems::ExtendStorage(const ItemList& adding) {
    ExtendStorage(::Player::Current()->Items->GetStorageTight(adding));
}

void PlayerItems::RecalcStorage(int capacity) {
    // Each storage is to have 70% of the capacity, rounded up: 55 gives 38.5, so 39. One that
    // already holds 45 is asked to grow to 45 instead, so its contents stay covered.
    int share = RoundUp(float(capacity) * 0.7f);
    for (const std::shared_ptr<Storage>& storage : Storages) {
        storage->GrowTo(std::max(share, storage->CurrentAmount()));
    }
}

// ---- The saved section ----

JsonObject PlayerItems::Serialize() {
    JsonArray storages;
    for (const std::shared_ptr<Storage>& storage : Storages) storages.Add(storage->Serialize());
    JsonArray seen;
    for (int id = int(shownItems.size()) - 1; id >= 0; --id) {
        if (shownItems[std::size_t(id)]) seen.Add(id);
    }
    JsonObject section;
    section.Set("st", storages);
    section.Set("s", seen);
    // Left out when empty; loading then finds no list and ends up with no rewards.
    if (!levelRewards.empty()) section.Set("rw", _ISerializeableHelpers::ToJsonArray(levelRewards));
    // Adds the goods and seen marks of ids without a row, so that they survive until the row is
    // back.
    unknown.WriteTo(section);
    return section;
}

void PlayerItems::BeforeDeserialize() {
    for (const std::shared_ptr<Storage>& storage : Storages) storage->Clear();
    std::fill(shownItems.begin(), shownItems.end(), false);
    levelRewards.clear();
    // Purchases are tied to the current player, so loading another one leaves them alone.
    if (Player && Player->IsCurrent()) PurchaseCredits::OnReload();
}

void PlayerItems::Deserialize(const JsonObject& section) {
    for (const std::shared_ptr<Storage>& storage : Storages) storage->Clear();
    // The section is about to supply these entries again; keeping the old ones would save them
    // twice.
    unknown.Clear();

    JsonArray records = JSONHelper::Get<JsonArray>(section, "st");
    // Items of storages that the town no longer has.
    std::vector<JsonArray> homeless;
    for (int i = records.Count() - 1; i >= 0; --i) {
        JsonObject record = records[i].AsObject();
        std::string key = JSONHelper::Get<std::string>(record, "n");
        auto storage = std::find_if(
            Storages.begin(), Storages.end(),
            [&](const std::shared_ptr<Storage>& candidate) { return candidate->StorageName.tag == key; });
        if (storage != Storages.end()) {
            (*storage)->BeforeDeserialize(record);
        } else {
            Log::Error("Storage with tag " + key + " not found");
            // Set aside until the storages are ready, then shared out by kind like the other
            // items.
            homeless.push_back(JSONHelper::Get<JsonArray>(record, "i"));
        }
    }
    // Comes after the loop, when each storage that is still there has been given its record.
    for (const std::shared_ptr<Storage>& storage : Storages) storage->DeserializeStorage();

    // An older form kept one level and one list for all storages.
    int level = JSONHelper::Get(section, "lv", -1);
    if (level >= 0) Storages.front()->StorageLevel = level;
    JsonArray items = JSONHelper::Get<JsonArray>(section, "i");
    if (items) {
        for (const std::shared_ptr<Storage>& storage : Storages) storage->Clear();
        // The single list replaces what the records held, so items set aside from them mustn't be
        // added on top.
        homeless.clear();
        AddSaved(items);
    }
    // The presence of the storage list decides: with it the saved items are added, without it the
    // default ones.
    if (records) {
        // Saved items go to the storage their kind is bound to now, which needn't be the one that
        // saved them.
        for (const std::shared_ptr<Storage>& storage : Storages) AddSaved(storage->TakeSavedItems());
        for (const JsonArray& rest : homeless) AddSaved(rest);
        AddSaved(JSONHelper::Get<JsonArray>(section, unknownGoods));
    } else {
        for (const SharedItem& item : itemsDefault) {
            // Without a check of room, so that a small storage doesn't cost the player part of the
            // defaults.
            if (item) GetStorage(item->id())->Add(item, ProcessMethod::NoCheck);
        }
    }

    // Has to follow the additions, because without a saved list the marks are taken from what the
    // storages hold.
    ReadSeen(JSONHelper::Get<JsonArray>(section, "s"));
    levelRewards = _ISerializeableHelpers::FromJsonArray<int>(JSONHelper::Get<JsonArray>(section, "rw"));
}

void PlayerItems::ReadSeen(const JsonArray& seen) {
    auto markSeen = [this](int id) {
        if (IsKnown(id)) {
            shownItems[std::size_t(id)] = true;
        } else if (id > 0) {
            // The mark of an id that has no place in shownItems is kept for the next save, under
            // the key of the seen list.
            unknown.Keep("s", id);
        }
    };
    if (seen.Count() > 0) {
        for (const LooseValue& id : seen) markSeen(Extensions::Cast<int>(id));
    } else {
        // Without a saved list the currencies, the experience and whatever the player holds count
        // as seen, so that the next addition of them isn't shown as a first one.
        for (int id : {ExperienceId(), Item::GemId(), Item::CoinID()}) markSeen(id);
        for (const std::shared_ptr<Storage>& storage : Storages) {
            for (const SharedItem& item : storage->GetItems()) markSeen(item->id());
        }
    }
}

void PlayerItems::AddSaved(const JsonArray& records) {
    // Room isn't checked, so goods aren't lost when a storage has become smaller or now takes in
    // more kinds than before.
    for (const SharedItem& item : unknown.ReadItems(unknownGoods, records))
        GetStorage(item->id())->Add(item, ProcessMethod::NoCheck);
}
