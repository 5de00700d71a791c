#pragma once

#include "engine/base/Ref.h"
#include "engine/base/Vector3.h"
#include "engine/scene/Component.h"

class FieldVisitor;
class RoadNetwork;
class SceneObject;

// Stands at the current cell while its network is being edited. A finger that moves anywhere over the map
// paints cells then.
class RoadFlagBase : public Component {
public:
    // From the current cell, when it doesn't stand on it.
    Vector3 defaultPosition;

    void Fields(FieldVisitor& fields) override;
    void OnEnabled() override;
    void OnDisabled() override;

    // Takes the drag, so that only one flag paints.
    virtual void Drag(Ref<SceneObject>& dragged);
    void EndDrag();
    virtual void MoveToDefault();
    void MoveToCenter();
    // By the finger that is down, or goes up in this frame.
    bool HasPainted() const { return hasPainted; }

protected:
    virtual Ref<RoadNetwork> Road() const = 0;

private:
    void MoveTo(const Vector3& offset);

    // Where the finger came down or has last painted; zero while it is up.
    Vector3 lastMousePosition;
    // It came down on a button.
    bool isIgnored = false;
    bool hasPainted = false;
};
