#include "engine/interface/LineLayout.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/interface/LayoutElement.h"
#include "engine/interface/WidgetTree.h"

void LineLayout::Fields(FieldVisitor& fields) {
    LayoutGroup::Fields(fields);
    fields("spacing", spacing)("expandAcross", expandAcross);
}

std::vector<Vector2> LineLayout::Sizes(const WidgetTree& tree, const std::vector<int>& children,
                                       Vector2 room) const {
    float Vector2::*along = isVertical ? &Vector2::y : &Vector2::x;
    std::vector<Vector2> sizes;
    float shares = 0, left = room.*along - spacing * float(std::max<int>(int(children.size()) - 1, 0));
    auto flexible = [&](int child) {
        const LayoutElement* element = tree.widgets[std::size_t(child)].element;
        return room.*along > 0 && element ? element->flexible : 0;
    };
    for (int child : children) {
        sizes.push_back(tree.Wish(child, isVertical && expandAcross ? room.x : 0));
        shares += flexible(child);
        if (flexible(child) == 0) left -= sizes.back().*along;
    }
    left = std::max(left, 0.0f);
    for (std::size_t i = 0; i < children.size(); ++i) {
        if (shares > 0 && flexible(children[i]) > 0) {
            float length = left * flexible(children[i]) / shares;
            // A text that must be content with less width grows higher.
            if (!isVertical) sizes[i] = tree.Wish(children[i], length);
            sizes[i].*along = length;
        }
        if (expandAcross && !isVertical && room.y > 0) sizes[i].y = room.y;
    }
    return sizes;
}

// A column counts down from its top.
void LineLayout::Arrange(WidgetTree& tree, int self) const {
    std::vector<int> children = tree.InGroup(self);
    if (children.empty()) return;
    Vector2 own = tree.Size(self);
    Vector2 room = own - padding.Size();
    std::vector<Vector2> sizes = Sizes(tree, children, room);
    float total = spacing * float(children.size() - 1);
    for (Vector2 size : sizes) total += isVertical ? size.y : size.x;
    float at = Offset(alignment, (isVertical ? room.y : room.x) - total);
    for (std::size_t i = 0; i < children.size(); ++i) {
        Vector2 size = sizes[i];
        float side = (isVertical ? room.x - size.x : room.y - size.y) / 2;
        float x = padding.left + (isVertical ? side : at);
        float top = padding.top + (isVertical ? at : side);
        tree.Place(children[i], {x, own.y - top - size.y, size.x, size.y});
        at += (isVertical ? size.y : size.x) + spacing;
    }
}

Vector2 LineLayout::Measure(const WidgetTree& tree, int self, float width) const {
    std::vector<int> children = tree.InGroup(self);
    float inner = width > 0 ? std::max(width - padding.Size().x, 0.0f) : 0;
    float gaps = spacing * float(std::max<int>(int(children.size()) - 1, 0));
    Vector2 total = isVertical ? Vector2(0, gaps) : Vector2(gaps, 0);
    for (Vector2 size : Sizes(tree, children, {inner, 0})) {
        total = isVertical ? Vector2(std::max(total.x, size.x), total.y + size.y)
                           : Vector2(total.x + size.x, std::max(total.y, size.y));
    }
    return total + padding.Size();
}
