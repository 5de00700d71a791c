#pragma once

#include <vector>

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

class EntityBase;

// Takes the targets out of the town.
class TutorialActionDestroy : public TutorialAction {
public:
    bool FirstTargetOnly = true;
    // They shrink before they go.
    bool UseAnimation = true;
    bool WaitForAnimation = false;
    bool UsePuffEffect = false;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;

private:
    // What goes is chosen as the stage begins, for the targets may be others by the time it is gone.
    struct Victims {
        std::vector<Ref<EntityBase>> entities;
        std::vector<Ref<SceneObject>> objects;
    };
    Victims Choose();
    static void DestroyTargets(const Victims& victims);
    static Routine DestroyLater(Victims victims, bool usePuff, Ref<TutorialActionDestroy> stage);
    static Routine Shrink(Ref<SceneObject> object, bool usePuff);
};
