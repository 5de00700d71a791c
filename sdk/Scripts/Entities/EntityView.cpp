#include "sdk/Scripts/Entities/EntityView.h"

#include "engine/base/Log.h"
#include "sdk/Scripts/Bubbles/Bubbles.h"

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

void EntityView::ShowFoundation() {
    if (foundationMode) return;
    foundationMode = true;
    Pending("EntityView::ShowFoundation");
}

void EntityView::HideFoundation() {
    foundationMode = false;
}
