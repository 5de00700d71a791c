#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionExecute.h"

void TutorialActionExecute::Begin() {
    if (Action) Action();
    Complete();
}
