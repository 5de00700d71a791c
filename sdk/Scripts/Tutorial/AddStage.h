#pragma once

#include <string_view>

#include "engine/base/ClassInfo.h"
#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"
#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialCondition.h"

// For the lists of registered classes: a stage of lessons, with its name in menus.
template <class T>
ClassInfo& AddAction(std::string_view className, std::string_view name) {
    return Classes::Add<T, TutorialAction>(className).Text("Name", name);
}

template <class T>
ClassInfo& AddCondition(std::string_view className, std::string_view name) {
    return Classes::Add<T, TutorialCondition>(className).Text("Name", name);
}
