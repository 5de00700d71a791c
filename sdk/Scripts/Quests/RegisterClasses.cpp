#include "sdk/Examples/Database/Quests/QuestActionsOrder.h"
#include "sdk/Examples/Database/TaskData.h"
#include "sdk/Folders.h"
#include "sdk/Scripts/Quests/Actions/QuestActionPutReward.h"
#include "sdk/Scripts/Quests/Actions/QuestActionQuestWindow.h"
#include "sdk/Scripts/Quests/Actions/QuestActionsArrowsEnable.h"
#include "sdk/Scripts/Quests/Steps/QuestFeedMobsQueue.h"
#include "sdk/Scripts/Quests/Steps/QuestLogicAchievementCollect.h"
#include "sdk/Scripts/Quests/Steps/QuestLogicBuild.h"
#include "sdk/Scripts/Quests/Steps/QuestLogicBuildFence.h"
#include "sdk/Scripts/Quests/Steps/QuestLogicBuyArea.h"
#include "sdk/Scripts/Quests/Steps/QuestLogicCollect.h"
#include "sdk/Scripts/Quests/Steps/QuestLogicCompleteTasks.h"
#include "sdk/Scripts/Quests/Steps/QuestLogicDoAchievement.h"
#include "sdk/Scripts/Quests/Steps/QuestLogicExtendStorage.h"
#include "sdk/Scripts/Quests/Steps/QuestLogicQuestsComplete.h"
#include "sdk/Scripts/Quests/Steps/QuestLogicRepairEntity.h"
#include "sdk/Scripts/Quests/Steps/QuestLogicUseClicker.h"
#include "sdk/Scripts/Quests/Steps/QuestLogicUseRecipe.h"
#include "sdk/Scripts/Quests/ZQQuestManager.h"

namespace {

template <class T>
void AddStep(std::string_view className, std::string_view name) {
    Classes::Add<T, QuestLogic>(className).Text("Name", name);
}

}  // namespace

void RegisterQuestClasses() {
    Classes::Add<QuestActions, TutorialBase>("QuestActions");
    Classes::Add<QuestActionsOrder, Component>("QuestActionsOrder");
    Classes::Add<QuestLogic, TutorialPrefab>("QuestLogic");
    Classes::Add<QuestActionPutReward, TutorialAction>("QuestActionPutReward")
        .Text("Name", "Quests/PUT_REWARD")
        .Text("Description", "Предлагает игроку награду за этап и ждёт, пока он её заберёт.");
    Classes::Add<QuestActionQuestWindow, TutorialAction>("QuestActionQuestWindow")
        .Text("Name", "Windows/ShowQuestWindow");
    Classes::Add<QuestActionsArrowsEnable, TutorialAction>("QuestActionsArrowsEnable")
        .Text("Name", "Misc/ArrowsEnable");
    AddStep<QuestFeedMobsQueue>("QuestFeedMobsQueue", "Quests/CompleteTasksQueue");
    AddStep<QuestLogicAchievementCollect>("QuestLogicAchievementCollect", "Quests/AchievementCollect");
    AddStep<QuestLogicBuild>("QuestLogicBuild", "Quests/Build");
    AddStep<QuestLogicBuildFence>("QuestLogicBuildFence", "Quests/BuildFence");
    AddStep<QuestLogicBuyArea>("QuestLogicBuyArea", "Quests/BuyArea");
    AddStep<QuestLogicCollect>("QuestLogicCollect", "Quests/Collect");
    AddStep<QuestLogicCompleteTasks>("QuestLogicCompleteTasks", "Quests/CompleteTasks");
    AddStep<QuestLogicDoAchievement>("QuestLogicDoAchievement", "Conditions/AchievementReady");
    Classes::Add<QuestLogicExtendStorage, QuestLogic>("QuestLogicExtendStorage");
    AddStep<QuestLogicQuestsComplete>("QuestLogicQuestsComplete", "Quests/CompleteQuests");
    AddStep<QuestLogicRepairEntity>("QuestLogicRepairEntity", "Quests/RepairEntity");
    AddStep<QuestLogicUseClicker>("QuestLogicUseClicker", "Quests/UseClicker");
    AddStep<QuestLogicUseRecipe>("QuestLogicUseRecipe", "Quests/UseRecipe");
}

void InitQuestStatics() {
    TaskData::InitStatics();
    ZQQuestManager::InitStatics();
}
