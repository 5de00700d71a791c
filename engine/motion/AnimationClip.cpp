#include "engine/motion/AnimationClip.h"

#include "engine/base/Fields.h"

void AnimationClip::Fields(FieldVisitor& fields) {
    DataAsset::Fields(fields);
    fields("title", title);
    timeline.Fields(fields);
}
