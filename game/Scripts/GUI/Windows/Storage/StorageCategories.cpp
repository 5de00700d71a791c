#include "game/Scripts/GUI/Windows/Storage/StorageCategories.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/view/Sprite.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Scripts/Items/PlayerItemsStorage.h"

namespace {

template <class E>
int MaskOfAll() {
    int mask = 0;
    for (const auto& member : EnumTypeOf<E>().members) mask |= 1 << int(member.value);
    return mask;
}

}  // namespace

void StorageCategories::Filter::Fields(FieldVisitor& fields) {
    fields("EntityFilter", EntityFilter)("ItemFilter", ItemFilter)("ItemTagInclude", ItemTagInclude);
    fields("ItemTagExclude", ItemTagExclude)("IncludeUntagged", IncludeUntagged);
}

void StorageCategories::Filter::Limit() {
    EntityFilter &= MaskOfAll<EntityCategory>();
    ItemFilter &= MaskOfAll<ItemCategory>();
    std::size_t tags = std::min<std::size_t>(ItemDatabase::instance()->Tags.size(), 31);
    int known = int((std::uint32_t(1) << tags) - 1);
    ItemTagInclude &= known;
    ItemTagExclude &= known;
}

bool StorageCategories::Filter::Takes(const ItemData* item) const {
    if (!(ItemFilter & (1 << int(item->Category)))) return false;
    int tags = item->TagMask;
    if (tags == 0) return IncludeUntagged;
    return (tags & ItemTagInclude) != 0 && (tags & ItemTagExclude) == 0;
}

bool StorageCategories::Filter::Takes(const EntityData* entity) const {
    return (EntityFilter & (1 << int(entity->Category()))) != 0;
}

void StorageCategories::Fields(FieldVisitor& fields) {
    fields("Name", Name)("Icon", Icon)("Filters", Filters);
}

bool StorageCategories::Matches(const PlayerItems::Storage& storage) const {
    return std::ranges::any_of(Filters, [&storage](const Filter& filter) {
        return (filter.ItemFilter & storage.CategoryMask) != 0;
    });
}

bool StorageCategories::Takes(const ItemData* item) const {
    return std::ranges::any_of(Filters, [item](const Filter& filter) { return filter.Takes(item); });
}

bool StorageCategories::Takes(const EntityData* entity) const {
    return std::ranges::any_of(Filters, [entity](const Filter& filter) { return filter.Takes(entity); });
}
