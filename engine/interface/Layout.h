#pragma once

#include <vector>

#include "engine/base/Enumeration.h"
#include "engine/base/Vector2.h"
#include "engine/interface/RectTransform.h"

// Widgets that know how large they would like to be. A negative side has no opinion.
struct ILayoutElement {
    virtual ~ILayoutElement() = default;
    // `width` is what the element will get, when that is known already; 0 otherwise.
    virtual Vector2 PreferredSize(float width) const = 0;
};

// Places rectangles: from their anchors, or as the group above them says.
class Layout {
public:
    // Everything below the object, now. Otherwise it happens once before each frame is drawn.
    static void Rebuild(SceneObject* object);
    // The largest wish of the object's own components.
    static Vector2 PreferredSize(const SceneObject* object, float width = 0);
    // For groups: the child stands in this part of its parent, measured from the parent's lower left corner.
    static void Place(RectTransform& child, const Rect& area);

private:
    friend class Canvas;
    static void Arrange(SceneObject& object, RectTransform* parent);
};

// Wishes of its own, in place of those of the widgets beside it.
class LayoutElement : public Component, public ILayoutElement {
public:
    Vector2 preferred{-1, -1};
    // Left out of its group.
    bool ignoreLayout = false;

    void Fields(FieldVisitor& fields) override;
    Vector2 PreferredSize(float) const override { return preferred; }
};

// Makes its rectangle as large as its widgets wish.
class ContentSizeFitter : public Component {
public:
    bool horizontal = false;
    bool vertical = false;
    void Fields(FieldVisitor& fields) override;
};

enum class LayoutAlignment { Start, Center, End };
template <>
inline constexpr auto enumMembers<LayoutAlignment> =
    Members<LayoutAlignment>({{"Start", 0}, {"Center", 1}, {"End", 2}});

// Puts its active children one after another.
class LayoutGroup : public Component, public ILayoutElement {
public:
    // Left, top, right, bottom.
    Rect padding;
    float spacing = 0;
    // Along the row, and across it.
    LayoutAlignment alignment = LayoutAlignment::Start;
    LayoutAlignment crossAlignment = LayoutAlignment::Center;
    // Children fill the group across the row, and share what is left along it.
    bool expandAcross = false;
    bool expandAlong = false;

    void Fields(FieldVisitor& fields) override;
    virtual void Arrange(RectTransform& own) = 0;

protected:
    std::vector<RectTransform*> Children() const;
};

class LineLayout : public LayoutGroup {
public:
    void Arrange(RectTransform& own) override;
    Vector2 PreferredSize(float width) const override;

protected:
    explicit LineLayout(bool isVertical) : isVertical(isVertical) {}

private:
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
    Vector2 cellSpacing;
    // 0 fits in as many as there is room for.
    int columns = 0;

    void Fields(FieldVisitor& fields) override;
    void Arrange(RectTransform& own) override;
    Vector2 PreferredSize(float width) const override;

private:
    int ColumnCount(float width) const;
};
