#include "engine/motion/SkeletonData.h"

#include "engine/motion/AnimatorController.h"

void SkeletonData::Fields(FieldVisitor& fields) {
    DataAsset::Fields(fields);
    fields("model", model)("animations", animations);
}
