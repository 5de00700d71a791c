#pragma once

#include "engine/base/Vector3.h"
#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialStage.h"

class Animator;
class EntityBase;
struct PointerEvent;
struct RaycastResult;

// A stage that does something, as a rule at once.
class TutorialAction : public TutorialStage {
public:
    int GetCost() const override { return 0; }

    // Only this object of the interface can be touched; none is allowed.
    void UIBlock(SceneObject* allowed);
    void UIUnblock();

protected:
    // With the cells that it takes on the map.
    static void PlaceOnMap(EntityBase* entity, const Vector3& position);
    // Of the object or below it; a missing one is logged.
    static Animator* FindAnimator(SceneObject* object);

private:
    void UIBlocker(std::vector<RaycastResult>& results, const PointerEvent&);

    bool isBlocked = false;
    Ref<SceneObject> UIBlockException;
};
