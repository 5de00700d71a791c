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
#include "sdk/Scripts/Tutorial/AddStage.h"

void RegisterQuestClasses() {
    Classes::Add<QuestActions, TutorialBase>();
    Classes::Add<QuestActionsOrder, Component>();
    Classes::Add<QuestLogic, TutorialPrefab>();
    Classes::Add<QuestActionPutReward, TutorialAction>()
        .Text("Name", "Quests/PUT_REWARD")
        .Text("Description", "Предлагает игроку награду за этап и ждёт, пока он её заберёт.");
    Classes::Add<QuestActionQuestWindow, TutorialAction>().Text("Name", "Windows/ShowQuestWindow");
    Classes::Add<QuestActionsArrowsEnable, TutorialAction>().Text("Name", "Misc/ArrowsEnable");
    AddStep<QuestFeedMobsQueue>("Quests/CompleteTasksQueue");
    AddStep<QuestLogicAchievementCollect>("Quests/AchievementCollect");
    AddStep<QuestLogicBuild>("Quests/Build");
    AddStep<QuestLogicBuildFence>("Quests/BuildFence");
    AddStep<QuestLogicBuyArea>("Quests/BuyArea");
    AddStep<QuestLogicCollect>("Quests/Collect");
    AddStep<QuestLogicCompleteTasks>("Quests/CompleteTasks");
    AddStep<QuestLogicDoAchievement>("Conditions/AchievementReady");
    Classes::Add<QuestLogicExtendStorage, QuestLogic>();
    AddStep<QuestLogicQuestsComplete>("Quests/CompleteQuests");
    AddStep<QuestLogicRepairEntity>("Quests/RepairEntity");
    AddStep<QuestLogicUseClicker>("Quests/UseClicker");
    AddStep<QuestLogicUseRecipe>("Quests/UseRecipe");
}

void InitQuestStatics() {
    TaskData::InitStatics();
    ZQQuestManager::InitStatics();
}
