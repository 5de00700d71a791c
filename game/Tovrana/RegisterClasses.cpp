#include "engine/base/ClassInfo.h"
#include "game/Folders.h"
#include "game/Scripts/Castle.h"
#include "game/Scripts/CityBillboard/CityBillboard.h"
#include "game/Scripts/ProduceAnimator.h"
#include "game/Tovrana/Entities/Behaviours/EntityCastle.h"
#include "game/Tovrana/Entities/Behaviours/EntityComingSoon.h"
#include "game/Tovrana/Entities/Behaviours/EntityFarm.h"
#include "game/Tovrana/Entities/Behaviours/EntityFarmView.h"
#include "game/Tovrana/Entities/Behaviours/EntityLocked.h"
#include "game/Tovrana/Entities/Behaviours/EntityStaticUnblocked.h"
#include "game/Tovrana/FriendPresent.h"
#include "game/Tovrana/Quests/QuestLogicBoardComplete.h"
#include "game/Tovrana/Quests/QuestLogicClearGarbage.h"
#include "game/Tovrana/Quests/QuestLogicCollectMoney.h"
#include "game/Tovrana/Quests/QuestLogicDoJob.h"
#include "game/Tovrana/Quests/QuestLogicGetDrop.h"
#include "game/Tovrana/Quests/QuestLogicGetRandomDrop.h"
#include "game/Tovrana/Quests/QuestLogicIncreasePopulation.h"
#include "game/Tovrana/Quests/QuestLogicNameCity.h"
#include "game/Tovrana/Scripts/Tutorials/CarSpawnerTutHandle.h"
#include "game/Tovrana/Scripts/Tutorials/CitizenSpawnerTutHandle.h"
#include "game/Tovrana/Scripts/Tutorials/TutorialActionEntityDailyToggle.h"
#include "game/Tovrana/Scripts/Tutorials/TutorialActionResetPremades.h"
#include "game/Tovrana/Scripts/Tutorials/TutorialActionTargetMobUI.h"
#include "game/Tovrana/Scripts/Tutorials/TutorialActionTargetUIGarbageInterface.h"
#include "game/Tovrana/Scripts/Tutorials/TutorialActionTargetUIOrders.h"
#include "game/Tovrana/Scripts/Tutorials/TutorialConditionOrderReady.h"
#include "game/Tovrana/Scripts/Tutorials/TutorialConditionQuestComplete.h"
#include "sdk/Scripts/Tutorial/AddStage.h"

namespace {

template <class T>
ClassInfo& AddStep(std::string_view className, std::string_view name) {
    return Classes::Add<T, QuestLogic>(className).Text("Name", name);
}

void RegisterSteps() {
    AddStep<QuestLogicDoJob>("QuestLogicDoJob", "Quests/DoJob")
        .Text("Description", "Просит запустить производство или собрать готовое.");
    AddStep<QuestLogicClearGarbage>("QuestLogicClearGarbage", "Quests/ClearGarbage")
        .Text("Description", "Просит расчистить препятствия.");
    AddStep<QuestLogicCollectMoney>("QuestLogicCollectMoney", "Quests/CollectByRecipe")
        .Text("Description", "Просит заработать валюту.");
    AddStep<QuestLogicGetDrop>("QuestLogicGetDrop", "Quests/GetDrop")
        .Text("Description", "Просит добыть то, что случайно выпадает из построек.");
    AddStep<QuestLogicIncreasePopulation>("QuestLogicIncreasePopulation", "Quests/IncreasePopulation")
        .Text("Description", "Просит увеличить население.");
    AddStep<QuestLogicGetRandomDrop>("QuestLogicGetRandomDrop", "Quests/GetRandomDrop")
        .Text("Description", "Добавляет случайную находку к собранной продукции.");
    AddStep<QuestLogicNameCity>("QuestLogicNameCity", "Quests/NameCity")
        .Text("Description", "Просит дать городу имя.");
    AddStep<QuestLogicBoardComplete>("QuestLogicBoardComplete", "Quests/EntityBehaviour_CompleteQuest");
}

void RegisterStages() {
    AddAction<CarSpawnerTutHandle>("CarSpawnerTutHandle", "ZQ/CarSpawnerStatus");
    AddAction<CitizenSpawnerTutHandle>("CitizenSpawnerTutHandle", "ZQ/CitizenSpawnerStatus");
    AddAction<TutorialActionResetPremades>("TutorialActionResetPremades", "Misc/ResetPremades");
    AddAction<TutorialActionTargetMobUI>("TutorialActionTargetMobUI", "ZQ/TargetUIMobs");
    AddAction<TutorialActionTargetUIGarbageInterface>("TutorialActionTargetUIGarbageInterface",
                                                      "ZQ/TargetUIFeedBase");
    AddAction<TutorialActionTargetUIOrders>("TutorialActionTargetUIOrders", "ZQ/TargetUIOrders");
    AddAction<TutorialActionEntityDailyToggle>("TutorialActionEntityDailyToggle",
                                               "Behaviour/EntityDaily_Toggle");
    AddCondition<TutorialConditionOrderReady>("TutorialConditionOrderReady",
                                              "Behaviour/EntityBoard_GotReward");
    AddCondition<TutorialConditionQuestComplete>("TutorialConditionQuestComplete",
                                                 "Conditions/OnQuestComplete");
}

}  // namespace

void RegisterTownClasses() {
    RegisterSteps();
    RegisterStages();
    Classes::Add<Castle, Component>("Castle");
    Classes::Add<CityBillboard, Component>("CityBillboard");
    Classes::Add<ProduceAnimator, Component>("ProduceAnimator");
    Classes::Add<EntityFarm, EntityProducer>("EntityFarm");
    Classes::Add<EntityFarmView, Component>("EntityFarmView");
    Classes::Add<EntityCastle, EntityStatic>("EntityCastle");
    Classes::Add<EntityComingSoon, EntityBase>("EntityComingSoon");
    Classes::Add<EntityLocked, EntityStatic>("EntityLocked");
    Classes::Add<EntityStaticUnblocked, EntityStatic>("EntityStaticUnblocked");
    Classes::Add<FriendPresent, ClickerObjectBase>("FriendPresent");
}

void InitTownStatics() {}
