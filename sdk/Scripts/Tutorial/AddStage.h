#pragma once

#include <string_view>

#include "engine/base/ClassInfo.h"
#include "sdk/Scripts/Quests/Steps/QuestLogic.h"
#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"
#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialCondition.h"

// For the lists of registered classes: stages of lessons and quests, with their names in menus.
template <class T>
ClassInfo& AddAction(std::string_view name) {
    return Classes::Add<T, TutorialAction>().Text("Name", name);
}

template <class T>
ClassInfo& AddCondition(std::string_view name) {
    return Classes::Add<T, TutorialCondition>().Text("Name", name);
}

template <class T>
ClassInfo& AddStep(std::string_view name) {
    return Classes::Add<T, QuestLogic>().Text("Name", name);
}
