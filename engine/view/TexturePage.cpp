#include "engine/view/TexturePage.h"

#include <SDL.h>

#include <algorithm>
#include <array>
#include <string>

#include "engine/base/Log.h"
#include "engine/view/Picture.h"

TexturePage::TexturePage(SDL_Renderer* renderer, int width, int height)
    : width(width), height(height), rooms{{0, 0, width, height}} {
    pixels = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, width, height);
    if (!pixels) Log::Error(std::string("Can't draw pictures: ") + SDL_GetError());
}

TexturePage::~TexturePage() {
    if (pixels) SDL_DestroyTexture(pixels);
}

std::optional<Rect> TexturePage::Add(const Picture& picture) {
    int fullWidth = SideFor(picture.Width()), fullHeight = SideFor(picture.Height());
    // The room that it fills best in one direction.
    int least = std::max(width, height) + 1;
    auto best = rooms.end();
    for (auto room = rooms.begin(); room != rooms.end(); ++room) {
        int rest = std::min(room->w - fullWidth, room->h - fullHeight);
        if (rest >= 0 && rest < least) least = rest, best = room;
    }
    if (best == rooms.end()) return std::nullopt;
    SDL_Rect room = *best;
    rooms.erase(best);
    // What is left beside it and below it, cut so that the larger one stays as large as can be.
    SDL_Rect beside{room.x + fullWidth, room.y, room.w - fullWidth, fullHeight};
    SDL_Rect below{room.x, room.y + fullHeight, room.w, room.h - fullHeight};
    if (beside.w > below.h) beside.h = room.h, below.w = fullWidth;
    if (beside.w > 0) rooms.push_back(beside);
    if (below.h > 0) rooms.push_back(below);
    if (pixels) Copy(picture, room.x, room.y);
    return Rect(float(room.x + 1) / float(width), float(room.y + 1) / float(height),
                float(picture.Width()) / float(width), float(picture.Height()) / float(height));
}

// With its outermost pixels once more all around, for a soft edge takes in a part of what lies beside it.
void TexturePage::Copy(const Picture& picture, int left, int top) {
    struct Strip {
        int from, length, to;
    };
    auto strips = [](int length) {
        return std::array{Strip{0, 1, 0}, Strip{0, length, 1}, Strip{length - 1, 1, length + 1}};
    };
    for (const Strip& row : strips(picture.Height())) {
        for (const Strip& column : strips(picture.Width())) {
            SDL_Rect area{left + column.to, top + row.to, column.length, row.length};
            SDL_UpdateTexture(pixels, &area, &picture.At(column.from, row.from),
                              picture.Width() * int(sizeof(Pixel)));
        }
    }
}
