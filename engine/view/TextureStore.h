#pragma once

#include <cstddef>
#include <map>
#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/base/Rect.h"
#include "engine/view/TexturePage.h"
#include "engine/view/TextureWorkers.h"

class Screen;
class Texture;

// The copies of textures that the graphics card holds, each in the sizes that are being drawn.
class TextureStore {
public:
    struct Copy {
        // None until the frame's copies are completed.
        TexturePage* page = nullptr;
        // The part of the page that it takes, in texture coordinates.
        Rect part;
    };

    // With `mayLag`, a size that is new while another is at hand comes some frames later, so that zooming
    // stays smooth. Otherwise each frame is all that it can be, and every run draws the same ones.
    TextureStore(Screen& screen, bool mayLag);

    // The copy that suits a texture drawn at so many times its authored size. Stays until the frame ends.
    const Copy& Find(const std::shared_ptr<Texture>& texture, float scale);
    // Waits for what is still being drawn, so that all copies of this frame have their pages.
    void Complete();
    // Frees the copies of dead textures, and those long unused when there are too many.
    void EndFrame();

private:
    struct Wish {
        // The frame in which it is to be drawn; never when it is on its way.
        int due;
        // The latest frame that wanted it.
        int last;
    };
    struct Entry {
        std::weak_ptr<Texture> texture;
        std::map<int, Copy> copies;
        // The sizes that lack.
        std::map<int, Wish> wishes;
    };

    void Place(const TextureWorkers::Order& order, std::size_t smallPixels);
    TexturePage* AddPage(int width, int height);

    Screen& screen;
    const bool mayLag;
    TextureWorkers workers;
    // By the textures' numbers.
    std::unordered_map<int, Entry> entries;
    std::vector<TextureWorkers::Order> drawn;
    std::vector<std::unique_ptr<TexturePage>> pages;
    // The page that takes small pictures until it is full.
    TexturePage* open = nullptr;
    int frame = 0;
};
