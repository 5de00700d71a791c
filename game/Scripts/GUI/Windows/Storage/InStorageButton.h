#pragma once

#include "engine/interface/PointerEvents.h"
#include "engine/scene/Component.h"

class EntityBase;
class MapObject;

// Takes a building that is let go over it, or that waits for its place when it is tapped. The HUD shows it
// while one is moved that can be stored.
class InStorageButton : public Component, public IPointerEnter, public IPointerExit, public IPointerClick {
public:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnPointerEnter(PointerEvent& event) override;
    void OnPointerExit(PointerEvent& event) override;
    void OnPointerClick(PointerEvent&) override { TakeDragged(); }
    // The finger has let the building go here.
    virtual void PointerUp(EntityBase* entity);

private:
    void OnDragEnd(MapObject* object);
    void TakeDragged();

    bool isPointerHere = false;
};
