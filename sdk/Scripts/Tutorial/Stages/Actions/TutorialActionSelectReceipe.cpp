#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionSelectReceipe.h"

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/Windows/Production/UIFeedBase.h"
#include "sdk/Examples/Database/ItemData.h"

void TutorialActionSelectReceipe::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("Data", Data);
}

void TutorialActionSelectReceipe::Begin() {
    Owner->UITargets().clear();
    if (SceneObject* cell = UIFeedBase::GetItemObject(Data, false)) {
        Owner->UITargets().emplace_back(cell);
    } else {
        Log::Warning("No recepie for item " + (Data ? Data->name : "") + " found! Abort!");
    }
    TargetsChanged();
    Complete();
}
