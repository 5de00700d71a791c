#include "game/Tovrana/Scripts/Tutorials/TutorialActionTargetMobUI.h"

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/Windows/Customers/UIMobsInterface.h"
#include "sdk/Scripts/GUI/GUIManager.h"

void TutorialActionTargetMobUI::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("Needs", Needs)("Mobs", Mobs);
}

void TutorialActionTargetMobUI::Begin() {
    if (auto* window = GUIManager::GetWindow<UIMobsInterface>()) {
        if (Needs) Owner->UITargets().emplace_back(window->needs);
        if (Mobs) Owner->UITargets().emplace_back(window->mobParent->GetObject());
        TargetsChanged();
    }
    Complete();
}
