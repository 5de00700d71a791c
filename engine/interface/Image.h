#pragma once

#include "engine/interface/Graphic.h"
#include "engine/interface/Layout.h"

class Sprite;

// A picture in its rectangle.
class Image : public Graphic, public ILayoutElement {
public:
    enum class FillMethod { None, Horizontal, Vertical, Radial };

    // None is a plain area of the colour.
    const Sprite* sprite = nullptr;
    bool preserveAspect = false;
    // How much of it shows: from the left, from the bottom or clockwise from the top.
    FillMethod fillMethod = FillMethod::None;
    float fillAmount = 1;

    void Fields(FieldVisitor& fields) override;
    void SetNativeSize();
    void Draw(Painter& painter, float alpha, float scale) override;
    // Its own size only where nothing stretches it.
    Vector2 PreferredSize(float) const override { return {-1, -1}; }

private:
    void DrawPart(Painter& painter, const Rect& area, const Rect& part, const Color& tint) const;
    void DrawSliced(Painter& painter, const Rect& area, const Color& tint) const;
    void DrawRadial(Painter& painter, const Rect& area, const Rect& part, const Color& tint) const;
};
template <>
inline constexpr auto enumMembers<Image::FillMethod> =
    Members<Image::FillMethod>({{"None", 0}, {"Horizontal", 1}, {"Vertical", 2}, {"Radial", 3}});
