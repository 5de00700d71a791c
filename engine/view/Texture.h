#pragma once

#include <memory>
#include <string>

#include "engine/base/Rect.h"
#include "engine/view/Picture.h"

class VectorPicture;

// A picture that can be drawn: from a PNG or SVG file, or made from pixels. It works without a screen; the
// painter keeps what the graphics card needs of it.
class Texture {
public:
    // Each file is read once. One that can't be read is logged once and shows as a checker.
    static std::shared_ptr<Texture> Load(const std::string& path);
    // Who holds it keeps it; the next Load reads the file again.
    static void Unload(const std::string& path);
    static std::shared_ptr<Texture> Make(Picture picture, std::string name = "");
    ~Texture();

    // The same picture without its colours.
    const std::shared_ptr<Texture>& Grey();

    // The path, for one from a file.
    const std::string& Name() const { return name; }
    // No two textures ever have the same.
    int Number() const { return number; }
    // In pixels as authored, whatever size it is drawn at.
    int Width() const { return width; }
    int Height() const { return height; }
    Vector2 Size() const { return {float(width), float(height)}; }
    // The texture coordinates (0 to 1 from the top left) of a rectangle given in pixels.
    Rect Part(const Rect& pixels) const;

    // Whether its pixels take time to make.
    bool IsDrawing() const { return drawing != nullptr; }
    // Drawings and large pictures are kept in several sizes, so that they stay sharp and calm at every zoom.
    // Size steps are half octaves: 0 is the authored size, 2 is twice that.
    int StepFor(float scale) const;
    // May be called beside the main thread.
    Picture Pixels(int step) const;
    // Whether something is drawn at a point, in texture coordinates, or a few pixels beside it.
    bool IsDrawnAt(Vector2 point) const;

private:
    Texture();
    Picture PixelsInColour(int step) const;

    const int number;
    std::string name;
    int width = 0;
    int height = 0;
    std::shared_ptr<const VectorPicture> drawing;
    Picture picture;
    bool isGrey = false;
    std::shared_ptr<Texture> grey;
    // A small copy, made when it is first asked what is drawn where.
    mutable Picture rough;
};
