#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/base/Rect.h"

class Picture;
struct SDL_Rect;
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

    // The sides of a page that the picture fills alone.
    static int SideFor(int length) { return length + 2; }
    // Where the picture came to lie, in texture coordinates; none when it finds no room.
    std::optional<Rect> Add(const Picture& picture);

    // The last frame that showed any of its pictures, and how many of them are still wanted.
    int used = 0;
    int pictures = 0;

private:
    void Copy(const Picture& picture, int left, int top);

    SDL_Texture* pixels = nullptr;
    int width;
    int height;
    // What is still free, in pixels.
    std::vector<SDL_Rect> rooms;
};
