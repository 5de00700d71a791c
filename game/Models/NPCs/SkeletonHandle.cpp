#include "game/Models/NPCs/SkeletonHandle.h"

#include "engine/base/Fields.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Scripts/Database/FilterValues.h"

void SkeletonHandle::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("Skeleton", Skeleton);
}

void SkeletonHandle::Init(EntityBase*, const EntityData* row) {
    if (!Skeleton) Skeleton = GetComponent<::Skeleton>();
    Skeleton->data = FilterValues::GetValue<const SkeletonData*>(row, "skel");
    Skeleton->Initialize();
}
