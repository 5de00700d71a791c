#pragma once

#include <vector>

#include "engine/base/Enumeration.h"
#include "engine/base/Rect.h"
#include "engine/scene/Component.h"

class WidgetTree;

namespace Layout {

// Places everything below the object, now. Otherwise it happens once before each frame is drawn.
void Rebuild(SceneObject* object);

}  // namespace Layout

// What a group needs to know of one of its children.
class LayoutElement : public Component {
public:
    // In place of the child's own size; negative sides have no opinion.
    Vector2 preferred{-1, -1};
    // Takes so many shares of what the others leave along a row or column; 0 takes its own size.
    float flexible = 0;
    // The group leaves it alone.
    bool staysFree = false;

    void Fields(FieldVisitor& fields) override;
};

// Makes its rectangle as large as its text, picture or group of children wishes.
class FitToContent : public Component {
public:
    bool horizontal = false;
    bool vertical = false;

    void Fields(FieldVisitor& fields) override;
};

enum class LayoutAlignment { Start, Center, End };
template <>
inline constexpr auto enumMembers<LayoutAlignment> =
    Members<LayoutAlignment>({{"Start", 0}, {"Center", 1}, {"End", 2}});

// Places its active children, each in its own size unless something here says otherwise.
class LayoutGroup : public Component {
public:
    // Left, top, right, bottom.
    Rect padding;
    // Along the row, and across it.
    LayoutAlignment alignment = LayoutAlignment::Start;
    LayoutAlignment crossAlignment = LayoutAlignment::Center;

    void Fields(FieldVisitor& fields) override;
    virtual void Arrange(WidgetTree& tree, int self) const = 0;
    // The size in which everything fits; a width above 0 is settled already.
    virtual Vector2 Measure(const WidgetTree& tree, int self, float width) const = 0;

protected:
    Vector2 PaddingSize() const { return {padding.x + padding.width, padding.y + padding.height}; }
};

// One after another.
class LineLayout : public LayoutGroup {
public:
    float spacing = 0;
    // Children fill the group across the line, and share what is left along it.
    bool expandAcross = false;
    bool expandAlong = false;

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

class HorizontalLayout : public LineLayout {
public:
    HorizontalLayout() : LineLayout(false) {}
};

class VerticalLayout : public LineLayout {
public:
    VerticalLayout() : LineLayout(true) {}
};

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
