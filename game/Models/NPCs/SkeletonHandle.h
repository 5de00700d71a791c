#pragma once

#include "engine/scene/Component.h"
#include "sdk/Scripts/Entities/IEntityView.h"

class Skeleton;

// Gives a character the figure of its type.
class SkeletonHandle : public Component, public IEntityView {
public:
    // The one beside it when it isn't authored.
    Ref<::Skeleton> Skeleton;

    void Fields(FieldVisitor& fields) override;
    void Init(EntityBase* entity, const EntityData* row) override;
};
