#include "engine/base/ClassInfo.h"
#include "engine/interface/Button.h"
#include "sdk/Folders.h"
#include "sdk/Scripts/Entities/Behaviours/EntityCollectable.h"
#include "sdk/Scripts/Entities/Components/ComponentJobQueueData.h"
#include "sdk/Scripts/GUI/UITutorialInterface.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"
#include "sdk/Scripts/Quests/TaskManagerBasic.h"
#include "sdk/Scripts/Tutorial/AddStage.h"
#include "sdk/Scripts/Tutorial/DynamicTarget.h"
#include "sdk/Scripts/Tutorial/NamedEvents.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionAbandon.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionAchievementSelect.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionArrow.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionBlockAnim.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionBlockCollect.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionBlockEntity.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionBlockWindow.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionBoardVehicleSummon.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionCameraMove.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionCameraPath.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionCameraZoom.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionChangeActiveWizard.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionChangeState.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionClearTarget.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionCtrl.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionDestroy.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionDropSecondaryTargets.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionDropUnclikable.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionExecute.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionExecuteOnEnd.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionFindTargets.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionGiveExp.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionGiveItem.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionGiveQuest.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionGoTo.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionJobAdd.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionJobComplete.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionMainUI.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionMermaidResetQuest.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionMove.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionMovePath.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionNPCResetQuest.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionOpenShop.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionPackEntity.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionPlayAnim.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionPlayEffect.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionPlaySound.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionPortCollect.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionReverseUnit.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionSFX.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionSave.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionSaveAllow.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionSelectReceipe.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionSetPosition.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionSetTarget.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionSetTargetDynamic.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionSetUITarget.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionSetWeak.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionShowAnimation.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionShowBubble.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionShowQuestITem.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionSort.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionSpawn.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionSpawnItem.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionStartShip.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionTargetsStore.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionUIClose.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionUIOpen.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionUnitNavigation.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionUnitSpeed.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionWait.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionWaitForAnim.h"
#include "sdk/Scripts/Tutorial/Stages/Complex/TutorialActionConditionsEnd.h"
#include "sdk/Scripts/Tutorial/Stages/Complex/TutorialParallel.h"
#include "sdk/Scripts/Tutorial/Stages/Complex/TutorialPrefabBuyItem.h"
#include "sdk/Scripts/Tutorial/Stages/Complex/TutorialPrefabJobCollect.h"
#include "sdk/Scripts/Tutorial/Stages/Complex/TutorialPrefabJobStart.h"
#include "sdk/Scripts/Tutorial/Stages/Complex/TutorialPrefabSpeedup.h"
#include "sdk/Scripts/Tutorial/Stages/Conditions/TutorialConditionAnyclick.h"
#include "sdk/Scripts/Tutorial/Stages/Conditions/TutorialConditionCitizenQuestDone.h"
#include "sdk/Scripts/Tutorial/Stages/Conditions/TutorialConditionClickUI.h"
#include "sdk/Scripts/Tutorial/Stages/Conditions/TutorialConditionEntityBoardReady.h"
#include "sdk/Scripts/Tutorial/Stages/Conditions/TutorialConditionEntityCollected.h"
#include "sdk/Scripts/Tutorial/Stages/Conditions/TutorialConditionEntityDestroyed.h"
#include "sdk/Scripts/Tutorial/Stages/Conditions/TutorialConditionEntityGot.h"
#include "sdk/Scripts/Tutorial/Stages/Conditions/TutorialConditionEvent.h"
#include "sdk/Scripts/Tutorial/Stages/Conditions/TutorialConditionJobCheck.h"
#include "sdk/Scripts/Tutorial/Stages/Conditions/TutorialConditionNoWindows.h"
#include "sdk/Scripts/Tutorial/Stages/Conditions/TutorialConditionOnLevel.h"
#include "sdk/Scripts/Tutorial/Stages/Conditions/TutorialConditionPortQuestDone.h"
#include "sdk/Scripts/Tutorial/Stages/Conditions/TutorialConditionQuestDone.h"
#include "sdk/Scripts/Tutorial/Stages/Conditions/TutorialConditionQuestLogicDone.h"
#include "sdk/Scripts/Tutorial/Stages/Conditions/TutorialConditionShipReturn.h"
#include "sdk/Scripts/Tutorial/Stages/Conditions/TutorialConditionWindowOpened.h"
#include "sdk/Scripts/Tutorial/Stages/Conditions/TutorialConditionsOnItemCollected.h"
#include "sdk/Scripts/Tutorial/Stages/Misc/TutorialActionPause.h"
#include "sdk/Scripts/Tutorial/Stages/Misc/TutorialConditionPlayCount.h"
#include "sdk/Scripts/Tutorial/Stages/Misc/TutorialStageClickEntity.h"
#include "sdk/Scripts/Tutorial/Stages/Misc/TutorialStageDialog.h"
#include "sdk/Scripts/Tutorial/Stages/Misc/TutorialStageDialogClose.h"
#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialCondition.h"
#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialStageView.h"
#include "sdk/Scripts/Tutorial/Tutorial.h"
#include "sdk/Scripts/Tutorial/Tutorials.h"
#include "sdk/Scripts/User/Player.h"

namespace {

// A sequence that knows its stages itself.
template <class T>
ClassInfo& AddGroup(std::string_view name) {
    return Classes::Add<T, TutorialPrefab>().Text("Name", name);
}

void RegisterActions() {
    AddAction<TutorialActionCtrl>("Camera/SetRestrictions")
        .Text("Description",
              "Устанавливает ограничения на управление, привязанные к данному туториалу. Они автоматически "
              "отменяются в конце туториала.");
    AddAction<TutorialActionCameraMove>("Camera/Move").Text("Description", "Двигает камеру к цели.");
    AddAction<TutorialActionCameraPath>("Camera/Path");
    AddAction<TutorialActionCameraZoom>("Camera/Zoom");
    AddAction<TutorialActionSetTarget>("Targets/EntitySelect")
        .Text("Description",
              "Выбирает сущность/сущности на карте по определённому условию. Найденные сущности используются "
              "в других функциях.");
    AddAction<TutorialActionSetTargetDynamic>("Targets/SetTargetDynamic");
    AddAction<TutorialActionSetUITarget>("Targets/UISelect")
        .Text("Description", "Указывает элемент интерфейса в качетсве цели.");
    AddAction<TutorialActionFindTargets>("Targets/FindForItem");
    AddAction<TutorialActionClearTarget>("Targets/Clear").Text("Description", "Сбрасывает список целей.");
    AddAction<TutorialActionDropSecondaryTargets>("Targets/DropSecondary");
    AddAction<TutorialActionDropUnclikable>("Targets/DropUnclickable");
    AddAction<TutorialActionSort>("Targets/Sort");
    AddAction<TutorialActionTargetsStore>("Targets/StoreTargets");
    AddAction<TutorialActionSelectReceipe>("Targets/UISelectReceipe")
        .Text("Description",
              "Указывает рецепт интерфейса в качетсве цели. Окно производства уже должно быть открыто на "
              "этот момент");
    AddAction<TutorialActionShowQuestITem>("ZQ/ShowQuestItem");
    AddAction<TutorialActionArrow>("Misc/Arrow");
    AddAction<TutorialActionAchievementSelect>("Misc/SelectAchievement");
    AddAction<TutorialActionBlockEntity>("Entities/Block");
    AddAction<TutorialActionBlockWindow>("Windows/Block");
    AddAction<TutorialActionBlockCollect>("Entities/BlockColelct");
    AddAction<TutorialActionBoardVehicleSummon>("Behaviour/EntityBoard_SummonVehicle");
    AddAction<TutorialActionMainUI>("Windows/ShowHideMainUI");
    AddAction<TutorialActionUIOpen>("Windows/OpenWindow");
    AddAction<TutorialActionUIClose>("Windows/CloseWindow");
    AddAction<TutorialActionOpenShop>("Windows/OpenShop");
    AddAction<TutorialActionShowAnimation>("Windows/ShowAnimation")
        .Text("Description", "Открывает окно с анимацией.");
    AddAction<TutorialActionChangeState>("Entities/ChangeState");
    AddAction<TutorialActionDestroy>("Entities/Destroy");
    AddAction<TutorialActionSpawn>("Entities/Spawn");
    AddAction<TutorialActionSpawnItem>("Misc/SpawnItem");
    AddAction<TutorialActionSetPosition>("Entities/SetPosition");
    AddAction<TutorialActionPackEntity>("Entities/Pack");
    AddAction<TutorialActionJobAdd>("Entities/JobAdd");
    AddAction<TutorialActionJobComplete>("Entities/JobComplete");
    AddAction<TutorialActionGiveExp>("Player/GiveEXP");
    AddAction<TutorialActionGiveItem>("Player/Items");
    AddAction<TutorialActionGiveQuest>("Misc/GiveQuests");
    AddAction<TutorialActionNPCResetQuest>("Misc/NPCResetQuest");
    AddAction<TutorialActionMermaidResetQuest>("Behaviour/MermaidResetQuest");
    AddAction<TutorialActionChangeActiveWizard>("Visual/ChangeActiveWizard");
    AddAction<TutorialActionAbandon>("Quests/Abandon");
    AddAction<TutorialActionMove>("Visual/MoveUnit");
    AddAction<TutorialActionPortCollect>("Port/Collect");
    AddAction<TutorialActionStartShip>("Port/StartShip");
    AddAction<TutorialActionMovePath>("Visual/MoveUnitPath");
    AddAction<TutorialActionUnitSpeed>("Misc/UnitSetSpeed");
    AddAction<TutorialActionUnitNavigation>("Misc/UnitNavigationMode");
    AddAction<TutorialActionReverseUnit>("Visual/ReverseUnit");
    AddAction<TutorialActionPlayAnim>("Visual/PlayAnim");
    AddAction<TutorialActionBlockAnim>("Visual/AllowAnim");
    AddAction<TutorialActionWaitForAnim>("Visual/WaitForAnim");
    AddAction<TutorialActionPlayEffect>("Visual/PlayEffect");
    AddAction<TutorialActionPlaySound>("Visual/PlaySound");
    AddAction<TutorialActionSFX>("Misc/SFX");
    AddAction<TutorialActionShowBubble>("Visual/Bubble");
    AddAction<TutorialActionWait>("Misc/Wait");
    AddAction<TutorialActionGoTo>("Misc/GoTo");
    Classes::Add<TutorialActionExecute, TutorialAction>();
    AddAction<TutorialActionExecuteOnEnd>("Misc/ExecuteOnEnd")
        .Text("Description",
              "Выполняет указанный туториал по завершении данного. Особенность в том, что выполнение "
              "происходит даже если туториал прерывается на полпути, позволяя очистить какие-то временные "
              "изменения");
    AddAction<TutorialActionSave>("Misc/SaveGame");
    AddAction<TutorialActionSaveAllow>("Misc/SaveAllow");
    AddAction<TutorialActionSetWeak>("Misc/SetWeak")
        .Text("Description", "Слабые туториалы не препятствуют сохранению игры.");
}

void RegisterConditions() {
    AddCondition<TutorialConditionAnyclick>("Conditions/AnyClick");
    AddCondition<TutorialConditionCitizenQuestDone>("Conditions/QuestDoneNPC");
    AddCondition<TutorialConditionClickUI>("Conditions/UIClicked");
    AddCondition<TutorialConditionEntityCollected>("Conditions/OnEntityCollected");
    AddCondition<TutorialConditionEntityDestroyed>("Conditions/EntityDestroyed");
    AddCondition<TutorialConditionEntityGot>("Conditions/EntityGot");
    AddCondition<TutorialConditionEvent>("Conditions/Event");
    AddCondition<TutorialConditionJobCheck>("Conditions/JobCheck");
    AddCondition<TutorialConditionNoWindows>("Conditions/NoWindowsOpened");
    AddCondition<TutorialConditionOnLevel>("Conditions/OnLevel");
    AddCondition<TutorialConditionEntityBoardReady>("Behaviour/EntityBoard_Ready");
    AddCondition<TutorialConditionPortQuestDone>("Conditions/QuestDoneManager");
    AddCondition<TutorialConditionQuestDone>("Conditions/QuestDoneCustomer");
    AddCondition<TutorialConditionQuestLogicDone>("Conditions/QuestLogicDone");
    AddCondition<TutorialConditionShipReturn>("Conditions/ShipReturn");
    AddCondition<TutorialConditionsOnItemCollected>("Conditions/ItemCollected");
    AddCondition<TutorialConditionWindowOpened>("Conditions/WindowOpen");
}

void RegisterEvents() {
    NamedEvents::Add<Player>("OnSaved", Player::OnSaved);
    NamedEvents::Add<Player>("OnLevelUp", Player::OnLevelUp);
    NamedEvents::Add<EntityBase>("OnEntityCreate", EntityBase::OnEntityCreate);
    NamedEvents::Add<EntityBase>("OnEntityDestroy", EntityBase::OnEntityDestroy);
    NamedEvents::Add<EntityBase>("OnStateChangedEvent", &EntityBase::OnStateChangedEvent);
    NamedEvents::Add<EntityCollectable>("OnCollected", EntityCollectable::OnCollected);
    NamedEvents::Add<ComponentMapObjectData>("OnSelectSecond", &ComponentMapObjectData::OnSelectSecond);
    NamedEvents::Add<ComponentJobQueueData>("OnGlobalProduceBegin",
                                            ComponentJobQueueData::OnGlobalProduceBegin);
    NamedEvents::Add<ComponentJobQueueData>("OnGlobalDropsClaimed",
                                            ComponentJobQueueData::OnGlobalDropsClaimed);
    NamedEvents::Add<ComponentJobQueueData>("OnProduceBegin", &ComponentJobQueueData::OnProduceBegin);
    NamedEvents::Add<ComponentJobQueueData>("OnProduceFinish", &ComponentJobQueueData::OnProduceFinish);
    NamedEvents::Add<ComponentJobQueueData>("OnDropsClaimed", &ComponentJobQueueData::OnDropsClaimed);
    NamedEvents::Add<TaskManagerBasic>("OnGlobalQuestNew", TaskManagerBasic::OnGlobalQuestNew);
    NamedEvents::Add<TaskManagerBasic>("OnGlobalQuestComplete", TaskManagerBasic::OnGlobalQuestComplete);
    NamedEvents::Add<TaskManagerBasic>("OnQuestNew", &TaskManagerBasic::OnQuestNew);
    NamedEvents::Add<TaskManagerBasic>("OnQuestComplete", &TaskManagerBasic::OnQuestComplete);
    NamedEvents::Add<WindowBase>("OnThisOpened", &GUIElementBase::OnThisOpened);
    NamedEvents::Add<WindowBase>("OnThisClosed", &GUIElementBase::OnThisClosed);
    NamedEvents::Add<Button>("onClick", &Button::onClick);
}

}  // namespace

void RegisterTutorialClasses() {
    Classes::Add<UITutorialInterface, WindowBase>();
    Classes::Add<DynamicTarget, Component>();
    Classes::Add<TutorialBase, Component>();
    Classes::Add<Tutorial, TutorialBase>();
    Classes::Add<TutorialStageView, Component>();
    Classes::Add<TutorialStage, Component>().Text("Name", "");
    Classes::Add<TutorialAction, TutorialStage>();
    Classes::Add<TutorialCondition, TutorialStage>();

    AddAction<TutorialPrefab>("Branch/Linear");
    AddAction<TutorialParallel>("Branch/Parallel");
    AddAction<TutorialActionConditionsEnd>("Misc/ConditionsEnd");
    AddGroup<TutorialPrefabBuyItem>("Entities/BuyEntity")
        .Text("Description", "Последовательность действий для покупки предмета в магазине");
    AddGroup<TutorialPrefabJobStart>("Entities/JobStart");
    AddGroup<TutorialPrefabJobCollect>("Entities/JobCollectDrop");
    AddGroup<TutorialPrefabSpeedup>("Entities/SpeedUp");
    Classes::Add<TutorialActionPause, TutorialAction>();
    AddAction<TutorialStageDialog>("Windows/Dialog").Text("Description", "Отображает диалоговое окно.");
    AddAction<TutorialStageDialogClose>("Windows/DialogClose").Text("Description", "Скрывает окно диалогов.");
    AddCondition<TutorialStageClickEntity>("Conditions/OnEntityClick")
        .Text("Description", "Ждёт нажатия на любую из целей.");
    AddCondition<TutorialConditionPlayCount>("Conditions/TutorialPlayCount");
    RegisterActions();
    RegisterConditions();
    RegisterEvents();
}

void InitTutorialStatics() {
    Tutorials::InitStatics();
    TutorialActionSetTarget::InitStatics();
    TutorialActionBlockWindow::InitStatics();
}
