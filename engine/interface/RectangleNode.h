#pragma once

#include "engine/base/Rect.h"
#include "engine/base/Vector3.h"
#include "engine/interface/WidgetFrame.h"
#include "engine/scene/Component.h"

// A rectangle of the interface. Its edges follow two anchors, which are shares of the parent's rectangle; its
// object stands at the pivot. Sizes are in units of the canvas, y runs up. Moving the object moves the
// rectangle.
class RectangleNode : public Component {
public:
    Vector2 anchorLow{0.5f, 0.5f};
    Vector2 anchorHigh{0.5f, 0.5f};
    Vector2 pivot{0.5f, 0.5f};
    // What the rectangle is larger than the space between its anchors.
    Vector2 ownSize{100, 100};

    void Fields(FieldVisitor& fields) override;

    // The pivot, from its place between the anchors.
    Vector2 OwnPosition() const;
    void SetOwnPosition(Vector2 position);
    // The same from the parent's pivot: where the object stands as soon as it is laid out.
    Vector2 LocalPlace() const { return AnchorPoint() + OwnPosition(); }
    Vector2 Size() const;
    // Keeps the anchors.
    void SetSize(Vector2 newSize);
    // Seen from the pivot.
    Rect GetRect() const;
    // Covers the parent.
    void Fill();

    // Bottom left, top left, top right, bottom right.
    void WorldCorners(Vector3 (&corners)[4]) const;
    // Screen points are pixels from the bottom left; ToScreen and FromScreen of the frame lead there and
    // back.
    WidgetFrame Frame() const;
    Rect ScreenRect() const { return Frame().Around(GetRect()); }

    // The rectangle that the object has; one that covers the parent is made when it is missing.
    static RectangleNode* Of(SceneObject* object);

private:
    friend class Canvas;
    friend class WidgetTree;
    const RectangleNode* Outer() const;
    // Where the pivot's place between the anchors lies, beside the parent's pivot.
    Vector2 AnchorPoint() const;
    Vector2 AnchorPoint(const RectangleNode& outer, Vector2 outerSize) const;
    // As GetRect, as of the last layout.
    Rect PlacedRect() const { return {-Vector2::Scale(pivot, size), size}; }

    Vector2 ownPosition;
    // As of the last layout. A group or a fitter may have decided it.
    Vector2 size{100, 100};
    bool isDriven = false;
};
