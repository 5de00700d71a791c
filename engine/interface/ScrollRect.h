#pragma once

#include "engine/base/Event.h"
#include "engine/interface/PointerEvents.h"
#include "engine/interface/RectTransform.h"

// Shows a part of a larger content, which the player drags. The content hangs from its upper left corner.
class ScrollRect : public Component, public IBeginDrag, public IDrag, public IEndDrag, public IScroll {
public:
    Ref<RectTransform> content;
    // None is the object's own rectangle.
    Ref<RectTransform> viewport;
    bool horizontal = false;
    bool vertical = true;
    // What is left of the speed after a second.
    float deceleration = 0.1f;
    // In units a second.
    Vector2 velocity;
    Event<Vector2> onValueChanged;

    void Fields(FieldVisitor& fields) override;
    void LateUpdate() override;

    // 0 shows the left and lower edge of the content, 1 the right and upper one.
    Vector2 NormalizedPosition() const;
    void SetNormalizedPosition(Vector2 position);
    RectTransform& Viewport() const;

    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;
    void OnScroll(PointerEvent& event) override;

private:
    // How far the content can be moved, and how far it is: both from the upper left corner.
    Vector2 Room() const;
    Vector2 Offset() const;
    void SetOffset(Vector2 offset);

    bool isDragging = false;
    Vector2 lastPosition;
};
