#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionFocusSleds.h"

#include "engine/base/Log.h"

void TutorialActionFocusSleds::Begin() {
    Pending("EntitySleds");
    Complete();
}
