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
    Classes::Add<EntityChristmasTree, EntityBase>("EntityChristmasTree");
    Classes::Add<ChristmasTreeView, Component>("ChristmasTreeView");
    Classes::Add<ChristmasTreePresent, AnimJumping>("ChristmasTreePresent");
    Classes::Add<EntityFestiveCitizen, EntityCitizen>("EntityFestiveCitizen");
    Classes::Add<EntitySanta, EntityFestiveCitizen>("EntitySanta");
    Classes::Add<EntitySnowman, EntityFestiveCitizen>("EntitySnowman");
    Classes::Add<EntitySnowmanView, Component>("EntitySnowmanView");
    Classes::Add<EntitySleds, EntityBoard>("EntitySleds");
    Classes::Add<Sleds, Vehicle>("Sleds");
    Classes::Add<UIChristmasTree, UIFeedBase>("UIChristmasTree");
    Classes::Add<UIChristmasTreeItem, ReceipeItem>("UIChristmasTreeItem");
    Classes::Add<UIChristmasTreeIndicator, WindowBase>("UIChristmasTreeIndicator");
    AddAction<TutorialActionFocusSleds>("TutorialActionFocusSleds", "NY/FocusSleds");
    AddAction<TutorialActionSelectQuestTask>("TutorialActionSelectQuestTask", "NY/SelectQuestTask");
    AddAction<TutorialActionSelectTreeDecor>("TutorialActionSelectTreeDecor", "NY/SelectTreeDecor");
    AddAction<TouristSpawnerTutHandle>("TouristSpawnerTutHandle", "NY/TouristSpawnerStatus");
    AddCondition<TutorialConditionChristmasTreeUsed>("TutorialConditionChristmasTreeUsed",
                                                     "NY/ChristmasTreeUseDecor");
    Classes::Add<QuestLogicTreeCollect, QuestLogic>("QuestLogicTreeCollect")
        .Text("Name", "Quests/EntityChristmasTree_Collect");
}

void InitChristmasStatics() {}
