#include "sdk/Examples/Database/WeightedList.h"

#include "engine/base/Fields.h"
#include "engine/base/Random.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Examples/Database/TaskData.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/User/Player.h"

void TagItem::Fields(FieldVisitor& fields) {
    fields("Item", Item)("Tags", Tags);
}

void WeightedItems::Fields(FieldVisitor& fields) {
    fields("Items", Items)("Weight", Weight)("MaxCount", MaxCount)("Size", Size)("Visibility", Visibility);
    fields("Arguments", Arguments);
}

std::vector<const ItemData*> WeightedItems::GetItems() const {
    std::vector<const ItemData*> items;
    for (const TagItem& entry : this->Items) {
        if (entry.Item) {
            items.push_back(entry.Item);
            continue;
        }
        int mask = entry.TagMask;
        if (!entry.Tags.empty()) {
            mask = 0;
            for (const std::string& tag : entry.Tags) mask |= ItemDatabase::instance()->TagBit(tag);
        }
        const ItemDatabase::Rows& tagged = ItemDatabase::instance()->GetByTag(mask);
        items.insert(items.end(), tagged.begin(), tagged.end());
    }
    return items;
}

// ---- Draws ----

void WeightedList::ParsedList::Remove(std::size_t index) {
    float weight = List[index].Weight;
    List.erase(List.begin() + std::ptrdiff_t(index));
    MaxWeight -= weight;
    for (std::size_t i = index; i < List.size(); ++i) {
        List[i].WeightLeft -= weight;
        List[i].WeightRight -= weight;
    }
}

void WeightedList::ParsedList::Use(const WeightedItem& drawn) {
    std::size_t place = std::size_t(&drawn - List.data());
    const WeightedItems* group = drawn.SourceList;
    for (std::size_t i = List.size(); i-- > 0;) {
        if (i == place) {
            Remove(i);
        } else if (List[i].SourceList == group && List[i].MaxCount-- <= 1) {
            Remove(i);
        }
    }
}

const WeightedItem* WeightedList::FindRandom(const ParsedList& list) {
    if (list.List.empty()) return nullptr;
    float drawn = Random::Range(0.0f, list.MaxWeight);
    std::size_t low = 0, high = list.List.size() - 1;
    while (low < high) {
        std::size_t middle = (low + high) / 2;
        if (drawn >= list.List[middle].WeightRight) {
            low = middle + 1;
        } else {
            high = middle;
        }
    }
    return &list.List[low];
}

const WeightedItem* WeightedList::Find(const ParsedList& list, const ItemData* item) {
    for (const WeightedItem& entry : list.List) {
        if (entry.Item == item) return &entry;
    }
    return nullptr;
}

// ---- The list ----

void WeightedList::Fields(FieldVisitor& fields) {
    fields("CheckItemLevels", CheckItemLevels)("CheckProduceable", CheckProduceable)("SourceList",
                                                                                     SourceList);
}

bool WeightedList::CheckItemAvailable(const ItemData* item) const {
    const Player* player = Player::Current();
    if (CheckItemLevels && player->level() < item->Level) return false;
    return !CheckProduceable ||
           (item->CanBeProduced(player) &&
            player->Entities->IsProduceable(item) != EntitiesController::ProduceableResult::Unavailable);
}

std::vector<const ItemData*> WeightedList::GetItems() const {
    std::vector<const ItemData*> found;
    for (const WeightedItems& group : SourceList) {
        for (const ItemData* item : group.GetItems()) {
            if (CheckItemAvailable(item)) found.push_back(item);
        }
    }
    return found;
}

WeightedList::ParsedList WeightedList::Parse(const Expression* weightFormula,
                                             const Expression::Arguments* custom) const {
    ParsedList parsed;
    for (const WeightedItems& group : SourceList) {
        for (const ItemData* item : group.GetItems()) {
            float weight = group.Weight;
            if (weightFormula) {
                weight = custom ? TaskData::CalculateWeight(*weightFormula, item, group, *custom)
                                : TaskData::CalculateWeight(*weightFormula, item, group);
            }
            if (!(weight > 0) || !CheckItemAvailable(item)) continue;
            WeightedItem entry;
            entry.Item = item;
            entry.SourceList = &group;
            entry.Weight = weight;
            entry.MaxCount = group.MaxCount;
            entry.WeightLeft = parsed.MaxWeight;
            parsed.MaxWeight += weight;
            entry.WeightRight = parsed.MaxWeight;
            parsed.List.push_back(std::move(entry));
        }
    }
    return parsed;
}

const WeightedList::ParsedList& WeightedList::ParseDefault() const {
    int level = Player::Current()->level();
    if (!defaultList || levelParsed != level || CheckProduceable) {
        defaultList = std::make_shared<ParsedList>(Parse(nullptr, nullptr));
        levelParsed = level;
    }
    return *defaultList;
}

WeightedList::ParsedList WeightedList::ParseList(const Expression& weightFormula,
                                                 const Expression::Arguments* custom) const {
    return weightFormula.IsDefined() ? Parse(&weightFormula, custom) : ParseDefault();
}

float WeightedList::GetTotalWeight(const Expression& weightFormula) const {
    return ParseList(weightFormula).MaxWeight;
}

const ItemData* WeightedList::FindRandom(const Expression& weightFormula) const {
    ParsedList parsed = ParseList(weightFormula);
    const WeightedItem* drawn = FindRandom(parsed);
    return drawn ? drawn->Item : nullptr;
}
