#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionBlockCollect.h"

#include "engine/base/Fields.h"
#include "game/Scripts/GUI/Windows/Production/UIFeedAnimalInterface.h"

void TutorialActionBlockCollect::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("IsBlocked", IsBlocked);
}

void TutorialActionBlockCollect::Begin() {
    if (auto* window = WindowBase::GetElement<UIFeedAnimalInterface>()) {
        window->SpeedUpAllBeforeCollect = IsBlocked;
    }
    Complete();
}
