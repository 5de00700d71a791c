#include "engine/interface/Image.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "engine/base/Fields.h"
#include "engine/interface/MeshEffect.h"
#include "engine/view/Material.h"
#include "engine/view/Painter.h"
#include "engine/view/Sprite.h"
#include "engine/view/Texture.h"

struct Image::Ink {
    const Sprite* sprite;
    std::shared_ptr<Texture> texture;
    Color tint;
    BlendMode blend;
};

void Image::Fields(FieldVisitor& fields) {
    Graphic::Fields(fields);
    fields("sprite", sprite)("preserveAspect", preserveAspect)("tiled", tiled);
    fields("fillMethod", fillMethod)("fillAmount", fillAmount);
}

void Image::SetNativeSize() {
    if (sprite || texture) Rectangle().SetSize(PreferredSize(0));
}

Vector2 Image::PreferredSize(float) const {
    if (texture) return texture->Size();
    return sprite ? sprite->Size() : Vector2();
}

void Image::Draw(const WidgetBrush& brush) {
    Color tint = color * stateColor;
    tint.a *= brush.alpha;
    if (tint.a <= 0 || !brush.Sees(brush.area)) return;
    const Sprite* shown = stateSprite ? stateSprite : texture ? nullptr : sprite;
    const Material& look = Material::OrPlain(material);
    Ink ink{shown, look.Apply(shown ? shown->GetTexture() : texture), tint * look.color, look.blend};
    if (!look.colorBrightens) return DrawWith(brush, ink);
    // The picture as it is, and its light once more in the tint.
    ink.tint = Color::White().WithAlpha(tint.a);
    DrawWith(brush, ink);
    if (tint.r + tint.g + tint.b <= 0) return;
    ink.tint = tint;
    ink.blend = BlendMode::Additive;
    DrawWith(brush, ink);
}

bool Image::DrawShape(const WidgetBrush& brush, const Ink& ink) const {
    if (!shape) return false;
    MeshEffect::Mesh mesh;
    shape->ModifyMesh(mesh);
    if (mesh.triangles.empty()) return false;
    for (PaintVertex& vertex : mesh.vertices) {
        vertex.position = brush.frame.ToScreen(vertex.position);
        vertex.color = ink.tint;
    }
    brush.painter.Triangles(ink.texture, mesh.vertices, mesh.triangles, ink.blend);
    return true;
}

void Image::DrawWith(const WidgetBrush& brush, const Ink& ink) const {
    if (DrawShape(brush, ink)) return;
    Rect area = brush.area;
    Rect part = ink.sprite ? ink.sprite->Part() : Rect(0, 0, 1, 1);
    float amount = Maths::ClampToOne(fillAmount);
    if (ink.sprite && tiled) {
        Vector2 size = ink.sprite->Size();
        part.width = area.width / size.x;
        part.height = area.height / size.y;
    } else if (ink.texture && preserveAspect) {
        Vector2 size = ink.sprite ? ink.sprite->Size() : ink.texture->Size();
        size *= std::min(area.width / size.x, area.height / size.y);
        area = {area.Center() - size / 2, size};
    }
    area = brush.Sharp(area);
    bool isSliced = ink.sprite && !tiled && !preserveAspect && ink.sprite->HasBorder();
    switch (fillMethod) {
        case FillMethod::Radial:
            return DrawRadial(brush, ink, area, part);
        case FillMethod::Horizontal:
            area.width *= amount;
            // A bar with round ends keeps them while it fills.
            if (!isSliced) part.width *= amount;
            break;
        case FillMethod::Vertical:
            area.height *= amount;
            if (!isSliced) part.y += part.height * (1 - amount);
            if (!isSliced) part.height *= amount;
            break;
        case FillMethod::None:
            break;
    }
    if (area.width <= 0 || area.height <= 0) return;
    if (isSliced) {
        DrawSliced(brush, ink, area);
    } else {
        DrawPart(brush, ink, area, part);
    }
}

void Image::DrawPart(const WidgetBrush& brush, const Ink& ink, const Rect& area, const Rect& part) const {
    Vector2 low = area.Min(), high = area.Max();
    Vector2 corners[4] = {brush.frame.ToScreen({low.x, high.y}), brush.frame.ToScreen(high),
                          brush.frame.ToScreen({high.x, low.y}), brush.frame.ToScreen(low)};
    brush.painter.Quad(ink.texture, corners, ink.tint, part, ink.blend);
}

// Corners keep their size, edges are stretched one way, the middle both ways. All in one piece, so that all
// parts come from the same copy of the picture.
void Image::DrawSliced(const WidgetBrush& brush, const Ink& ink, const Rect& area) const {
    Vector2 size = ink.sprite->Size();
    Rect part = ink.sprite->Part();
    const Edges& border = ink.sprite->border;
    Vector2 corners = border.Size();
    // A rectangle smaller than its corners shrinks them.
    float fit =
        std::min({1.0f, area.width / std::max(corners.x, 1.0f), area.height / std::max(corners.y, 1.0f)});
    Rect inner = brush.Sharp({area.x + border.left * fit, area.y + border.bottom * fit,
                              area.width - corners.x * fit, area.height - corners.y * fit});
    float xs[4] = {area.x, inner.x, inner.x + inner.width, area.x + area.width};
    float ys[4] = {area.y + area.height, inner.y + inner.height, inner.y, area.y};
    float us[4] = {0, border.left / size.x, 1 - border.right / size.x, 1};
    float vs[4] = {0, border.top / size.y, 1 - border.bottom / size.y, 1};
    PaintVertex vertices[16];
    for (int i = 0; i < 16; ++i) {
        vertices[i] = {brush.frame.ToScreen({xs[i % 4], ys[i / 4]}),
                       {part.x + us[i % 4] * part.width, part.y + vs[i / 4] * part.height},
                       ink.tint};
    }
    int indices[9 * 6], count = 0;
    // Corners first: they show the picture in its true size, by which the painter chooses.
    for (int cell : {0, 2, 6, 8, 1, 3, 5, 7, 4}) {
        int column = cell % 3, row = cell / 3, first = row * 4 + column;
        if (xs[column + 1] <= xs[column] || ys[row] <= ys[row + 1]) continue;
        for (int corner : {first, first + 1, first + 5, first, first + 5, first + 4})
            indices[count++] = corner;
    }
    if (count > 0)
        brush.painter.Triangles(ink.texture, vertices, std::span(indices, std::size_t(count)), ink.blend);
}

// A fan of triangles from the middle to the edge, clockwise from the top.
void Image::DrawRadial(const WidgetBrush& brush, const Ink& ink, const Rect& area, const Rect& part) const {
    std::vector<PaintVertex> vertices;
    auto add = [&](float x, float y) {
        vertices.push_back({brush.frame.ToScreen({area.x + x * area.width, area.y + y * area.height}),
                            {part.x + x * part.width, part.y + (1 - y) * part.height},
                            ink.tint});
    };
    auto edge = [&](float share) {
        float angle = share * 2 * Maths::PI;
        float x = std::sin(angle), y = std::cos(angle);
        float reach = 0.5f / std::max(std::abs(x), std::abs(y));
        add(0.5f + x * reach, 0.5f + y * reach);
    };
    constexpr int steps = 8;
    float amount = Maths::ClampToOne(fillAmount);
    for (int i = 0; i < steps && float(i) / steps < amount; ++i) {
        add(0.5f, 0.5f);
        edge(float(i) / steps);
        edge(std::min(float(i + 1) / steps, amount));
    }
    brush.painter.Triangles(ink.texture, vertices, {}, ink.blend);
}
