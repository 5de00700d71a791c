#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionFindTargets.h"

#include "engine/base/Fields.h"
#include "game/Scripts/Producers.h"
#include "sdk/Examples/Database/ItemData.h"

void TutorialActionFindTargets::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("Item", Item)("Types", Types);
}

void TutorialActionFindTargets::Begin() {
    for (const Extensions::Producer& source : Extensions::GetProducers(Item, Types)) AddTarget(source.Object);
    TargetsChanged();
    Complete();
}
