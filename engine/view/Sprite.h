#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/base/Rect.h"
#include "engine/content/DataAsset.h"

class Texture;

// A picture, or a part of one, with the point by which it stands and its size in the world. Every picture
// file under content/art is the sprite of its name.
class Sprite : public DataAsset {
public:
    // A square of one unit on the town's ground is seen as a diamond 128 pixels wide.
    static constexpr float defaultPixelsPerUnit = 90.509668f;

    std::string file;
    // In place of a file: another sprite whose picture this one shows a part of.
    const Sprite* sheet = nullptr;
    // In pixels from the top left; empty means the whole picture.
    Rect area;
    // The point on which it stands, as shares of the area from the bottom left.
    Vector2 pivot{0.5f, 0.5f};
    float pixelsPerUnit = defaultPixelsPerUnit;
    // Parts that keep their size when an interface image is stretched, in pixels.
    Edges border;
    // A convex shape around all that can be seen, in pixels from the top left. Empty means the whole area.
    std::vector<Vector2> outline;

    void Fields(FieldVisitor& fields) override;

    // Read on first use.
    const std::shared_ptr<Texture>& GetTexture() const;
    // Frees the picture until it is used again.
    void Unload() const;
    // In pixels as authored.
    Vector2 Size() const;
    // Texture coordinates.
    Rect Part() const;
    bool HasBorder() const { return border.Size() != Vector2(); }

private:
    mutable std::shared_ptr<Texture> texture;
};
