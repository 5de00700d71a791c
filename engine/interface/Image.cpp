#include "engine/interface/Image.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Fields.h"
#include "engine/base/Mathf.h"
#include "engine/view/Material.h"
#include "engine/view/Painter.h"
#include "engine/view/Sprite.h"

void Image::Fields(FieldVisitor& fields) {
    Graphic::Fields(fields);
    fields("sprite", sprite)("preserveAspect", preserveAspect)("fillMethod", fillMethod)("fillAmount",
                                                                                         fillAmount);
}

void Image::SetNativeSize() {
    if (sprite) Rectangle().SetSize(sprite->Size());
}

void Image::DrawPart(Painter& painter, const Rect& area, const Rect& part, const Color& tint) const {
    Vector2 corners[4] = {ToPainter(area.x, area.y + area.height),
                          ToPainter(area.x + area.width, area.y + area.height),
                          ToPainter(area.x + area.width, area.y), ToPainter(area.x, area.y)};
    std::shared_ptr<Texture> texture = sprite ? sprite->GetTexture() : nullptr;
    painter.Quad(material ? material->Apply(texture) : texture, corners, tint, part,
                 material ? material->blend : BlendMode::Alpha);
}

// Corners keep their size, edges are stretched one way, the middle both ways.
void Image::DrawSliced(Painter& painter, const Rect& area, const Color& tint) const {
    Vector2 size = sprite->Size();
    const Rect& border = sprite->border;
    // A rectangle smaller than its corners shrinks them.
    float fit =
        std::min({1.0f, area.width / (border.x + border.width), area.height / (border.y + border.height)});
    float xs[4] = {area.x, area.x + border.x * fit, area.x + area.width - border.width * fit,
                   area.x + area.width};
    float ys[4] = {area.y + area.height, area.y + area.height - border.y * fit, area.y + border.height * fit,
                   area.y};
    float us[4] = {0, border.x / size.x, 1 - border.width / size.x, 1};
    float vs[4] = {0, border.y / size.y, 1 - border.height / size.y, 1};
    for (int row = 0; row < 3; ++row) {
        for (int column = 0; column < 3; ++column) {
            Rect cell{xs[column], ys[row + 1], xs[column + 1] - xs[column], ys[row] - ys[row + 1]};
            if (cell.width <= 0 || cell.height <= 0) continue;
            DrawPart(painter, cell, {us[column], vs[row], us[column + 1] - us[column], vs[row + 1] - vs[row]},
                     tint);
        }
    }
}

// A fan of triangles from the middle to the edge, clockwise from the top.
void Image::DrawRadial(Painter& painter, const Rect& area, const Rect& part, const Color& tint) const {
    std::vector<PaintVertex> vertices;
    auto add = [&](float x, float y) {
        vertices.push_back({ToPainter(area.x + x * area.width, area.y + y * area.height),
                            {part.x + x * part.width, part.y + (1 - y) * part.height},
                            tint});
    };
    auto edge = [&](float share) {
        float angle = share * 2 * Mathf::PI;
        float x = std::sin(angle), y = std::cos(angle);
        float reach = 0.5f / std::max(std::abs(x), std::abs(y));
        add(0.5f + x * reach, 0.5f + y * reach);
    };
    constexpr int steps = 8;
    float amount = Mathf::Clamp01(fillAmount);
    for (int i = 0; i < steps && float(i) / steps < amount; ++i) {
        add(0.5f, 0.5f);
        edge(float(i) / steps);
        edge(std::min(float(i + 1) / steps, amount));
    }
    std::shared_ptr<Texture> texture = sprite ? sprite->GetTexture() : nullptr;
    painter.Triangles(material ? material->Apply(texture) : texture, vertices);
}

void Image::Draw(Painter& painter, float alpha, float) {
    Color tint = color.WithAlpha(color.a * alpha);
    if (material) tint = tint * material->color;
    if (tint.a <= 0) return;
    Rect area = Rectangle().GetRect();
    if (preserveAspect && sprite) {
        Vector2 size = sprite->Size();
        float scale = std::min(area.width / size.x, area.height / size.y);
        Vector2 fitted = size * scale;
        area = {area.x + (area.width - fitted.x) / 2, area.y + (area.height - fitted.y) / 2, fitted.x,
                fitted.y};
    }
    Rect part = sprite ? sprite->Part() : Rect(0, 0, 1, 1);
    float amount = Mathf::Clamp01(fillAmount);
    switch (fillMethod) {
        case FillMethod::Radial:
            return DrawRadial(painter, area, part, tint);
        case FillMethod::Horizontal:
            // A bar with round ends keeps them while it fills.
            if (sprite && sprite->HasBorder()) {
                area.width *= amount;
                if (area.width > 0) DrawSliced(painter, area, tint);
                return;
            }
            area.width *= amount;
            part.width *= amount;
            break;
        case FillMethod::Vertical:
            area.height *= amount;
            part.y += part.height * (1 - amount);
            part.height *= amount;
            break;
        case FillMethod::None:
            if (sprite && sprite->HasBorder()) return DrawSliced(painter, area, tint);
            break;
    }
    DrawPart(painter, area, part, tint);
}
