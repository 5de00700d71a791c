#include "sdk/Scripts/Quests/QuestConnections.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/Payment.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/User/Player.h"

int QuestConnections::GetTaskProgress(const QuestTask& task) {
    bool isGoods = task.type == QuestTaskType::Items_Get || task.type == QuestTaskType::Items_Sell;
    return isGoods ? Player::Current()->Items->ItemCount(task.itemID) : 0;
}

bool QuestConnections::NeedSaveProgress(QuestTaskType type) {
    return type != QuestTaskType::Items_Get && type != QuestTaskType::Items_Sell &&
           type != QuestTaskType::Entity_Get;
}

const Database* QuestConnections::GetQuestObjectDB(QuestTaskType type) {
    bool isItem = type >= QuestTaskType::Items_Get && type <= QuestTaskType::Items_Use;
    return isItem ? ItemDatabase::instance().Get() : nullptr;
}

const Database* QuestConnections::GetQuestObjectDB(QuestRewardType type) {
    return type == QuestRewardType::Items ? ItemDatabase::instance().Get() : nullptr;
}

ItemList _QuestHelper::ToItems(const std::vector<SharedTask>& tasks) {
    ItemList items;
    for (const SharedTask& task : tasks) items.push_back(task->Item());
    return items;
}

ItemList _QuestHelper::ToItems(const std::vector<SharedReward>& rewards) {
    ItemList items;
    for (const SharedReward& reward : rewards) items.push_back(reward->Item());
    return items;
}

bool _QuestHelper::IsOneReady(const std::vector<SharedQuest>& orders, bool& isHelping,
                              const std::string& giver) {
    auto isReady = [](const SharedQuest& order) { return order && order->ready(); };
    if (std::ranges::any_of(orders, isReady)) return true;
    if (!isHelping) return false;
    auto isActive = [](const SharedQuest& order) { return order && order->state == QuestState::Active; };
    auto order = std::ranges::find_if(orders, isActive);
    if (order == orders.end()) {
        Log::Error("No active quests for " + giver);
        return false;
    }
    isHelping = false;
    PlayerItems& items = *Player::Current()->Items;
    items.AddItems(items.NotEnought(ToItems((*order)->tasks)), nullptr, StatisticTag::TUTORIAL,
                   ProcessMethod::NoCheck);
    return false;
}

void _QuestHelper::TryExchangeItems(const SharedQuest& order, std::function<void()> onSuccess, Player* player,
                                    SceneObject* target, ProcessMethod method) {
    Ref<PlayerItems> items = (player ? player : Player::Current().Get())->Items;
    ItemList requested = ToItems(order->tasks);
    ItemList rewards = ToItems(order->rewards);
    if (items->CanRemoveItems(requested) && !items->CanAddItems(rewards, method, false)) {
        Player::Current()->Items->ExtendStorage(rewards);
        return;
    }
    auto exchange = [=, origin = Ref(target)] {
        if (items)
            items->AddItems(rewards, origin, StatisticTag::QUEST, ProcessMethod::NoCheck,
                            DisplayType::Normal);
        if (onSuccess) onSuccess();
    };
    Payment::Pay(requested, StatisticTag::QUEST, exchange, {}, target);
}
