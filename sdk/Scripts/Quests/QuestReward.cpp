#include "sdk/Scripts/Quests/QuestReward.h"

#include "engine/base/Fields.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/Tools/JsonObject.h"
#include "sdk/Scripts/User/Player.h"

void QuestReward::Fields(FieldVisitor& fields) {
    fields("type", type)("itemID", itemID)("itemCount", itemCount)("visibility", visibility);
}

const ItemData* QuestReward::Data() const {
    return ItemDatabase::instance()->Item(itemID);
}

bool QuestReward::IsHidden() const {
    return visibility == QuestRewardVisibility::Hidden || Data() == ItemDatabase::instance()->exp;
}

void QuestReward::Give(SceneObject* source, DisplayType visibility) const {
    Player::Current()->Items->AddItem(itemID, itemCount, source, StatisticTag::RECIPE, ProcessMethod::NoCheck,
                                      visibility);
}

JsonObject QuestReward::Serialize() {
    return {{"t", int(type)}, {"i", itemID}, {"c", itemCount}, {"v", int(visibility)}};
}

void QuestReward::Deserialize(const JsonObject& data) {
    if (!data) return;
    type = JSONHelper::Get(data, "t", QuestRewardType::None);
    itemID = JSONHelper::Get(data, "i", 0);
    itemCount = JSONHelper::Get(data, "c", 0);
    visibility = JSONHelper::Get(data, "v", QuestRewardVisibility::None);
}

std::string QuestReward::ToString() const {
    return std::string(NameOf(type)) + ", recieve " + (Data() ? Data()->name : "null") + " x " +
           std::to_string(itemCount);
}
