#include "sdk/Scripts/Items/PlayerItemsStorage.h"

#include <algorithm>
#include <cstdint>
#include <limits>

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Sprite.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/ClickerManager/ClickerObjectBase.h"
#include "sdk/Scripts/Map/MapObject.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/Tools/JsonArray.h"
#include "sdk/Scripts/User/Player.h"

void PlayerItems::Storage::UpgradeItemsLevel::Fields(FieldVisitor& fields) {
    fields("Level", Level)("Inherited", Inherited)("UpgradeItems", UpgradeItems);
}

void PlayerItems::Storage::Fields(FieldVisitor& fields) {
    fields("StorageName", StorageName)("StorageIcon", StorageIcon)("CategoryMask", CategoryMask);
    fields("defaultSize", defaultSize)("bonusSize", bonusSize)("StorageUpgradeItems", StorageUpgradeItems);
}

int PlayerItems::Storage::SizeAt(int level) const {
    // One below the largest number, so that the capacity of one more fits too.
    return std::min(LimitToInt(defaultSize + std::int64_t(bonusSize) * level),
                    std::numeric_limits<int>::max() - 1);
}

SharedItem PlayerItems::Storage::GetItem(int id) const {
    for (const SharedItem& item : Items) {
        if (item && item->id() == id) return item;
    }
    return nullptr;
}

SharedItem PlayerItems::Storage::GetItem(std::string_view name) const {
    for (const SharedItem& item : Items) {
        if (item && item->name() == name) return item;
    }
    return nullptr;
}

SharedItem PlayerItems::Storage::GetItemForced(int id) {
    if (SharedItem item = GetItem(id)) return item;
    SharedItem item = Item::Make(id, 0);
    // A stack without a row could never be found again.
    if (item->Data()) Items.push_back(item);
    return item;
}

ItemList PlayerItems::Storage::GetItems(ItemCategory category) const {
    ItemList found;
    for (const SharedItem& item : Items) {
        if (item && item->Category() == category) found.push_back(item);
    }
    return found;
}

bool PlayerItems::Storage::CanAdd(int id, int count, ProcessMethod method) {
    SharedItem item = GetItemForced(id);
    bool isUnlimited = !item->Data() || item->IsWeightless() || Size() < 0;
    switch (method) {
        case ProcessMethod::NoCheck:
            return true;
        case ProcessMethod::Reject:
            return isUnlimited || std::int64_t(currentAmount) + count <= Size();
        case ProcessMethod::Truncate:
            return isUnlimited || currentAmount <= Size();
    }
    Log::Error("Unknown method: " + std::to_string(int(method)));
    return false;
}

bool PlayerItems::Storage::Add(int id, int count, ProcessMethod method) {
    SharedItem item = GetItemForced(id);
    std::int64_t total = std::int64_t(currentAmount) + count;
    bool isChecked = method != ProcessMethod::NoCheck && !item->IsWeightless();
    bool isTight = isChecked && total > Size();
    bool isRefused = isChecked && total > MaxCapacity();
    if (isRefused && method == ProcessMethod::Truncate && currentAmount < MaxCapacity()) {
        count = MaxCapacity() - currentAmount;
        isRefused = false;
    }
    if (!isRefused) {
        item->Count = LimitToInt(std::int64_t(item->Count) + count);
        if (!item->IsWeightless()) currentAmount = LimitToInt(std::int64_t(currentAmount) + count);
    }
    if (isTight) {
        if (::Player* player = ::Player::Current(); player && player->Items)
            player->Items->ExtendStorage(this);
    }
    return !isRefused;
}

bool PlayerItems::Storage::Add(const ItemData* item, int count, ProcessMethod method) {
    return item && Add(item->id, count, method);
}

bool PlayerItems::Storage::Add(const SharedItem& item, ProcessMethod method) {
    return !item || Add(item->id(), item->Count, method);
}

bool PlayerItems::Storage::CanRemove(int id, int count) const {
    if (count == 0) return true;
    SharedItem item = GetItem(id);
    return item && item->Count >= count;
}

bool PlayerItems::Storage::Remove(int id, int count) {
    SharedItem item = GetItem(id);
    if (!item || std::int64_t(item->Count) - count < 0) return false;
    item->Count = LimitToInt(std::int64_t(item->Count) - count);
    if (!item->IsWeightless()) currentAmount = LimitToInt(std::int64_t(currentAmount) - count);
    return true;
}

bool PlayerItems::Storage::Remove(const ItemData* item, int count) {
    return !item || Remove(item->id, count);
}

bool PlayerItems::Storage::Remove(const SharedItem& item) {
    return !item || Remove(item->id(), item->Count);
}

void PlayerItems::Storage::Clear() {
    Items.clear();
    currentAmount = 0;
    jsonData = nullptr;
}

ItemList PlayerItems::Storage::UpgradePrice() const {
    ItemList price;
    int upper = std::numeric_limits<int>::max();
    bool isFirst = true;
    for (auto entry = StorageUpgradeItems.rbegin(); entry != StorageUpgradeItems.rend(); ++entry) {
        if (entry->Level <= StorageLevel && (isFirst || entry->Inherited)) {
            // Its price counts once for each of its levels up to now.
            std::int64_t steps = std::int64_t(std::min(upper, StorageLevel)) - entry->Level + 1;
            if (steps > 0) {
                for (const SharedItem& item : entry->UpgradeItems) {
                    if (!item) continue;
                    SharedItem part = Item::Make(item->Data(), LimitToInt(item->Count * steps));
                    price = AddItemsToListWithoutDuplicates(part, &price);
                }
                isFirst = false;
            }
        }
        upper = entry->Level - 1;
    }
    return price;
}

bool PlayerItems::Storage::TryUpgrade(MapObject* mapObject) {
    if (!CanUpgrade() || !Owner) return false;
    if (!Owner->RemoveItems(UpgradePrice(), nullptr, StatisticTag::RECIPE)) return false;
    StorageLevel += 1;
    if (mapObject) ClickerObjectBase::PlayPuff(mapObject->GetObject()->Position());
    OnStorageUpdate(this, mapObject);
    OnGlobalStorageUp(mapObject, StorageLevel);
    return true;
}

void PlayerItems::Storage::GrowTo(int size) {
    if (bonusSize <= 0 || Size() >= size) return;
    std::int64_t missing = std::int64_t(size) - Size();
    StorageLevel = LimitToInt(StorageLevel + (missing + bonusSize - 1) / bonusSize);
}

JsonObject PlayerItems::Storage::Serialize() const {
    JsonArray items;
    for (const SharedItem& item : Items) {
        if (item && item->Count > 0) items.Add(item->Serialize());
    }
    JsonObject data;
    data.Set("i", items);
    data.Set("lv", StorageLevel);
    data.Set("n", StorageName.tag);
    return data;
}

void PlayerItems::Storage::DeserializeStorage() {
    StorageLevel = JSONHelper::Get(jsonData, "lv", 0);
}

JsonArray PlayerItems::Storage::TakeSavedItems() {
    JsonArray items = JSONHelper::Get<JsonArray>(jsonData, "i");
    jsonData = nullptr;
    return items;
}
