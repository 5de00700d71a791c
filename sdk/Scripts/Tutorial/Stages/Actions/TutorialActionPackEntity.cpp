#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionPackEntity.h"

#include "engine/base/Log.h"

void TutorialActionPackEntity::Begin() {
    Pending("EntityBuilder::CreateStatic");
    Complete();
}
