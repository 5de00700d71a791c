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

void RegisterSteps() {
    AddStep<QuestLogicDoJob>("Quests/DoJob")
        .Text("Description", "Просит запустить производство или собрать готовое.");
    AddStep<QuestLogicClearGarbage>("Quests/ClearGarbage")
        .Text("Description", "Просит расчистить препятствия.");
    AddStep<QuestLogicCollectMoney>("Quests/CollectByRecipe")
        .Text("Description", "Просит заработать валюту.");
    AddStep<QuestLogicGetDrop>("Quests/GetDrop")
        .Text("Description", "Просит добыть то, что случайно выпадает из построек.");
    AddStep<QuestLogicIncreasePopulation>("Quests/IncreasePopulation")
        .Text("Description", "Просит увеличить население.");
    AddStep<QuestLogicGetRandomDrop>("Quests/GetRandomDrop")
        .Text("Description", "Добавляет случайную находку к собранной продукции.");
    AddStep<QuestLogicNameCity>("Quests/NameCity").Text("Description", "Просит дать городу имя.");
    AddStep<QuestLogicBoardComplete>("Quests/EntityBehaviour_CompleteQuest");
}

void RegisterStages() {
    AddAction<CarSpawnerTutHandle>("ZQ/CarSpawnerStatus");
    AddAction<CitizenSpawnerTutHandle>("ZQ/CitizenSpawnerStatus");
    AddAction<TutorialActionResetPremades>("Misc/ResetPremades");
    AddAction<TutorialActionTargetMobUI>("ZQ/TargetUIMobs");
    AddAction<TutorialActionTargetUIGarbageInterface>("ZQ/TargetUIFeedBase");
    AddAction<TutorialActionTargetUIOrders>("ZQ/TargetUIOrders");
    AddAction<TutorialActionEntityDailyToggle>("Behaviour/EntityDaily_Toggle");
    AddCondition<TutorialConditionOrderReady>("Behaviour/EntityBoard_GotReward");
    AddCondition<TutorialConditionQuestComplete>("Conditions/OnQuestComplete");
}

}  // namespace

void RegisterTownClasses() {
    RegisterSteps();
    RegisterStages();
    Classes::Add<Castle, Component>();
    Classes::Add<CityBillboard, Component>();
    Classes::Add<ProduceAnimator, Component>();
    Classes::Add<EntityFarm, EntityProducer>();
    Classes::Add<EntityFarmView, Component>();
    Classes::Add<EntityCastle, EntityStatic>();
    Classes::Add<EntityComingSoon, EntityBase>();
    Classes::Add<EntityLocked, EntityStatic>();
    Classes::Add<EntityStaticUnblocked, EntityStatic>();
    Classes::Add<FriendPresent, ClickerObjectBase>();
}
