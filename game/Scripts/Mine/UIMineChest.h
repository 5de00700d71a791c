#pragma once

#include "engine/scene/Routine.h"
#include "game/Scripts/Mine/UIMineItem.h"

class Animator;
class ResourceIndicator;

// Opens first, then its contents fly.
class UIMineChest : public UIMineItem {
public:
    Ref<Animator> Anim;
    Ref<UIMineItem> InsidesPrefab;

    void Fields(FieldVisitor& fields) override;
    Routine PlayGatherAnimator(Ref<ResourceIndicator> box) override;
};
