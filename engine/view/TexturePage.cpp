#include "engine/view/TexturePage.h"

#include <SDL.h>

#include <string>

#include "engine/base/Log.h"
#include "engine/view/Picture.h"

TexturePage::TexturePage(SDL_Renderer* renderer, int width, int height) : width(width), height(height) {
    pixels = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, width, height);
    if (!pixels) Log::Error(std::string("Can't draw pictures: ") + SDL_GetError());
}

TexturePage::~TexturePage() {
    if (pixels) SDL_DestroyTexture(pixels);
}

// The lowest row that is high enough, but not for something much lower than it.
TexturePage::Row* TexturePage::RowFor(const Picture& picture) {
    Row* best = nullptr;
    for (Row& row : rows) {
        bool fits = row.height >= picture.Height() && row.end + picture.Width() <= width;
        bool isFilled = picture.Height() * 4 >= row.height * 3;
        if (fits && isFilled && (!best || row.height < best->height)) best = &row;
    }
    if (best) return best;
    int top = rows.empty() ? 0 : rows.back().top + rows.back().height;
    if (picture.Width() > width || top + picture.Height() > height) return nullptr;
    return &rows.emplace_back(Row{top, picture.Height()});
}

std::optional<Rect> TexturePage::Add(const Picture& picture) {
    Row* row = RowFor(picture);
    if (!row) return std::nullopt;
    SDL_Rect area{row->end, row->top, picture.Width(), picture.Height()};
    if (pixels) {
        SDL_UpdateTexture(pixels, &area, picture.Pixels().data(), picture.Width() * int(sizeof(Pixel)));
    }
    row->end += picture.Width();
    return Rect(float(area.x + 1) / float(width), float(area.y + 1) / float(height),
                float(area.w - 2) / float(width), float(area.h - 2) / float(height));
}
