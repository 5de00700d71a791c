#pragma once

#include <string>
#include <vector>

#include "sdk/Scripts/Items/PlayerItems.h"

class EntityData;
class FieldVisitor;
class ItemData;
class Sprite;

// A tab of the storage window: which goods and which stored buildings it shows.
struct StorageCategories {
    // Bit n stands for the n-th category or tag.
    struct Filter {
        int EntityFilter = 0;
        int ItemFilter = 0;
        int ItemTagInclude = 0x7fffffff;
        int ItemTagExclude = 0;
        bool IncludeUntagged = true;

        void Fields(FieldVisitor& fields);
        // Keeps only categories and tags that exist.
        void Limit();
        bool Takes(const ItemData* item) const;
        bool Takes(const EntityData* entity) const;
    };

    std::string Name;
    const Sprite* Icon = nullptr;
    std::vector<Filter> Filters{1};

    void Fields(FieldVisitor& fields);
    bool Matches(const PlayerItems::Storage& storage) const;
    bool Takes(const ItemData* item) const;
    bool Takes(const EntityData* entity) const;
};
