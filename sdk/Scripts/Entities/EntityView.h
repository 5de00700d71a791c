#pragma once

#include <vector>

#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/Entities/IEntityView.h"

class BubbleGroup;

// The root of what is seen of an entity.
class EntityView : public Component, public IEntityView {
public:
    Ref<EntityBase> Entity;

    void Init(EntityBase*, const EntityData*) override {}

    // Where bubbles over the view are anchored.
    SceneObject* BubbleNode();
    // Holds the views of child entities.
    SceneObject* ChildNode();
    // Every script on the view that wants to know its entity. Gathered once.
    const std::vector<Ref<IEntityView>>& ViewInterfaces();

    // While buildings are arranged, only the ground that they cover is seen, under an icon.
    void ShowFoundation();
    void HideFoundation();

private:
    void HidePart(const SceneObject* part);

    Ref<SceneObject> bubbleNode;
    Ref<SceneObject> childNode;
    std::vector<Ref<IEntityView>> viewInterfaces;
    Ref<BubbleGroup> editModeBubble;
    std::vector<Ref<Component>> hiddenParts;
    std::vector<Ref<SceneObject>> foundationTiles;
    bool foundationMode = false;
};

template <class T>
Ref<T> EntityBase::GetViewComponent() const {
    SceneObject* view = ViewGameObject();
    return view ? view->GetComponent<T>() : nullptr;
}
template <class T>
Ref<T> EntityBase::GetViewComponentInChildren() const {
    SceneObject* view = ViewGameObject();
    return view ? view->GetComponentInChildren<T>(true) : nullptr;
}
