#include "engine/view/TextureStore.h"

#include <SDL.h>

#include <cstdlib>
#include <string>

#include "engine/base/Log.h"
#include "engine/view/Screen.h"
#include "engine/view/Texture.h"

namespace {

constexpr std::int64_t mostBytes = 512 << 20;
// Sharper copies made in one frame: counted in bytes, not in time, so that every run draws the same frames.
constexpr std::int64_t mostBytesAFrame = 1 << 20;

// Premultiplied colours keep soft edges free of dark or bright fringes; the slow renderer can't blend them.
void Premultiply(Picture& picture) {
    for (Pixel& pixel : picture.Pixels()) {
        auto times = [&](int part) { return std::uint8_t((part * pixel.a + 127) / 255); };
        pixel = {times(pixel.r), times(pixel.g), times(pixel.b), pixel.a};
    }
}

}  // namespace

TextureStore::~TextureStore() {
    for (auto& [texture, entry] : entries)
        for (auto& [step, copy] : entry.copies) Free(copy);
    for (Copy& copy : condemned) Free(copy);
}

SDL_Texture* TextureStore::Find(Texture& texture, float scale) {
    Entry& entry = entries[&texture];
    if (entry.texture.expired()) {
        // Another texture may have lived at this address.
        for (auto& [step, copy] : entry.copies) condemned.push_back(copy);
        entry = {texture.weak_from_this(), {}};
    }
    int step = texture.StepFor(scale);
    auto found = entry.copies.find(step);
    // Without a window the one frame that is drawn is all that will be seen.
    bool mayWait = screen.HasWindow() && bytesThisFrame >= mostBytesAFrame;
    if (found == entry.copies.end() && !entry.copies.empty() && mayWait) {
        found = entry.copies.lower_bound(step);
        if (found == entry.copies.end()) --found;
    } else if (found == entry.copies.end()) {
        texture.TakeChanges();
        found = entry.copies.emplace(step, MakeCopy(texture, step)).first;
    } else if (Rect changed = texture.TakeChanges(); changed.width > 0) {
        Picture part =
            texture.Pixels().Cut(int(changed.x), int(changed.y), int(changed.width), int(changed.height));
        if (screen.HasOpenGL()) Premultiply(part);
        SDL_Rect area{int(changed.x), int(changed.y), part.Width(), part.Height()};
        SDL_UpdateTexture(found->second.pixels, &area, part.Pixels().data(),
                          part.Width() * int(sizeof(Pixel)));
    }
    found->second.used = frame;
    return found->second.pixels;
}

TextureStore::Copy TextureStore::MakeCopy(const Texture& texture, int step) {
    Picture picture = texture.Pixels(step);
    if (screen.HasOpenGL()) Premultiply(picture);
    Copy copy;
    copy.pixels = SDL_CreateTexture(screen.Renderer(), SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC,
                                    picture.Width(), picture.Height());
    if (!copy.pixels) {
        Log::Error("Can't draw the picture " + texture.Name() + ": " + SDL_GetError());
        return copy;
    }
    SDL_UpdateTexture(copy.pixels, nullptr, picture.Pixels().data(), picture.Width() * int(sizeof(Pixel)));
    copy.bytes = std::int64_t(picture.Pixels().size_bytes());
    bytes += copy.bytes;
    bytesThisFrame += copy.bytes;
    return copy;
}

void TextureStore::Free(Copy& copy) {
    if (copy.pixels) SDL_DestroyTexture(copy.pixels);
    bytes -= copy.bytes;
    copy = {};
}

void TextureStore::EndFrame() {
    frame++;
    bytesThisFrame = 0;
    for (Copy& copy : condemned) Free(copy);
    condemned.clear();
    bool tooMany = bytes > mostBytes;
    if (!tooMany && frame % 256 != 0) return;
    for (auto entry = entries.begin(); entry != entries.end();) {
        auto& copies = entry->second.copies;
        bool dead = entry->second.texture.expired();
        for (auto copy = copies.begin(); copy != copies.end();) {
            bool drop = dead || (tooMany && copy->second.used < frame - 120);
            if (drop) Free(copy->second);
            copy = drop ? copies.erase(copy) : std::next(copy);
        }
        entry = copies.empty() ? entries.erase(entry) : std::next(entry);
    }
}
