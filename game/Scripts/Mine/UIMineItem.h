#pragma once

#include <string>

#include "engine/scene/Routine.h"
#include "game/Scripts/Mine/EntityMine.h"

class Image;
class ResourceIndicator;

// A loose ore in the mine's window. It bounces as it lands, and flies into the box when it is taken.
class UIMineItem : public Component {
public:
    // Shows what the ore gives, if there is one.
    Ref<Image> ItemImage;
    std::string GatherSound;

    const EntityMine::SharedOre& Target() const { return target; }

    void Fields(FieldVisitor& fields) override;
    void OnDisabled() override;
    virtual void Init(const EntityMine::SharedOre& ore);
    Routine MoveRoutine(Vector3 start, Vector3 end, float seconds);
    // To wait for.
    RoutineHandle Move(Vector3 start, Vector3 end, float seconds);
    virtual Routine PlayGatherAnimator(Ref<ResourceIndicator> box);
    RoutineHandle PlayGather(Ref<ResourceIndicator> box);

private:
    void PlaySound() const;

    EntityMine::SharedOre target;
    RoutineHandle moveRoutine;
    RoutineHandle playGatherRoutine;
};
