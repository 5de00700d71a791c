#pragma once

#include "sdk/Scripts/Items/Item.h"
#include "sdk/Scripts/Quests/QuestEnumerations.h"

// One thing that an order asks for.
class QuestTask {
public:
    QuestTaskType type = QuestTaskType::None;
    int itemID = 0;
    int itemCount = 1;

    QuestTask() = default;
    QuestTask(int id, int count) : type(QuestTaskType::Items_Get), itemID(id), itemCount(count) {}
    explicit QuestTask(const SharedItem& item) : QuestTask(item->id(), item->Count) {}

    void Fields(FieldVisitor& fields);
    const ItemData* Data() const;
    SharedItem Item() const { return ::Item::Make(itemID, itemCount); }
    // What the player holds, for goods that are asked for; otherwise what was counted.
    int progress() const;
    // Does nothing where the player's goods count.
    void SetProgress(int value);
    std::string ToString() const;

private:
    int _progress = 0;
};
using SharedTask = std::shared_ptr<QuestTask>;
