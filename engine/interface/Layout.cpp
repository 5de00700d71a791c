#include "engine/interface/Layout.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/interface/WidgetTree.h"
#include "engine/scene/SceneObject.h"

namespace {

float Offset(LayoutAlignment alignment, float room) {
    return alignment == LayoutAlignment::Start ? 0 : alignment == LayoutAlignment::Center ? room / 2 : room;
}

}  // namespace

void LayoutElement::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("preferred", preferred)("flexible", flexible)("staysFree", staysFree);
}

void FitToContent::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("horizontal", horizontal)("vertical", vertical);
}

void LayoutGroup::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("padding", padding)("alignment", alignment)("crossAlignment", crossAlignment);
}

// ---- Rows and columns ----

void LineLayout::Fields(FieldVisitor& fields) {
    LayoutGroup::Fields(fields);
    fields("spacing", spacing)("expandAcross", expandAcross)("expandAlong", expandAlong);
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
        } else if (shares == 0 && expandAlong && room.*along > 0) {
            sizes[i].*along += left / float(children.size());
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
    Vector2 room = own - PaddingSize();
    std::vector<Vector2> sizes = Sizes(tree, children, room);
    float total = spacing * float(children.size() - 1);
    for (Vector2 size : sizes) total += isVertical ? size.y : size.x;
    float at = Offset(alignment, (isVertical ? room.y : room.x) - total);
    for (std::size_t i = 0; i < children.size(); ++i) {
        Vector2 size = sizes[i];
        float side = Offset(crossAlignment, isVertical ? room.x - size.x : room.y - size.y);
        float x = padding.x + (isVertical ? side : at);
        float top = padding.y + (isVertical ? at : side);
        tree.Place(children[i], {x, own.y - top - size.y, size.x, size.y});
        at += (isVertical ? size.y : size.x) + spacing;
    }
}

Vector2 LineLayout::Measure(const WidgetTree& tree, int self, float width) const {
    std::vector<int> children = tree.InGroup(self);
    float inner = width > 0 ? std::max(width - PaddingSize().x, 0.0f) : 0;
    float gaps = spacing * float(std::max<int>(int(children.size()) - 1, 0));
    Vector2 total = isVertical ? Vector2(0, gaps) : Vector2(gaps, 0);
    for (Vector2 size : Sizes(tree, children, {inner, 0})) {
        total = isVertical ? Vector2(std::max(total.x, size.x), total.y + size.y)
                           : Vector2(total.x + size.x, std::max(total.y, size.y));
    }
    return total + PaddingSize();
}

// ---- Grids ----

void GridLayout::Fields(FieldVisitor& fields) {
    LayoutGroup::Fields(fields);
    fields("cellSize", cellSize)("spacing", spacing)("columns", columns)("isVertical", isVertical);
}

int GridLayout::ColumnCount(float width) const {
    if (columns > 0) return columns;
    float inner = width - PaddingSize().x + spacing.x;
    return std::max(1, int(inner / std::max(cellSize.x + spacing.x, 1.0f) + 0.001f));
}

int GridLayout::RowCount(float height) const {
    float inner = height - PaddingSize().y + spacing.y;
    return std::max(1, int(inner / std::max(cellSize.y + spacing.y, 1.0f) + 0.001f));
}

void GridLayout::Arrange(WidgetTree& tree, int self) const {
    std::vector<int> children = tree.InGroup(self);
    int count = int(children.size());
    Vector2 own = tree.Size(self);
    Vector2 step = cellSize + spacing;
    int down = RowCount(own.y);
    int across = isVertical ? (count + down - 1) / down : ColumnCount(own.x);
    for (int i = 0; i < count; ++i) {
        int column = isVertical ? i / down : i % across;
        int row = isVertical ? i % down : i / across;
        // A last row that isn't full is aligned by itself.
        int inRow = isVertical ? across : std::min(across, count - row * across);
        float left =
            padding.x + Offset(alignment, own.x - PaddingSize().x - float(inRow) * step.x + spacing.x);
        float x = left + float(column) * step.x;
        float y = own.y - padding.y - cellSize.y - float(row) * step.y;
        tree.Place(children[std::size_t(i)], {x, y, cellSize.x, cellSize.y});
    }
}

Vector2 GridLayout::Measure(const WidgetTree& tree, int self, float width) const {
    int count = int(tree.InGroup(self).size());
    if (count == 0) return PaddingSize();
    int across = std::min(count, width > 0 || columns > 0 ? ColumnCount(width) : count);
    int rows = (count + across - 1) / across;
    return PaddingSize() + Vector2::Scale({float(across), float(rows)}, cellSize + spacing) - spacing;
}

// ---- On demand ----

void Layout::Rebuild(SceneObject* object) {
    WidgetTree tree;
    tree.Collect(object);
    tree.Arrange();
}
