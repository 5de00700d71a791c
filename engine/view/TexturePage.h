#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/base/Rect.h"

class Picture;
struct SDL_Renderer;
struct SDL_Texture;

// A texture of the graphics card that pictures share. What lies on one page is drawn in one piece.
class TexturePage {
public:
    TexturePage(SDL_Renderer* renderer, int width, int height);
    ~TexturePage();
    TexturePage(const TexturePage&) = delete;
    TexturePage& operator=(const TexturePage&) = delete;

    SDL_Texture* Pixels() const { return pixels; }
    int Height() const { return height; }
    std::int64_t Bytes() const { return std::int64_t(width) * height * 4; }

    // Where the picture came to lie without its edge of one pixel, in texture coordinates; none when it finds
    // no room.
    std::optional<Rect> Add(const Picture& picture);

    // The last frame that showed any of its pictures, and how many of them are still wanted.
    int used = 0;
    int pictures = 0;

private:
    struct Row {
        int top;
        int height;
        int end = 0;
    };

    Row* RowFor(const Picture& picture);

    SDL_Texture* pixels = nullptr;
    int width;
    int height;
    std::vector<Row> rows;
};
