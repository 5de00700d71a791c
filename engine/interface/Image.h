#pragma once

#include <memory>

#include "engine/base/Enumeration.h"
#include "engine/interface/Graphic.h"

class MeshEffect;
class Sprite;
class Texture;

enum class FillMethod { None, Horizontal, Vertical, Radial };
template <>
inline constexpr auto enumMembers<FillMethod> =
    Members<FillMethod>({{"None", 0}, {"Horizontal", 1}, {"Vertical", 2}, {"Radial", 3}});

// A picture in its rectangle. One whose sprite has a border keeps its corners when it is stretched.
class Image : public Graphic {
public:
    // None is a plain area of the colour.
    const Sprite* sprite = nullptr;
    // A picture that came while the game runs, in the sprite's place: a photo, a banner.
    std::shared_ptr<Texture> texture;
    bool preserveAspect = false;
    // Repeats the picture in its own size.
    bool tiled = false;
    // How much of it shows: from the left, from the bottom or clockwise from the top.
    FillMethod fillMethod = FillMethod::None;
    float fillAmount = 1;

    // How a button shows its state, whatever happens to the picture meanwhile. None shows the sprite.
    const Sprite* stateSprite = nullptr;
    Color stateColor = Color::White();
    // Sets itself.
    Ref<MeshEffect> shape;

    void Fields(FieldVisitor& fields) override;
    void SetNativeSize();
    void Draw(const WidgetBrush& brush) override;
    Vector2 PreferredSize(float) const override;

private:
    struct Ink;

    void DrawWith(const WidgetBrush& brush, const Ink& ink) const;
    bool DrawShape(const WidgetBrush& brush, const Ink& ink) const;
    void DrawPart(const WidgetBrush& brush, const Ink& ink, const Rect& area, const Rect& part) const;
    void DrawSliced(const WidgetBrush& brush, const Ink& ink, const Rect& area) const;
    void DrawRadial(const WidgetBrush& brush, const Ink& ink, const Rect& area, const Rect& part) const;
};
