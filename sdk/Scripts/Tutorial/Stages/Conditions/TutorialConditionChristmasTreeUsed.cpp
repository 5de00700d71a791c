#include "sdk/Scripts/Tutorial/Stages/Conditions/TutorialConditionChristmasTreeUsed.h"

#include "engine/base/Log.h"

void TutorialConditionChristmasTreeUsed::Begin() {
    Pending("EntityChristmasTree::OnDecorationUsed");
}
