#pragma once

#include "engine/base/Rect.h"
#include "engine/base/Vector3.h"
#include "engine/scene/Component.h"

// A rectangle of the interface. Its edges follow two anchors, which are shares of the parent's rectangle; its
// object stands at the pivot. Sizes are in units of the canvas, y runs up.
class RectTransform : public Component {
public:
    Vector2 anchorMin{0.5f, 0.5f};
    Vector2 anchorMax{0.5f, 0.5f};
    Vector2 pivot{0.5f, 0.5f};
    // From the pivot's place between the anchors.
    Vector2 anchoredPosition;
    // What the rectangle is larger than the space between its anchors.
    Vector2 sizeDelta{100, 100};

    void Fields(FieldVisitor& fields) override;

    // Seen from the pivot, as of the last layout.
    Rect GetRect() const { return {-pivot.x * size.x, -pivot.y * size.y, size.x, size.y}; }
    Vector2 Size() const { return size; }
    // Keeps the anchors.
    void SetSize(Vector2 newSize);
    // Covers the parent.
    void Fill();
    // Bottom left, top left, top right, bottom right.
    void WorldCorners(Vector3 (&corners)[4]) const;
    bool Contains(Vector2 screenPoint) const;

    // The rectangle that the object has, made when missing.
    static RectTransform* Of(SceneObject* object);

private:
    friend class Layout;
    Vector2 size{100, 100};
    // A layout group above decides about place and size.
    bool isDriven = false;
};
