#pragma once

#include <memory>
#include <span>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Enumeration.h"
#include "engine/base/Rect.h"

class Screen;
class Texture;
class TextureStore;
struct SDL_Vertex;

enum class BlendMode { Alpha, Additive, Multiply };
template <>
inline constexpr auto enumMembers<BlendMode> =
    Members<BlendMode>({{"Alpha", 0}, {"Additive", 1}, {"Multiply", 2}});

struct PaintVertex {
    // On the screen, in pixels from the top left.
    Vector2 position;
    // Texture coordinates from the top left; beyond 0 to 1 the texture repeats.
    Vector2 uv;
    Color color = Color::White();
};

// Draws triangles in the order of the calls. The graphics card gets them when the frame ends, in one piece as
// far as their pictures share a page. Whoever calls has projected and sorted already.
class Painter {
public:
    // With a window, pictures may be shown in an old size until the new one is drawn.
    explicit Painter(Screen& screen);
    Painter(Screen& screen, bool mayLag);
    ~Painter();

    void BeginFrame(const Color& background);
    // Afterwards the screen's picture is whole.
    void EndFrame();

    // Three vertices a triangle, or three indices when there are any. No texture means plain colours.
    void Triangles(const std::shared_ptr<Texture>& texture, std::span<const PaintVertex> vertices,
                   std::span<const int> indices = {}, BlendMode blend = BlendMode::Alpha);
    // Corners in the order top left, top right, bottom right, bottom left of the texture's part.
    void Quad(const std::shared_ptr<Texture>& texture, const Vector2 (&corners)[4], const Color& color,
              const Rect& part = {0, 0, 1, 1}, BlendMode blend = BlendMode::Alpha);
    void Rectangle(const std::shared_ptr<Texture>& texture, const Rect& area, const Color& color,
                   const Rect& part = {0, 0, 1, 1}, BlendMode blend = BlendMode::Alpha);
    // With soft edges.
    void Line(Vector2 from, Vector2 to, float width, const Color& color, BlendMode blend = BlendMode::Alpha);

    // Until the matching pop, nothing is drawn outside this rectangle and those pushed before.
    void PushClip(const Rect& area);
    void PopClip();

private:
    struct Piece;

    void Choose(const std::shared_ptr<Texture>& texture, BlendMode blend, float scale);
    void Add(const PaintVertex& a, const PaintVertex& b, const PaintVertex& c);
    void Add(const PaintVertex& vertex);
    void AddRepeated(const PaintVertex& a, const PaintVertex& b, const PaintVertex& c);
    void ShowPieces();

    Screen& screen;
    std::unique_ptr<TextureStore> textures;
    std::shared_ptr<Texture> white;
    std::vector<Rect> clips;
    // Of the whole frame.
    std::vector<Piece> pieces;
    std::vector<SDL_Vertex> vertices;
    BlendMode blend = BlendMode::Alpha;
};
