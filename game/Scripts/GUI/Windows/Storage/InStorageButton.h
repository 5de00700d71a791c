#pragma once

#include "engine/interface/PointerEvents.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

class EntityBase;
class MapObject;

// Shows while a building is moved that can be put into the storage, and takes it when it is let go there.
class InStorageButton : public Component, public IPointerEnter, public IPointerExit {
public:
    // What is seen of it.
    Ref<SceneObject> view;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void Update() override;
    void OnPointerEnter(PointerEvent& event) override;
    void OnPointerExit(PointerEvent& event) override;
    // The finger has let the building go here.
    virtual void PointerUp(EntityBase* entity);

private:
    // What may be stored of what is moved at present.
    static MapObject* Storeable();
    void OnDragEnd(MapObject* object);

    bool isPointerHere = false;
};
