#include "engine/interface/GridLayout.h"

#include <algorithm>
#include <vector>

#include "engine/base/Fields.h"
#include "engine/interface/WidgetTree.h"

void GridLayout::Fields(FieldVisitor& fields) {
    LayoutGroup::Fields(fields);
    fields("cellSize", cellSize)("spacing", spacing)("columns", columns)("isVertical", isVertical);
}

int GridLayout::ColumnCount(float width) const {
    if (columns > 0) return columns;
    float inner = width - padding.Size().x + spacing.x;
    return std::max(1, int(inner / std::max(cellSize.x + spacing.x, 1.0f) + 0.001f));
}

int GridLayout::RowCount(float height) const {
    float inner = height - padding.Size().y + spacing.y;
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
            padding.left + Offset(alignment, own.x - padding.Size().x - float(inRow) * step.x + spacing.x);
        float x = left + float(column) * step.x;
        float y = own.y - padding.top - cellSize.y - float(row) * step.y;
        tree.Place(children[std::size_t(i)], {x, y, cellSize.x, cellSize.y});
    }
}

Vector2 GridLayout::Measure(const WidgetTree& tree, int self, float width) const {
    int count = int(tree.InGroup(self).size());
    if (count == 0) return padding.Size();
    int across = std::min(count, width > 0 || columns > 0 ? ColumnCount(width) : count);
    int rows = (count + across - 1) / across;
    return padding.Size() + Vector2::Scale({float(across), float(rows)}, cellSize + spacing) - spacing;
}
