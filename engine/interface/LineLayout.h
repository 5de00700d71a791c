#pragma once

#include <vector>

#include "engine/interface/LayoutGroup.h"

// One after another.
class LineLayout : public LayoutGroup {
public:
    float spacing = 0;
    // Children fill the group across the line.
    bool expandAcross = false;

    void Fields(FieldVisitor& fields) override;
    void Arrange(WidgetTree& tree, int self) const override;
    Vector2 Measure(const WidgetTree& tree, int self, float width) const override;

protected:
    explicit LineLayout(bool isVertical) : isVertical(isVertical) {}

private:
    // Sides of `room` that aren't known yet are 0.
    std::vector<Vector2> Sizes(const WidgetTree& tree, const std::vector<int>& children, Vector2 room) const;

    bool isVertical;
};
