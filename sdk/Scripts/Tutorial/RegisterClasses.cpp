#include "engine/base/ClassInfo.h"
#include "sdk/Folders.h"
#include "sdk/Scripts/GUI/UITutorialInterface.h"
#include "sdk/Scripts/Tutorial/DynamicTarget.h"
#include "sdk/Scripts/Tutorial/Stages/Complex/TutorialActionConditionsEnd.h"
#include "sdk/Scripts/Tutorial/Stages/Complex/TutorialParallel.h"
#include "sdk/Scripts/Tutorial/Stages/Misc/TutorialActionPause.h"
#include "sdk/Scripts/Tutorial/Stages/Misc/TutorialConditionPlayCount.h"
#include "sdk/Scripts/Tutorial/Stages/Misc/TutorialStageClickEntity.h"
#include "sdk/Scripts/Tutorial/Stages/Misc/TutorialStageDialog.h"
#include "sdk/Scripts/Tutorial/Stages/Misc/TutorialStageDialogClose.h"
#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialCondition.h"
#include "sdk/Scripts/Tutorial/Tutorial.h"
#include "sdk/Scripts/Tutorial/Tutorials.h"

namespace {

template <class T>
ClassInfo& AddAction(std::string_view className, std::string_view name) {
    return Classes::Add<T, TutorialAction>(className).Text("Name", name);
}

template <class T>
ClassInfo& AddCondition(std::string_view className, std::string_view name) {
    return Classes::Add<T, TutorialCondition>(className).Text("Name", name);
}

}  // namespace

void RegisterTutorialClasses() {
    Classes::Add<UITutorialInterface, WindowBase>("UITutorialInterface");
    Classes::Add<DynamicTarget, Component>("DynamicTarget");
    Classes::Add<TutorialBase, Component>("TutorialBase");
    Classes::Add<Tutorial, TutorialBase>("Tutorial");
    Classes::Add<TutorialStageView, Component>("TutorialStageView");
    Classes::Add<TutorialStage, Component>("TutorialStage").Text("Name", "");
    Classes::Add<TutorialAction, TutorialStage>("TutorialAction");
    Classes::Add<TutorialCondition, TutorialStage>("TutorialCondition");

    AddAction<TutorialPrefab>("TutorialPrefab", "Branch/Linear");
    AddAction<TutorialParallel>("TutorialParallel", "Branch/Parallel");
    AddAction<TutorialActionConditionsEnd>("TutorialActionConditionsEnd", "Misc/ConditionsEnd");
    Classes::Add<TutorialActionPause, TutorialAction>("TutorialActionPause");
    AddAction<TutorialStageDialog>("TutorialStageDialog", "Windows/Dialog");
    AddAction<TutorialStageDialogClose>("TutorialStageDialogClose", "Windows/DialogClose");
    AddCondition<TutorialStageClickEntity>("TutorialStageClickEntity", "Conditions/OnEntityClick");
    AddCondition<TutorialConditionPlayCount>("TutorialConditionPlayCount", "Conditions/TutorialPlayCount");
}

void InitTutorialStatics() {
    Tutorials::InitStatics();
}
