#pragma once

#include <memory>
#include <vector>

#include "sdk/Scripts/Quests/QuestEnumerations.h"
#include "sdk/Scripts/Tools/Expression.h"

class ItemData;

// One item, or all that carry the tags.
struct TagItem {
    const ItemData* Item = nullptr;
    int TagMask = -1;
    // As authored; they make the mask.
    std::vector<std::string> Tags;

    void Fields(FieldVisitor& fields);
};

// What takes part in a draw by weight.
struct WeightedItemBase {
    float Weight = 1;
    // How many positions of one order may come from the group.
    std::int16_t MaxCount = 1;
    std::vector<Expression::Arg> Arguments;
    // Its part of the line on which the draw falls.
    float WeightLeft = 0;
    float WeightRight = 0;
};

// Items that stand for one another.
struct WeightedItems : WeightedItemBase {
    std::vector<TagItem> Items;
    // How much of an order's size one position takes.
    float Size = 1;
    QuestRewardVisibility Visibility = QuestRewardVisibility::Normal;

    void Fields(FieldVisitor& fields);
    std::vector<const ItemData*> GetItems() const;
};

struct WeightedItem : WeightedItemBase {
    const WeightedItems* SourceList = nullptr;
    const ItemData* Item = nullptr;
};

// The items that orders may ask for, or give, and how often each is drawn.
class WeightedList {
public:
    // What can be drawn at present, side by side on one line.
    struct ParsedList {
        std::vector<WeightedItem> List;
        float MaxWeight = 0;

        // Takes the entry out, and with it as many of its group as the group's count asks for.
        void Use(const WeightedItem& drawn);

    private:
        void Remove(std::size_t index);
    };

    bool CheckItemLevels = true;
    // Leaves out what no building of the town can make.
    bool CheckProduceable = false;
    std::vector<WeightedItems> SourceList;

    explicit WeightedList(bool checkItemLevels = true) : CheckItemLevels(checkItemLevels) {}
    void Fields(FieldVisitor& fields);

    std::vector<const ItemData*> GetItems() const;
    bool CheckItemAvailable(const ItemData* item) const;
    // Without a formula the groups' weights count. The answer is the caller's own.
    ParsedList ParseList(const Expression& weightFormula,
                         const Expression::Arguments* custom = nullptr) const;
    float GetTotalWeight(const Expression& weightFormula) const;
    const ItemData* FindRandom(const Expression& weightFormula) const;
    static const WeightedItem* Find(const ParsedList& list, const ItemData* item);
    static const WeightedItem* FindRandom(const ParsedList& list);

private:
    const ParsedList& ParseDefault() const;
    ParsedList Parse(const Expression* weightFormula, const Expression::Arguments* custom) const;

    mutable int levelParsed = -1;
    mutable std::shared_ptr<ParsedList> defaultList;
};
