#pragma once

#include "engine/base/Color.h"
#include "engine/interface/RectTransform.h"

class Material;
class Painter;

// A widget that can be seen.
class Graphic : public Component {
public:
    Color color = Color::White();
    Ref<Material> material;
    // Whether it catches pointers.
    bool raycastTarget = true;

    void Fields(FieldVisitor& fields) override;
    void Awake() override;
    // The rectangle of its object.
    RectTransform& Rectangle() const;

    // `alpha` is that of the groups above, `scale` the pixels for each unit.
    virtual void Draw(Painter& painter, float alpha, float scale) = 0;

protected:
    // From units seen from the pivot to the painter's pixels.
    Vector2 ToPainter(float x, float y) const;
};
