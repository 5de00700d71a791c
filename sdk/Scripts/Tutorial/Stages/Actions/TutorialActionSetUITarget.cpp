#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionSetUITarget.h"

#include "engine/base/Fields.h"
#include "engine/scene/Scene.h"

void TutorialActionSetUITarget::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("objectPath", objectPath);
}

void TutorialActionSetUITarget::Begin() {
    ObjectList& targets = Owner->UITargets();
    targets.clear();
    for (const std::string& path : objectPath) targets.emplace_back(Scenes::Find(path));
    TargetsChanged();
    Complete();
}
