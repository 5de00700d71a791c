#include "engine/motion/SkeletonData.h"

#include "engine/base/Fields.h"
#include "engine/motion/AnimatorController.h"
#include "engine/scene/SceneObject.h"

void SkeletonData::Fields(FieldVisitor& fields) {
    DataAsset::Fields(fields);
    fields("model", model)("animations", animations);
}
