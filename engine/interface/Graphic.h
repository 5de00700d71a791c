#pragma once

#include "engine/base/Color.h"
#include "engine/interface/RectangleNode.h"

class Material;
class Painter;

// What a widget draws itself with.
struct WidgetBrush {
    Painter& painter;
    // On the painter's picture: pixels from the top left, so `up` has a negative y.
    WidgetFrame frame;
    // The widget's rectangle, seen from its pivot.
    Rect area;
    // Of the groups above.
    float alpha = 1;
    // Pixels for each unit, apart from passing changes of size.
    float scale = 1;
    // Nothing outside of these pixels is seen.
    Rect visible;

    bool Sees(const Rect& local) const { return frame.Around(local).Overlaps(visible); }
    // The same rectangle with its edges on whole pixels, which keeps lines sharp.
    Rect Sharp(const Rect& local) const;
    // A step near the scale, for what must not be made anew at each step of a zoom.
    static float CalmScale(float scale);
};

// A widget that can be seen.
class Graphic : public Component {
public:
    Color color = Color::White();
    Ref<Material> material;
    // Whether it catches pointers.
    bool catchesPointer = true;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    // The rectangle of its object.
    RectangleNode& Rectangle() const;

    virtual void Draw(const WidgetBrush& brush) = 0;
    // How large its content is; a width above 0 is settled already.
    virtual Vector2 PreferredSize(float) const { return {}; }
};
