#pragma once

#include "engine/base/Enumeration.h"
#include "engine/base/Rect.h"
#include "engine/scene/Component.h"

class WidgetTree;

enum class LayoutAlignment { Start, Center, End };
template <>
inline constexpr auto enumMembers<LayoutAlignment> =
    Members<LayoutAlignment>({{"Start", 0}, {"Center", 1}, {"End", 2}});

// Places its active children, each in its own size unless something here says otherwise.
class LayoutGroup : public Component {
public:
    Edges padding;
    // Along the row.
    LayoutAlignment alignment = LayoutAlignment::Start;

    void Fields(FieldVisitor& fields) override;
    virtual void Arrange(WidgetTree& tree, int self) const = 0;
    // The size in which everything fits; a width above 0 is settled already.
    virtual Vector2 Measure(const WidgetTree& tree, int self, float width) const = 0;

protected:
    // From the start of the room to what takes less than all of it.
    static float Offset(LayoutAlignment alignment, float room);
};
