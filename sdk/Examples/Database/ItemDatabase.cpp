#include "sdk/Examples/Database/ItemDatabase.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/content/Content.h"
#include "sdk/Scripts/Database/DataManager.h"
#include "sdk/Scripts/Entities/Components/iComponent.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"

Ref<ItemDatabase> ItemDatabase::instance() {
    return DataManager::items();
}
const ClassInfo& ItemDatabase::RowClass() const {
    return ClassInfo::Of<ItemData>();
}

void ItemDatabase::CategorySettings::Fields(FieldVisitor& fields) {
    fields("category", category)("craftProduct", craftProduct)("craftComponent", craftComponent);
    fields("DropEffect", DropEffect)("Components", Components);
}

void ItemDatabase::Fields(FieldVisitor& fields) {
    Database::Fields(fields);
    fields("Tags", Tags)("categorySettings", categorySettings);
    fields("basicCurrency", basicCurrency)("bankCurrency", bankCurrency)("exp", exp);
}

void ItemDatabase::AfterLoad() {
    for (CategorySettings& settings : categorySettings) DropMissing(settings.Components);
    if (Tags.size() > 32) {
        Content::Fault(*this, "There can be 32 tags at most");
        Tags.resize(32);
    }
    for (ItemData* row : Content::All<ItemData>()) {
        row->TagMask |= MaskOf(*row);
        row->CheckTexts();
        if (row->Category == ItemCategory::None) {
            Content::Fault(*row, "\"" + row->name + "\" has no Category, so no storage takes it");
        }
    }
    Database::AfterLoad();
    if (!bankCurrency || bankCurrency->BasicPrice <= 0) {
        Content::Fault(*this, "\"" + name + "\" needs a bankCurrency with a BasicPrice above 0");
    }
}

int ItemDatabase::MaskOf(const ItemData& row) const {
    int mask = 0;
    for (const std::string& tag : row.tagNames) {
        int bit = TagBit(tag);
        if (bit == 0) Content::Fault(row, "\"" + row.name + "\" has the unknown tag \"" + tag + "\"");
        mask |= bit;
    }
    return mask;
}

int ItemDatabase::TagBit(std::string_view tag) const {
    auto found = std::find(Tags.begin(), Tags.end(), tag);
    return found == Tags.end() ? 0 : int(1u << (found - Tags.begin()));
}

int ItemDatabase::basicCurrencyId() const {
    return basicCurrency ? basicCurrency->id : -1;
}
int ItemDatabase::bankCurrencyId() const {
    return bankCurrency ? bankCurrency->id : -1;
}
int ItemDatabase::expId() const {
    return exp ? exp->id : -1;
}

int ItemDatabase::HardToSoft() const {
    return bankCurrency ? std::max(bankCurrency->BasicPrice, 0) : 0;
}
float ItemDatabase::SoftToHard() const {
    return HardToSoft() > 0 ? 1.0f / float(HardToSoft()) : 0;
}

const ItemData* ItemDatabase::Item(int id) const {
    return static_cast<const ItemData*>(FindEntry(id));
}

const ItemData* ItemDatabase::GetByName(std::string_view wanted) const {
    return static_cast<const ItemData*>(FindEntry(wanted));
}

int ItemDatabase::GetIDByName(std::string_view wanted) const {
    const ItemData* row = GetByName(wanted);
    return row ? row->id : -1;
}

ItemDatabase::Rows ItemDatabase::getByCategory(ItemCategory category) const {
    return getByCategory(std::span(&category, 1));
}

ItemDatabase::Rows ItemDatabase::getByCategory(std::span<const ItemCategory> categories) const {
    Rows found;
    for (const DatabaseEntry* entry : entries) {
        auto* row = static_cast<const ItemData*>(entry);
        if (Extensions::Contains(categories, row->Category)) found.push_back(row);
    }
    return found;
}

const ItemDatabase::Rows& ItemDatabase::GetByTag(int mask) const {
    if (Tags.size() < 32) mask &= int((1u << Tags.size()) - 1);
    if (mask == 0) return nullResult;
    auto [found, isNew] = tag2Items.try_emplace(mask);
    if (isNew) {
        for (const DatabaseEntry* entry : entries) {
            auto* row = static_cast<const ItemData*>(entry);
            if ((row->TagMask & mask) == mask) found->second.push_back(row);
        }
    }
    return found->second;
}

const ItemDatabase::Rows& ItemDatabase::GetByTag(std::string_view tag) const {
    return GetByTag(TagBit(tag));
}

const ItemDatabase::CategorySettings* ItemDatabase::GetSettings(ItemCategory category) const {
    for (const CategorySettings& settings : categorySettings) {
        if (settings.category == category) return &settings;
    }
    return nullptr;
}

std::string ItemDatabase::GetCategory(std::uint8_t index) const {
    std::string_view key = NameOf(ItemCategory(index));
    return key.empty() ? std::to_string(index) : std::string(key);
}
