#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionSFX.h"

#include "engine/base/Fields.h"
#include "engine/device/Audio.h"

void TutorialActionSFX::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("Sound", Sound);
}

void TutorialActionSFX::Begin() {
    Audio::Play(Sound);
    Complete();
}
