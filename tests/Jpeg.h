/*
 * Encodes a picture as JPEG at quality 90 in memory and returns the bytes that were written.
 */
#pragma once

#include <SDL_image.h>

#include <string>

#include "engine/view/Picture.h"

// The game itself only reads this format.
inline std::string Jpeg(const Picture& picture) {
    // SDL_RWFromMem can't grow its buffer, so this size is a ceiling: the raw pixels and 4096
    // bytes more.
    std::string bytes(picture.Pixels().size_bytes() + 4096, '\0');
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(
        const_cast<Pixel*>(picture.Pixels().data()), picture.Width(), picture.Height(), 32,
        picture.Width() * int(sizeof(Pixel)), SDL_PIXELFORMAT_RGBA32);
    SDL_RWops* target = SDL_RWFromMem(bytes.data(), int(bytes.size()));
    IMG_SaveJPG_RW(surface, target, 0, 90);
    bytes.resize(std::size_t(SDL_RWtell(target)));
    SDL_RWclose(target);
    SDL_FreeSurface(surface);
    return bytes;
}
