#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionSave.h"

#include "sdk/Scripts/User/Player.h"

void TutorialActionSave::Begin() {
    Player::Current()->Save(true);
    Complete();
}
