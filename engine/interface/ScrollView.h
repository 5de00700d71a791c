#pragma once

#include "engine/base/Event.h"
#include "engine/interface/PointerEvents.h"
#include "engine/interface/RectangleNode.h"

// Shows a part of a larger content, which the player drags, also a little over its edge, from where it comes
// back. What is smaller than the view stays at its upper left corner.
class ScrollView : public Component, public IBeginDrag, public IDrag, public IEndDrag, public IScroll {
public:
    Ref<RectangleNode> content;
    // None is the object's own rectangle.
    Ref<RectangleNode> viewport;
    bool horizontal = false;
    bool vertical = true;
    // The content goes on after the finger has left it.
    bool inertia = true;
    // In units a second.
    Vector2 velocity;
    // Told the normalised position whenever it has changed.
    Event<Vector2> onChange;

    void Fields(FieldVisitor& fields) override;
    void UpdateLate() override;
    void OnDisabled() override;

    // 0 shows the left and lower edge of the content, 1 the right and upper one.
    Vector2 NormalizedPosition() const;
    void SetNormalizedPosition(Vector2 position);
    RectangleNode& Viewport() const;

    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;
    void OnScroll(PointerEvent& event) override;

private:
    // How far the content can be moved, and how far it is: to the left and upwards from where it shows its
    // upper left corner.
    Vector2 Room() const;
    Vector2 Offset() const;
    void SetOffset(Vector2 offset);
    void TellChange();

    bool isDragging = false;
    Vector2 grabbed;
    Vector2 offsetAtGrab;
    Vector2 lastOffset;
    Vector2 told{-1, -1};
};
