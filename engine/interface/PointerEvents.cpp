#include "engine/interface/PointerEvents.h"

#include "engine/scene/SceneObject.h"

bool PointerEvent::IsOver(const SceneObject* object) const {
    return hit && hit->IsChildOf(object);
}
