#include "engine/interface/Layout.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"

// ---- Rectangles ----

void Layout::Place(RectTransform& child, const Rect& area) {
    child.isDriven = true;
    child.size = area.Size();
    Vector2 parentSize;
    Vector2 parentPivot{0.5f, 0.5f};
    if (SceneObject* parent = child.GetObject()->GetParent()) {
        if (auto* rectangle = parent->GetComponent<RectTransform>()) {
            parentSize = rectangle->size;
            parentPivot = rectangle->pivot;
        }
    }
    Vector3 position(area.x + child.pivot.x * area.width - parentPivot.x * parentSize.x,
                     area.y + child.pivot.y * area.height - parentPivot.y * parentSize.y,
                     child.GetObject()->LocalPosition().z);
    if (!(position == child.GetObject()->LocalPosition())) child.GetObject()->SetLocalPosition(position);
}

Vector2 Layout::PreferredSize(const SceneObject* object, float width) {
    if (auto* element = object->GetComponent<LayoutElement>()) {
        Vector2 wish = element->preferred;
        if (wish.x >= 0 && wish.y >= 0) return wish;
    }
    Vector2 size{-1, -1};
    for (const Ref<Component>& component : object->Components()) {
        auto* element = dynamic_cast<ILayoutElement*>(component.Get());
        if (!element || !component->IsEnabled()) continue;
        Vector2 wish = element->PreferredSize(width);
        size = {std::max(size.x, wish.x), std::max(size.y, wish.y)};
    }
    if (auto* element = object->GetComponent<LayoutElement>()) {
        if (element->preferred.x >= 0) size.x = element->preferred.x;
        if (element->preferred.y >= 0) size.y = element->preferred.y;
    }
    return size;
}

void Layout::Arrange(SceneObject& object, RectTransform* parent) {
    auto* own = object.GetComponent<RectTransform>();
    if (own) {
        if (!own->isDriven && parent) {
            Vector2 low{own->anchorMin.x * parent->size.x, own->anchorMin.y * parent->size.y};
            Vector2 high{own->anchorMax.x * parent->size.x, own->anchorMax.y * parent->size.y};
            Vector2 size = high - low + own->sizeDelta;
            if (auto* fitter = object.GetComponent<ContentSizeFitter>()) {
                own->size = size;
                Vector2 wish = PreferredSize(&object, fitter->horizontal ? 0 : size.x);
                if (fitter->horizontal && wish.x >= 0) size.x = wish.x;
                if (fitter->vertical && wish.y >= 0) size.y = wish.y;
            }
            Vector2 corner{
                low.x + own->pivot.x * (high.x - low.x) + own->anchoredPosition.x - own->pivot.x * size.x,
                low.y + own->pivot.y * (high.y - low.y) + own->anchoredPosition.y - own->pivot.y * size.y};
            Place(*own, Rect(corner, size));
        }
        own->isDriven = false;
        parent = own;
        for (LayoutGroup* group : object.GetComponents<LayoutGroup>()) {
            if (group->IsEnabled()) group->Arrange(*own);
        }
    }
    for (const Ref<SceneObject>& child : object.Children()) {
        if (child->IsActive()) Arrange(*child, parent);
    }
}

void Layout::Rebuild(SceneObject* object) {
    SceneObject* parent = object->GetParent();
    Arrange(*object, parent ? parent->GetComponent<RectTransform>() : nullptr);
}

// ---- Groups ----

void LayoutElement::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("preferred", preferred)("ignoreLayout", ignoreLayout);
}

void ContentSizeFitter::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("horizontal", horizontal)("vertical", vertical);
}

void LayoutGroup::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("padding", padding)("spacing", spacing)("alignment", alignment)("crossAlignment", crossAlignment);
    fields("expandAcross", expandAcross)("expandAlong", expandAlong);
}

std::vector<RectTransform*> LayoutGroup::Children() const {
    std::vector<RectTransform*> children;
    for (const Ref<SceneObject>& child : GetObject()->Children()) {
        if (!child->IsActive()) continue;
        auto* rectangle = child->GetComponent<RectTransform>();
        auto* element = child->GetComponent<LayoutElement>();
        if (rectangle && !(element && element->ignoreLayout)) children.push_back(rectangle);
    }
    return children;
}

namespace {

// The child's wish, or its authored size where it has none.
Vector2 Wish(const RectTransform& child, float width) {
    Vector2 wish = Layout::PreferredSize(child.GetObject(), width);
    return {wish.x >= 0 ? wish.x : child.sizeDelta.x, wish.y >= 0 ? wish.y : child.sizeDelta.y};
}

float Offset(LayoutAlignment alignment, float room) {
    return alignment == LayoutAlignment::Start ? 0 : alignment == LayoutAlignment::Center ? room / 2 : room;
}

}  // namespace

// Along the line a vertical group counts down from its top.
void LineLayout::Arrange(RectTransform& own) {
    std::vector<RectTransform*> children = Children();
    if (children.empty()) return;
    Rect inner{padding.x, padding.height, own.Size().x - padding.x - padding.width,
               own.Size().y - padding.y - padding.height};
    float length = isVertical ? inner.height : inner.width;
    float breadth = isVertical ? inner.width : inner.height;
    std::vector<Vector2> wishes;
    float total = spacing * float(children.size() - 1);
    for (const RectTransform* child : children) {
        Vector2 wish = Wish(*child, isVertical && expandAcross ? inner.width : 0);
        wishes.push_back(wish);
        total += isVertical ? wish.y : wish.x;
    }
    float extra = expandAlong ? std::max(0.0f, length - total) / float(children.size()) : 0;
    float at = expandAlong ? 0 : Offset(alignment, length - total);
    for (std::size_t i = 0; i < children.size(); ++i) {
        float along = (isVertical ? wishes[i].y : wishes[i].x) + extra;
        float across = expandAcross ? breadth : (isVertical ? wishes[i].x : wishes[i].y);
        float side = Offset(crossAlignment, breadth - across);
        Layout::Place(*children[i],
                      isVertical ? Rect{inner.x + side, inner.y + inner.height - at - along, across, along}
                                 : Rect{inner.x + at, inner.y + inner.height - side - across, along, across});
        at += along + spacing;
    }
}

Vector2 LineLayout::PreferredSize(float width) const {
    Vector2 size;
    std::vector<RectTransform*> children = Children();
    float inner = isVertical && expandAcross && width > 0 ? width - padding.x - padding.width : 0;
    for (const RectTransform* child : children) {
        Vector2 wish = Wish(*child, inner);
        size = isVertical ? Vector2(std::max(size.x, wish.x), size.y + wish.y)
                          : Vector2(size.x + wish.x, std::max(size.y, wish.y));
    }
    float gaps = children.empty() ? 0 : spacing * float(children.size() - 1);
    (isVertical ? size.y : size.x) += gaps;
    return size + Vector2(padding.x + padding.width, padding.y + padding.height);
}

void GridLayout::Fields(FieldVisitor& fields) {
    LayoutGroup::Fields(fields);
    fields("cellSize", cellSize)("cellSpacing", cellSpacing)("columns", columns);
}

int GridLayout::ColumnCount(float width) const {
    if (columns > 0) return columns;
    float inner = width - padding.x - padding.width + cellSpacing.x;
    return std::max(1, int(inner / (cellSize.x + cellSpacing.x) + 0.001f));
}

void GridLayout::Arrange(RectTransform& own) {
    std::vector<RectTransform*> children = Children();
    int across = ColumnCount(own.Size().x);
    float rowWidth =
        float(std::min(across, int(children.size()))) * (cellSize.x + cellSpacing.x) - cellSpacing.x;
    float left = padding.x + Offset(alignment, own.Size().x - padding.x - padding.width - rowWidth);
    for (int i = 0; i < int(children.size()); ++i) {
        float x = left + float(i % across) * (cellSize.x + cellSpacing.x);
        float y = own.Size().y - padding.y - cellSize.y - float(i / across) * (cellSize.y + cellSpacing.y);
        Layout::Place(*children[std::size_t(i)], {x, y, cellSize.x, cellSize.y});
    }
}

Vector2 GridLayout::PreferredSize(float width) const {
    int count = int(Children().size());
    int across = std::min(std::max(count, 1),
                          ColumnCount(width > 0 ? width : GetComponent<RectTransform>()->Size().x));
    int rows = (count + across - 1) / across;
    return {padding.x + padding.width + float(across) * (cellSize.x + cellSpacing.x) - cellSpacing.x,
            padding.y + padding.height + float(rows) * (cellSize.y + cellSpacing.y) -
                (rows > 0 ? cellSpacing.y : 0)};
}
