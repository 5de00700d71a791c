#include "engine/interface/Canvas.h"

#include <algorithm>
#include <vector>

#include "engine/base/Fields.h"
#include "engine/interface/Graphic.h"
#include "engine/interface/Layout.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Painter.h"
#include "engine/view/View.h"

namespace {

std::vector<Ref<Canvas>> canvases;

Rect PainterArea(const RectTransform& rectangle) {
    Vector3 corners[4];
    rectangle.WorldCorners(corners);
    return {corners[0].x, View::Size().y - corners[2].y, corners[2].x - corners[0].x,
            corners[2].y - corners[0].y};
}

void DrawTree(Painter& painter, SceneObject& object, float alpha, float scale) {
    if (auto* group = object.GetComponent<CanvasGroup>()) alpha *= group->alpha;
    if (alpha <= 0) return;
    bool isMask = false;
    for (const Ref<Component>& component : object.Components()) {
        if (!component->IsRunning()) continue;
        if (auto* graphic = dynamic_cast<Graphic*>(component.Get())) {
            graphic->Draw(painter, alpha, scale);
        } else if (dynamic_cast<Mask*>(component.Get())) {
            isMask = true;
        }
    }
    if (isMask) painter.PushClip(PainterArea(*RectTransform::Of(&object)));
    for (const Ref<SceneObject>& child : object.Children()) {
        if (child->IsActive()) DrawTree(painter, *child, alpha, scale);
    }
    if (isMask) painter.PopClip();
}

// Children lie over their parent, later ones over earlier ones.
SceneObject* Search(SceneObject& object, Vector2 position) {
    if (auto* group = object.GetComponent<CanvasGroup>(); group && !group->blocksRaycasts) return nullptr;
    auto* rectangle = object.GetComponent<RectTransform>();
    bool isInside = rectangle && rectangle->Contains(position);
    if (!isInside && object.GetComponent<Mask>()) return nullptr;
    for (std::size_t i = object.Children().size(); i-- > 0;) {
        SceneObject* child = object.Children()[i];
        if (!child->IsActive()) continue;
        if (SceneObject* found = Search(*child, position)) return found;
    }
    if (!isInside) return nullptr;
    for (Graphic* graphic : object.GetComponents<Graphic>()) {
        if (graphic->raycastTarget && graphic->IsRunning()) return &object;
    }
    return nullptr;
}

}  // namespace

void Canvas::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("reference", reference)("sortingOrder", sortingOrder);
}

void Canvas::OnEnable() {
    auto place = std::find_if(canvases.begin(), canvases.end(), [this](const Ref<Canvas>& other) {
        return other->sortingOrder > sortingOrder;
    });
    canvases.insert(place, this);
}

void Canvas::OnDisable() {
    std::erase(canvases, this);
}

float Canvas::Scale() const {
    Vector2 screen = View::Size();
    return std::min(screen.x / reference.x, screen.y / reference.y);
}

void Canvas::Arrange() {
    float scale = Scale();
    SceneObject* object = GetObject();
    RectTransform* own = RectTransform::Of(object);
    own->pivot = {0, 0};
    Vector3 wanted(scale, scale, 1);
    if (!(object->LocalScale() == wanted)) object->SetLocalScale(wanted);
    Layout::Place(*own, Rect({0, 0}, View::Size() / scale));
    Layout::Arrange(*object, nullptr);
}

void Canvas::ArrangeAll() {
    for (const Ref<Canvas>& canvas : canvases) canvas->Arrange();
}

void Canvas::DrawAll(Painter& painter) {
    for (const Ref<Canvas>& canvas : canvases) DrawTree(painter, *canvas->GetObject(), 1, canvas->Scale());
}

SceneObject* Canvas::WidgetAt(Vector2 position) {
    for (std::size_t i = canvases.size(); i-- > 0;) {
        if (SceneObject* found = Search(*canvases[i]->GetObject(), position)) return found;
    }
    return nullptr;
}

void CanvasGroup::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("alpha", alpha)("interactable", interactable)("blocksRaycasts", blocksRaycasts);
}

bool CanvasGroup::IsInteractable(const SceneObject* object) {
    for (; object; object = object->GetParent()) {
        auto* group = object->GetComponent<CanvasGroup>();
        if (group && !group->interactable) return false;
    }
    return true;
}
