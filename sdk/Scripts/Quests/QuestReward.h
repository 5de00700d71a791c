#pragma once

#include "sdk/Scripts/Items/Item.h"
#include "sdk/Scripts/Quests/QuestEnumerations.h"

class SceneObject;

// One thing that an order pays.
class QuestReward : public ISerializable<JsonObject> {
public:
    QuestRewardType type = QuestRewardType::None;
    QuestRewardVisibility visibility = QuestRewardVisibility::None;
    int itemID = 0;
    int itemCount = 1;

    QuestReward() = default;
    QuestReward(int id, int count) : type(QuestRewardType::Items), itemID(id), itemCount(count) {}
    explicit QuestReward(const SharedItem& item) : QuestReward(item->id(), item->Count) {}

    void Fields(FieldVisitor& fields);
    const ItemData* Data() const;
    // No flight shows it coming.
    bool IsHidden() const;
    // To the current player, from where the source stands.
    void Give(SceneObject* source, DisplayType visibility) const;
    SharedItem Item() const { return ::Item::Make(itemID, itemCount); }
    JsonObject Serialize() override;
    void Deserialize(const JsonObject& data) override;
    std::string ToString() const;
};
using SharedReward = std::shared_ptr<QuestReward>;
