#include "sdk/Scripts/Entities/EntityView.h"

#include "engine/motion/Animator.h"
#include "sdk/Scripts/Bubbles/BubbleNode.h"
#include "sdk/Scripts/Bubbles/Bubbles.h"
#include "sdk/Scripts/Entities/EntityBase.h"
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

// What stands below must look afterwards as it did before.
void EntityView::KeepAnimations(bool isKept) {
    for (Animator* animator : GetObject()->GetComponentsInChildren<Animator>(true)) animator->keepsState = isKept;
}

void EntityView::ShowFoundation() {
    if (foundationMode) return;
    foundationMode = true;
    auto data = Entity ? Entity->GetData<ComponentMapObjectData>() : nullptr;
    if (!data || data->Settings()->Size == Vector3()) return;
    SceneObject* anchor = BubbleNode();
    for (const Ref<SceneObject>& part : GetObject()->Children()) {
        if (part->IsActive() && part != anchor) visibleParts.push_back(part);
    }
    KeepAnimations(true);
    for (const Ref<SceneObject>& part : visibleParts) part->SetActive(false);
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
    for (const Ref<SceneObject>& part : visibleParts) {
        if (part) part->SetActive(true);
    }
    KeepAnimations(false);
    for (const Ref<SceneObject>& tile : foundationTiles) Destroy(tile);
    visibleParts.clear();
    foundationTiles.clear();
}
