#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionSelectTreeDecor.h"

#include "engine/base/Log.h"

void TutorialActionSelectTreeDecor::Begin() {
    Pending("UIChristmasTree");
    Complete();
}
