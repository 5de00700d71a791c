#pragma once

#include <functional>

#include "sdk/Scripts/Quests/QuestInfo.h"

class Player;
class SceneObject;

// What ties orders to the rest of the game.
namespace QuestConnections {

// How many of the task's goods the player holds; 0 for tasks that don't ask for goods.
int GetTaskProgress(const QuestTask& task);
// Whether progress is counted and saved, and not read off the storage.
bool NeedSaveProgress(QuestTaskType type);
const Database* GetQuestObjectDB(QuestTaskType type);
const Database* GetQuestObjectDB(QuestRewardType type);

}  // namespace QuestConnections

namespace _QuestHelper {

ItemList ToItems(const std::vector<SharedTask>& tasks);
ItemList ToItems(const std::vector<SharedReward>& rewards);
// For lessons that wait for an order that is ready. One that helps gives, once, all that the player still
// lacks for the first; what comes leads here again.
bool IsOneReady(const std::vector<SharedQuest>& orders, bool& isHelping, const std::string& giver);
// Hands in what the order asks for and pays its rewards. A shortage is offered for gems; rewards that don't
// fit, while the goods are there, offer a larger storage instead, and nothing is taken.
void TryExchangeItems(const SharedQuest& order, std::function<void()> onSuccess, Player* player = nullptr,
                      SceneObject* target = nullptr, ProcessMethod method = ProcessMethod::Reject);

}  // namespace _QuestHelper
