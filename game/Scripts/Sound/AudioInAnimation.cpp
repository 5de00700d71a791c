#include "game/Scripts/Sound/AudioInAnimation.h"

#include "engine/base/Fields.h"

void AudioInAnimation::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields.Method("PlaySound", this, &AudioInAnimation::PlaySound);
}
