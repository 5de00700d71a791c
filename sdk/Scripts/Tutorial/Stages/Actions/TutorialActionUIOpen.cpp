#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionUIOpen.h"

#include "engine/base/Fields.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/WindowBase.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"

void TutorialActionUIOpen::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("Target", Target)("OpenForTarget", OpenForTarget);
}

void TutorialActionUIOpen::Begin() {
    WindowBase* window = Target.Type() ? GUIManager::GetWindow(*Target.Type()) : nullptr;
    if (window && OpenForTarget) {
        window->Open(Extensions::First(LivingTargets()).Get());
    } else if (window) {
        window->Open();
    }
    Complete();
}
