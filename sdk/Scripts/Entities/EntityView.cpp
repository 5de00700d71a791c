#include "sdk/Scripts/Entities/EntityView.h"

#include "engine/view/Renderer.h"
#include "engine/world/BoxCollider.h"
#include "sdk/Scripts/Bubbles/Bubbles.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"
#include "sdk/Scripts/Map/GraphNode.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"

SceneObject* EntityView::BubbleNode() {
    if (!bubbleNode) bubbleNode = Bubbles::GetBubbleNode(GetObject());
    return bubbleNode;
}

SceneObject* EntityView::ChildNode() {
    if (childNode) return childNode;
    childNode = Create<SceneObject>("childs");
    childNode->SetParent(GetObject(), Keep::Local);
    SceneObject* first = GetObject()->GetChild(0);
    if (first != childNode) childNode->SetParent(first);
    return childNode;
}

const std::vector<Ref<IEntityView>>& EntityView::ViewInterfaces() {
    if (viewInterfaces.empty()) {
        for (IEntityView* view : GetObject()->GetComponentsInChildren<IEntityView>(true)) {
            viewInterfaces.emplace_back(view);
        }
    }
    return viewInterfaces;
}

// Only its pictures are switched off, and what can be tapped: a ship that sails, a tent that opens and
// whatever else is under way must go on.
void EntityView::HidePart(const SceneObject* part) {
    auto hide = [this](Component* component) {
        if (!component->IsEnabled()) return;
        component->SetEnabled(false);
        hiddenParts.emplace_back(component);
    };
    for (Renderer* renderer : part->GetComponentsInChildren<Renderer>(true)) hide(renderer);
    for (BoxCollider* collider : part->GetComponentsInChildren<BoxCollider>(true)) hide(collider);
}

void EntityView::ShowFoundation() {
    if (foundationMode) return;
    foundationMode = true;
    auto data = Entity ? Entity->GetData<ComponentMapObjectData>() : nullptr;
    if (!data || data->Settings()->Size == Vector3()) return;
    SceneObject* anchor = BubbleNode();
    for (const Ref<SceneObject>& part : GetObject()->Children()) {
        if (part->IsActive() && part != anchor) HidePart(part);
    }
    const Sprite* icon = data->Settings()->EditModeIcon;
    editModeBubble = Bubbles::ShowIcon(anchor, icon ? icon : Extensions::GetSprite(Icons::coinIcon));
    const SceneObject* original = data->Settings()->Foundation;
    if (!original || !data->mapObject) return;
    for (const GraphNode* node : data->mapObject->Nodes) {
        SceneObject* tile = original->Copy();
        Vector3 scale = tile->LocalScale();
        tile->SetPosition(node->position);
        tile->SetParent(GetObject());
        tile->SetLocalScale(scale);
        foundationTiles.emplace_back(tile);
    }
}

void EntityView::HideFoundation() {
    if (!foundationMode) return;
    foundationMode = false;
    Bubbles::Hide(editModeBubble);
    for (const Ref<Component>& part : hiddenParts) {
        if (part) part->SetEnabled(true);
    }
    for (const Ref<SceneObject>& tile : foundationTiles) Destroy(tile);
    hiddenParts.clear();
    foundationTiles.clear();
}
