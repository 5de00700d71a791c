#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionPlaySound.h"

#include "engine/base/Fields.h"
#include "engine/device/Audio.h"

void TutorialActionPlaySound::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("SoundName", SoundName);
}

void TutorialActionPlaySound::Begin() {
    Audio::Play(SoundName);
    Complete();
}
