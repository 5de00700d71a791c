#include "engine/base/ClassInfo.h"
#include "game/Folders.h"
#include "game/christmas/ChristmasTreePresent.h"
#include "game/christmas/ChristmasTreeView.h"
#include "game/christmas/EntityChristmasTree.h"
#include "game/christmas/EntitySanta.h"
#include "game/christmas/EntitySleds.h"
#include "game/christmas/EntitySnowman.h"
#include "game/christmas/EntitySnowmanView.h"
#include "game/christmas/QuestLogicTreeCollect.h"
#include "game/christmas/Sleds.h"
#include "game/christmas/TouristSpawnerTutHandle.h"
#include "game/christmas/TutorialActionFocusSleds.h"
#include "game/christmas/TutorialActionSelectQuestTask.h"
#include "game/christmas/TutorialActionSelectTreeDecor.h"
#include "game/christmas/TutorialConditionChristmasTreeUsed.h"
#include "game/christmas/UIChristmasTree.h"
#include "game/christmas/UIChristmasTreeIndicator.h"
#include "game/christmas/UIChristmasTreeItem.h"
#include "sdk/Scripts/Tutorial/AddStage.h"

void RegisterChristmasClasses() {
    Classes::Add<EntityChristmasTree, EntityBase>();
    Classes::Add<ChristmasTreeView, Component>();
    Classes::Add<ChristmasTreePresent, AnimJumping>();
    Classes::Add<EntityFestiveCitizen, EntityCitizen>();
    Classes::Add<EntitySanta, EntityFestiveCitizen>();
    Classes::Add<EntitySnowman, EntityFestiveCitizen>();
    Classes::Add<EntitySnowmanView, Component>();
    Classes::Add<EntitySleds, EntityBoard>();
    Classes::Add<Sleds, Vehicle>();
    Classes::Add<UIChristmasTree, UIFeedBase>();
    Classes::Add<UIChristmasTreeItem, ReceipeItem>();
    Classes::Add<UIChristmasTreeIndicator, WindowBase>();
    AddAction<TutorialActionFocusSleds>("NY/FocusSleds");
    AddAction<TutorialActionSelectQuestTask>("NY/SelectQuestTask");
    AddAction<TutorialActionSelectTreeDecor>("NY/SelectTreeDecor");
    AddAction<TouristSpawnerTutHandle>("NY/TouristSpawnerStatus");
    AddCondition<TutorialConditionChristmasTreeUsed>("NY/ChristmasTreeUseDecor");
    Classes::Add<QuestLogicTreeCollect, QuestLogic>().Text("Name", "Quests/EntityChristmasTree_Collect");
}
