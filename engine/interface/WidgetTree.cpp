#include "engine/interface/WidgetTree.h"

#include "engine/interface/Canvas.h"
#include "engine/interface/FitToContent.h"
#include "engine/interface/Graphic.h"
#include "engine/interface/LayoutElement.h"
#include "engine/interface/LayoutGroup.h"
#include "engine/interface/Mask.h"
#include "engine/interface/WidgetGroup.h"
#include "engine/scene/SceneObject.h"

void WidgetTree::Collect(SceneObject* root) {
    widgets.clear();
    graphics.clear();
    Add(root, -1);
}

void WidgetTree::Add(SceneObject* object, int parent) {
    Widget widget{.object = object, .rectangle = RectangleNode::Of(object), .parent = parent};
    widget.firstGraphic = int(graphics.size());
    for (const Ref<Component>& component : object->Components()) {
        if (!component->IsEnabled()) {
            // A disabled canvas hides all that is in it.
            if (parent >= 0 && dynamic_cast<Canvas*>(component.Get())) return;
            continue;
        }
        auto take = [&component](auto& place) {
            using Wanted = std::remove_reference_t<decltype(*place)>;
            if (!place) place = dynamic_cast<Wanted*>(component.Get());
            return place == component.Get();
        };
        if (auto* graphic = dynamic_cast<Graphic*>(component.Get())) {
            graphics.push_back(graphic);
        } else {
            take(widget.group) || take(widget.mask) || take(widget.layout) || take(widget.element) ||
                take(widget.fitter) || take(widget.canvas);
        }
    }
    widget.endOfGraphics = int(graphics.size());
    int index = int(widgets.size());
    widgets.push_back(widget);
    for (std::size_t i = 0; i < object->Children().size(); ++i) {
        SceneObject* child = object->Children()[i];
        if (child->IsActive()) Add(child, index);
    }
    widgets[std::size_t(index)].end = int(widgets.size());
}

void WidgetTree::Arrange() {
    for (Widget& widget : widgets) widget.isPlaced = false;
    for (int i = 0; i < int(widgets.size()); ++i) {
        Widget& widget = widgets[std::size_t(i)];
        // Who is above the first one has placed it already, unless its own content decides.
        bool isSettled = i > 0 ? widget.isPlaced : widget.rectangle->isDriven && !widget.fitter;
        if (!isSettled) PlaceByAnchors(widget, i);
        if (widget.layout) widget.layout->Arrange(*this, i);
    }
}

Vector2 WidgetTree::Size(int widget) const {
    return widgets[std::size_t(widget)].rectangle->size;
}

void WidgetTree::PlaceByAnchors(Widget& widget, int index) {
    RectangleNode& own = *widget.rectangle;
    const RectangleNode* outer = index > 0 ? widgets[std::size_t(widget.parent)].rectangle : own.Outer();
    Vector2 outerSize = !outer ? Vector2() : index > 0 ? outer->size : outer->Size();
    own.size = Vector2::Scale(own.anchorHigh - own.anchorLow, outerSize) + own.ownSize;
    own.isDriven = widget.fitter;
    if (widget.fitter) {
        if (widget.fitter->horizontal) own.size.x = Content(index, 0).x;
        if (widget.fitter->vertical) own.size.y = Content(index, own.size.x).y;
    }
    Vector2 point = outer ? own.AnchorPoint(*outer, outerSize) : Vector2();
    const Vector3& local = widget.object->LocalPosition();
    if (widget.object->WasMoved()) own.ownPosition = Vector2(local.x, local.y) - point;
    Vector2 place = point + own.ownPosition;
    widget.object->PlaceByLayout({place.x, place.y, local.z});
}

void WidgetTree::Place(int index, const Rect& area) {
    Widget& widget = widgets[std::size_t(index)];
    RectangleNode& own = *widget.rectangle;
    const RectangleNode& outer = *widgets[std::size_t(widget.parent)].rectangle;
    widget.isPlaced = own.isDriven = true;
    own.size = area.Size();
    Vector2 place =
        area.Min() + Vector2::Scale(own.pivot, own.size) - Vector2::Scale(outer.pivot, outer.size);
    own.ownPosition = place - own.AnchorPoint(outer, outer.size);
    widget.object->PlaceByLayout({place.x, place.y, widget.object->LocalPosition().z});
}

std::vector<int> WidgetTree::InGroup(int index) const {
    std::vector<int> children;
    for (int i = index + 1; i < widgets[std::size_t(index)].end; i = widgets[std::size_t(i)].end) {
        const LayoutElement* element = widgets[std::size_t(i)].element;
        if (!element || !element->staysFree) children.push_back(i);
    }
    return children;
}

Vector2 WidgetTree::Content(int index, float width) const {
    const Widget& widget = widgets[std::size_t(index)];
    Vector2 size;
    for (int i = widget.firstGraphic; i < widget.endOfGraphics; ++i) {
        size = Vector2::Max(size, graphics[std::size_t(i)]->PreferredSize(width));
    }
    return widget.layout ? Vector2::Max(size, widget.layout->Measure(*this, index, width)) : size;
}

Vector2 WidgetTree::Wish(int index, float width) const {
    const Widget& widget = widgets[std::size_t(index)];
    Vector2 size = Vector2::Max(widget.rectangle->ownSize, {0, 0});
    const LayoutElement* element = widget.element;
    const FitToContent* fitter = widget.fitter;
    if (width > 0) {
        size.x = width;
    } else if (element && element->preferred.x >= 0) {
        size.x = element->preferred.x;
    } else if (fitter && fitter->horizontal) {
        size.x = Content(index, 0).x;
    }
    if (element && element->preferred.y >= 0) {
        size.y = element->preferred.y;
    } else if (fitter && fitter->vertical) {
        size.y = Content(index, size.x).y;
    }
    return size;
}
