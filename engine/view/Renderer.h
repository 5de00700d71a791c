#pragma once

#include "engine/base/Bounds.h"
#include "engine/scene/Component.h"
#include "engine/view/CameraMath.h"

class Material;
class Painter;

// Something that can be seen in the world. There is no depth buffer: of two renderers the one on the higher
// layer, then with the higher order, then nearer to the camera is drawn over the other.
class Renderer : public Component {
public:
    int sortingLayer = 0;
    int sortingOrder = 0;
    // None draws plainly.
    Ref<Material> material;

    void Fields(FieldVisitor& fields) override;
    void OnEnabled() override;
    void OnDisabled() override;

    // False only when nothing of it lies in the camera's picture; then it is neither sorted nor drawn.
    virtual bool IsSeenBy(const CameraMath&) const { return true; }
    // `camera` has the size of the painter's picture; y runs up in its screen points and down in the
    // painter's.
    virtual void Draw(Painter& painter, const CameraMath& camera) = 0;
    virtual Bounds WorldBounds() const;
    // Whether the box around it reaches into the main camera's picture.
    bool IsSeen() const;
    // The point whose distance decides who is in front.
    virtual Vector3 SortingPoint() const;

private:
    friend struct ViewList;
    int place = -1;
};
