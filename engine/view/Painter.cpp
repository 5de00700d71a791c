/*
 * Collects a frame's triangles and hands them to SDL in as few calls as their order allows. Shapes
 * go through Triangles, where Choose opens or continues a piece and Add or AddRepeated then append
 * vertices to one list for the whole frame. At EndFrame, ShowPieces turns texture coordinates into
 * places on a page and draws matching neighbours together. BeginFrame has to come first, as it
 * empties the lists. Vertex colours are premultiplied with OpenGL and left as they are without it.
 */
#include "engine/view/Painter.h"

#include <SDL.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <string>

#include "engine/base/Log.h"
#include "engine/view/Screen.h"
#include "engine/view/Texture.h"
#include "engine/view/TextureStore.h"

namespace {

// How many times larger than authored a triangle shows its texture.
float ScaleOf(const PaintVertex& a, const PaintVertex& b, const PaintVertex& c, Vector2 size) {
    // Pixels for each texel along one side: 100 texels shown over 200 pixels give 2. A side
    // without extent in the texture counts as 0 instead of dividing by zero.
    auto along = [&](const PaintVertex& from, const PaintVertex& to) {
        float texels = Vector2::Scale(to.uv - from.uv, size).Length();
        return texels > 0 ? (to.position - from.position).Length() / texels : 0;
    };
    return std::max({along(a, b), along(b, c), along(c, a)});
}

// Position, texture coordinates and colour move by the same share, so a cut doesn't show in the
// picture.
PaintVertex Between(const PaintVertex& from, const PaintVertex& to, float t) {
    return {Vector2::LerpBeyond(from.position, to.position, t), Vector2::LerpBeyond(from.uv, to.uv, t),
            from.color + (to.color - from.color) * t};
}

// A triangle cut four times has at most seven corners.
struct Polygon {
    std::array<PaintVertex, 8> corners;
    int count = 0;

    void Add(const PaintVertex& corner) { corners[std::size_t(count++)] = corner; }
};

// Keeps what lies on the side of `sign` of the line where the texture coordinate `axis` is `border`.
Polygon Cut(const Polygon& polygon, float Vector2::*axis, float border, float sign) {
    Polygon result;
    for (int i = 0; i < polygon.count; i++) {
        const PaintVertex& from = polygon.corners[std::size_t(i)];
        const PaintVertex& to = polygon.corners[std::size_t((i + 1) % polygon.count)];
        // Distances from the border, positive on the side that is kept. From 0.5 to 1.5 with
        // border 1 and sign -1 they are 0.5 and -0.5, so the new corner lies at 0.5 of the way. A
        // corner right on the border is kept once and adds no second one, because the crossing
        // test is strict.
        float before = (from.uv.*axis - border) * sign, after = (to.uv.*axis - border) * sign;
        if (before >= 0) result.Add(from);
        if ((before > 0 && after < 0) || (before < 0 && after > 0))
            result.Add(Between(from, to, before / (before - after)));
    }
    return result;
}

bool Inside(Vector2 uv) {
    return uv.x >= 0 && uv.x <= 1 && uv.y >= 0 && uv.y <= 1;
}

// Without OpenGL the renderer's numbers overflow in large triangles, and it reads pixels from anywhere.
bool IsTooLarge(Vector2 a, Vector2 b, Vector2 c) {
    // The cross product is twice the area, so sides of 400 and 300 pixels at a right angle give
    // 120000 and are too large. Coordinates that aren't numbers fail both comparisons, which keeps
    // Add from halving them without end.
    Vector2 ab = b - a, ac = c - a;
    float area = std::abs(ab.x * ac.y - ab.y * ac.x);
    // Beyond the second number the coordinates are broken.
    return area > 1e5f && area < 1e15f;
}

SDL_Rect WholePixels(const Rect& area) {
    // The edges are rounded, not the width, so areas that touch still touch. From 0.4 with a width
    // of 10.3 the edges are 0 and 11.
    int left = int(std::lround(area.x)), top = int(std::lround(area.y));
    return {left, top, int(std::lround(area.Max().x)) - left, int(std::lround(area.Max().y)) - top};
}

}  // namespace

// Vertices in a row that show the same copy in the same way.
struct Painter::Piece {
    const TextureStore::Copy* copy;
    int mode;
    bool isClipped;
    SDL_Rect clip;
    // One past its last vertex in the frame's list. A piece begins where the one before ends.
    std::size_t end;

    bool IsDrawnLike(const Piece& other) const {
        return copy->page == other.copy->page && mode == other.mode && isClipped == other.isClipped &&
               SDL_RectEquals(&clip, &other.clip);
    }
};

Painter::Painter(Screen& screen) : Painter(screen, screen.HasWindow()) {}

// The white one lies behind plain colours. Without OpenGL one pixel of it would be lost when it is clipped.
Painter::Painter(Screen& screen, bool mayLag)
    : screen(screen),
      textures(std::make_unique<TextureStore>(screen, mayLag)),
      white(Texture::Make(Picture(64, 64, {255, 255, 255, 255}), "white")) {}

// Stands here because the header only declares TextureStore and Piece, and destroying them needs
// the full types.
Painter::~Painter() = default;

void Painter::BeginFrame(const Color& background) {
    // A clip that was pushed and not popped ends with its frame.
    clips.clear();
    pieces.clear();
    vertices.clear();
    SDL_RenderSetClipRect(screen.Renderer(), nullptr);
    auto part = [](float value) { return Uint8(std::lround(std::clamp(value, 0.0f, 1.0f) * 255)); };
    SDL_SetRenderDrawColor(screen.Renderer(), part(background.r), part(background.g), part(background.b),
                           255);
    SDL_RenderClear(screen.Renderer());
}

void Painter::EndFrame() {
    // Pieces point to the store's copies until ShowPieces has read them, so the store completes
    // them before and ends its own frame after.
    textures->Complete();
    ShowPieces();
    textures->EndFrame();
}

void Painter::Triangles(const std::shared_ptr<Texture>& texture, std::span<const PaintVertex> vertices,
                        std::span<const int> indices, BlendMode blend) {
    // Rounded down to whole triangles: 8 vertices give 6. Returning at 0 also ensures that the
    // three vertices read for the scale exist. Indices are not checked, so each must be within
    // `vertices`.
    std::size_t count = (indices.empty() ? vertices.size() : indices.size()) / 3 * 3;
    if (count == 0) return;
    auto vertex = [&](std::size_t i) -> const PaintVertex& {
        return vertices[indices.empty() ? i : std::size_t(indices[i])];
    };
    // Must come before any Add, which extends the last piece. The first triangle sets the scale
    // for the whole call.
    Choose(texture, blend, texture ? ScaleOf(vertex(0), vertex(1), vertex(2), texture->Size()) : 1);
    for (std::size_t i = 0; i < count; i += 3) {
        const PaintVertex &a = vertex(i), &b = vertex(i + 1), &c = vertex(i + 2);
        if (Inside(a.uv) && Inside(b.uv) && Inside(c.uv)) {
            Add(a, b, c);
        } else {
            AddRepeated(a, b, c);
        }
    }
}

void Painter::Quad(const std::shared_ptr<Texture>& texture, const Vector2 (&corners)[4], const Color& color,
                   const Rect& part, BlendMode blend) {
    Vector2 low = part.Min(), high = part.Max();
    PaintVertex vertices[] = {{corners[0], low, color},
                              {corners[1], {high.x, low.y}, color},
                              {corners[2], high, color},
                              {corners[3], {low.x, high.y}, color}};
    static constexpr int indices[] = {0, 1, 2, 0, 2, 3};
    Triangles(texture, vertices, indices, blend);
}

void Painter::Rectangle(const std::shared_ptr<Texture>& texture, const Rect& area, const Color& color,
                        const Rect& part, BlendMode blend) {
    Vector2 low = area.Min(), high = area.Max();
    Quad(texture, {low, {high.x, low.y}, high, {low.x, high.y}}, color, part, blend);
}

void Painter::Line(Vector2 from, Vector2 to, float width, const Color& color, BlendMode blend) {
    Vector2 along = (to - from).Normalised();
    // Without a length there is no direction to widen the line in.
    if (along == Vector2()) return;
    Vector2 across(-along.y, along.x);
    // The outermost pixel on either side fades out. A line thinner than that is fainter instead.
    float core = std::max(width - 1, 0.0f) / 2, edge = core + 1;
    // A width of 3 gives a core of 1 and an edge of 2 on either side, so half strength lies at
    // 1.5. A width of 0.5 has no core and half the opacity.
    Color full = color.WithAlpha(color.a * std::min(width, 1.0f)), none = color.WithAlpha(0);
    PaintVertex vertices[] = {{from - across * edge, {}, none}, {to - across * edge, {}, none},
                              {from - across * core, {}, full}, {to - across * core, {}, full},
                              {from + across * core, {}, full}, {to + across * core, {}, full},
                              {from + across * edge, {}, none}, {to + across * edge, {}, none}};
    // Four rows of two vertices make three bands: fading in, full, fading out.
    static constexpr int indices[] = {0, 1, 3, 0, 3, 2, 2, 3, 5, 2, 5, 4, 4, 5, 7, 4, 7, 6};
    Triangles(nullptr, vertices, indices, blend);
}

void Painter::PushClip(const Rect& area) {
    // The last entry is thus already the common area of all that are open, and Choose needs no
    // other.
    clips.push_back(clips.empty() ? area : area.Common(clips.back()));
}

void Painter::PopClip() {
    if (!clips.empty()) clips.pop_back();
}

void Painter::Choose(const std::shared_ptr<Texture>& texture, BlendMode blend, float scale) {
    Piece piece{&textures->Find(texture ? texture : white, scale),
                // Premultiplied, light that is added is colour without cover: it needs no mode of its own.
                screen.HasOpenGL() ? int(blend == BlendMode::Multiply) : int(blend), !clips.empty(),
                clips.empty() ? SDL_Rect() : WholePixels(clips.back()), vertices.size()};
    // Pieces of different copies stay apart even on one page, since each copy has its own part to
    // map to. ShowPieces can still draw them together.
    bool isSame = !pieces.empty() && pieces.back().copy == piece.copy && pieces.back().IsDrawnLike(piece);
    if (!isSame) pieces.push_back(piece);
    // Kept for Add, because with OpenGL the piece's mode no longer tells Additive from Alpha.
    this->blend = blend;
}

void Painter::Add(const PaintVertex& a, const PaintVertex& b, const PaintVertex& c) {
    if (screen.HasOpenGL() || !IsTooLarge(a.position, b.position, c.position)) {
        for (const PaintVertex* corner : {&a, &b, &c}) Add(*corner);
        return;
    }
    Vector2 low = Vector2::Min(a.position, Vector2::Min(b.position, c.position));
    Vector2 high = Vector2::Max(a.position, Vector2::Max(b.position, c.position));
    // Tested again for each half that is still too large, so those off the screen are dropped
    // early.
    if (high.x < 0 || high.y < 0 || low.x > float(screen.Width()) || low.y > float(screen.Height())) return;
    // Halves of the longest side make no gaps.
    float ab = Vector2::Distance(a.position, b.position), bc = Vector2::Distance(b.position, c.position),
          ca = Vector2::Distance(c.position, a.position);
    // Turns the corners, keeping their direction round the triangle, until the longest side is
    // from `a` to `b`. Sides of equal length don't turn it again, so this ends.
    if (bc > ab && bc >= ca) return Add(b, c, a);
    if (ca > ab) return Add(c, a, b);
    PaintVertex middle = Between(a, b, 0.5f);
    // Of one colour, two triangles in a row could be taken for a rectangle, and turned round.
    middle.color.b += middle.color.b < 0.5f ? 0.005f : -0.005f;
    // Each half has half the area, so the calls end: a cross product of 1000000 is small enough
    // after four cuts.
    Add(a, middle, c);
    Add(middle, b, c);
}

void Painter::Add(const PaintVertex& vertex) {
    auto part = [](float value) { return Uint8(std::clamp(value, 0.0f, 1.0f) * 255 + 0.5f); };
    const Color& color = vertex.color;
    // With OpenGL the colour is multiplied by its alpha here. Additive then writes alpha 0, so the
    // background stays in full and the light is added: red 0.5 at alpha 0.5 is stored as 64 with
    // alpha 0.
    float factor = screen.HasOpenGL() ? std::clamp(color.a, 0.0f, 1.0f) : 1;
    bool additive = screen.HasOpenGL() && blend == BlendMode::Additive;
    vertices.push_back({{vertex.position.x, vertex.position.y},
                        {part(color.r * factor), part(color.g * factor), part(color.b * factor),
                         additive ? Uint8(0) : part(color.a)},
                        {vertex.uv.x, vertex.uv.y}});
    pieces.back().end = vertices.size();
}

// The renderer can't repeat a texture, so the triangle is cut where the texture begins anew.
void Painter::AddRepeated(const PaintVertex& a, const PaintVertex& b, const PaintVertex& c) {
    Vector2 low = Vector2::Min(a.uv, Vector2::Min(b.uv, c.uv));
    Vector2 high = Vector2::Max(a.uv, Vector2::Max(b.uv, c.uv));
    // A texture smaller than a pixel is one colour to the eye; this also stops broken coordinates.
    if (!(high.x - low.x < 1000 && high.y - low.y < 1000)) return;
    Polygon triangle;
    for (const PaintVertex* corner : {&a, &b, &c}) triangle.Add(*corner);
    // The second condition gives a triangle that is flat in the texture its one turn: with all
    // rows at 2, `row < high.y` alone would draw nothing. From 0.5 to 2 the rows are 0 and 1.
    for (float row = std::floor(low.y); row < high.y || row == low.y; row++) {
        Polygon strip = Cut(Cut(triangle, &Vector2::y, row, 1), &Vector2::y, row + 1, -1);
        for (float column = std::floor(low.x); strip.count && (column < high.x || column == low.x);
             column++) {
            Polygon tile = Cut(Cut(strip, &Vector2::x, column, 1), &Vector2::x, column + 1, -1);
            for (int i = 0; i < tile.count; i++) {
                Vector2& uv = tile.corners[std::size_t(i)].uv;
                // Back to one copy of the texture: 3.25 in column 3 becomes 0.25. The clamp takes
                // off what rounding leaves beyond the border.
                uv = {std::clamp(uv.x - column, 0.0f, 1.0f), std::clamp(uv.y - row, 0.0f, 1.0f)};
            }
            // A fan round the first corner, which works because a cut triangle stays convex. Fewer
            // than three corners draw nothing.
            for (int i = 2; i < tile.count; i++)
                Add(tile.corners[0], tile.corners[std::size_t(i - 1)], tile.corners[std::size_t(i)]);
        }
    }
}

void Painter::ShowPieces() {
    // In the order of the modes set by Choose: Alpha and Additive share the first, Multiply has
    // the second. `plain` follows BlendMode itself.
    static const SDL_BlendMode premultiplied[] = {
        SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA,
                                   SDL_BLENDOPERATION_ADD, SDL_BLENDFACTOR_ONE,
                                   SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD),
        SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_DST_COLOR, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA,
                                   SDL_BLENDOPERATION_ADD, SDL_BLENDFACTOR_ZERO, SDL_BLENDFACTOR_ONE,
                                   SDL_BLENDOPERATION_ADD)};
    static constexpr SDL_BlendMode plain[] = {SDL_BLENDMODE_BLEND, SDL_BLENDMODE_ADD, SDL_BLENDMODE_MUL};
    std::size_t begin = 0;
    for (std::size_t i = 0; i < pieces.size();) {
        const Piece& first = pieces[i];
        std::size_t end = begin;
        // Only neighbours are joined, as moving a piece past another would change what covers
        // what.
        for (; i < pieces.size() && pieces[i].IsDrawnLike(first); i++) {
            const Rect& part = pieces[i].copy->part;
            for (; end < pieces[i].end; end++) {
                // From the copy to its page: 0.5 in a part from 0.5 with width 0.25 becomes 0.625.
                // The list is changed in place, so this may run only once a frame.
                SDL_FPoint& place = vertices[end].tex_coord;
                place = {part.x + place.x * part.width, part.y + place.y * part.height};
            }
        }
        SDL_Texture* page = first.copy->page->Pixels();
        if (page && end > begin) {
            SDL_RenderSetClipRect(screen.Renderer(), first.isClipped ? &first.clip : nullptr);
            SDL_SetTextureBlendMode(page, screen.HasOpenGL() ? premultiplied[first.mode] : plain[first.mode]);
            int count = int(end - begin);
            if (SDL_RenderGeometry(screen.Renderer(), page, &vertices[begin], count, nullptr, 0) != 0)
                Log::Error(std::string("Can't draw: ") + SDL_GetError());
        }
        // Moves on even when the page was missing or drawing failed, or the next group would take
        // these vertices too.
        begin = end;
    }
}
