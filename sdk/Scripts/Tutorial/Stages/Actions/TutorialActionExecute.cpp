#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionExecute.h"

void TutorialActionExecute::Begin() {
    if (Action) Action();
    // It may have sent the sequence elsewhere.
    if (IsPlaying()) Complete();
}
