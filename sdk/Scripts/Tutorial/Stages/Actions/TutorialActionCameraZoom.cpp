#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionCameraZoom.h"

#include "engine/base/Fields.h"

void TutorialActionCameraZoom::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("Zoom", Zoom);
}

void TutorialActionCameraZoom::Begin() {
    GameCamera::instance()->Zoom(Zoom);
    Complete();
}
