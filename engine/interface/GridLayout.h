#pragma once

#include "engine/interface/LayoutGroup.h"

// Equal cells in rows from the top left.
class GridLayout : public LayoutGroup {
public:
    Vector2 cellSize{100, 100};
    Vector2 spacing;
    // 0 fits in as many as there is room for.
    int columns = 0;
    // One column after the other is filled, each as far down as there is room.
    bool isVertical = false;

    void Fields(FieldVisitor& fields) override;
    void Arrange(WidgetTree& tree, int self) const override;
    Vector2 Measure(const WidgetTree& tree, int self, float width) const override;

private:
    int ColumnCount(float width) const;
    int RowCount(float height) const;
};
