#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <unordered_map>
#include <vector>

class Screen;
class Texture;
struct SDL_Texture;

// The copies of textures that the graphics card holds, each in the sizes that are being drawn.
class TextureStore {
public:
    explicit TextureStore(Screen& screen) : screen(screen) {}
    ~TextureStore();

    // The copy that suits a texture drawn at so many times its authored size. A size that is new while
    // another is at hand may come some frames later, so that zooming stays smooth.
    SDL_Texture* Find(Texture& texture, float scale);
    // Frees the copies of dead textures, and those long unused when there are too many.
    void EndFrame();

private:
    struct Copy {
        SDL_Texture* pixels = nullptr;
        std::int64_t bytes = 0;
        int used = 0;
    };
    struct Entry {
        std::weak_ptr<Texture> texture;
        std::map<int, Copy> copies;
    };

    Copy MakeCopy(const Texture& texture, int step);
    void Free(Copy& copy);

    Screen& screen;
    std::unordered_map<const Texture*, Entry> entries;
    // What was drawn with them may still wait to be handed over.
    std::vector<Copy> condemned;
    std::int64_t bytes = 0;
    std::int64_t bytesThisFrame = 0;
    int frame = 0;
};
