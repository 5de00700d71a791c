#include "engine/view/Picture.h"

#include <SDL_image.h>

#include <algorithm>
#include <cstring>
#include <fstream>
#include <memory>

#include "engine/base/Log.h"
#include "engine/device/WholeFile.h"

namespace {

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

bool IsJpeg(std::span<const std::uint8_t> bytes) {
    return bytes.size() > 2 && bytes[0] == 0xff && bytes[1] == 0xd8;
}

}  // namespace

Picture::Picture(int width, int height, Pixel fill)
    : width(std::max(width, 0)),
      height(std::max(height, 0)),
      pixels(std::size_t(this->width) * std::size_t(this->height), fill) {}

void Picture::Paste(const Picture& part, int x, int y) {
    int left = std::max(0, -x), right = std::min(part.width, width - x);
    int top = std::max(0, -y), bottom = std::min(part.height, height - y);
    for (int row = top; row < bottom; row++)
        for (int column = left; column < right; column++) At(x + column, y + row) = part.At(column, row);
}

Picture Picture::Cut(int x, int y, int width, int height) const {
    int right = std::min(x + width, this->width), bottom = std::min(y + height, this->height);
    x = std::max(x, 0);
    y = std::max(y, 0);
    Picture result(right - x, bottom - y);
    result.Paste(*this, -x, -y);
    return result;
}

Picture Picture::Resized(int width, int height) const {
    Picture result(width, height);
    if (pixels.empty()) return result;
    float stepX = float(this->width) / width, stepY = float(this->height) / height;
    for (int y = 0; y < height; y++) {
        float top = y * stepY, bottom = std::min(top + stepY, float(this->height));
        for (int x = 0; x < width; x++) {
            float left = x * stepX, right = std::min(left + stepX, float(this->width));
            float red = 0, green = 0, blue = 0, alpha = 0, area = 0;
            for (int row = int(top); row < bottom; row++) {
                float tall = std::min(row + 1.0f, bottom) - std::max(float(row), top);
                for (int column = int(left); column < right; column++) {
                    float part = tall * (std::min(column + 1.0f, right) - std::max(float(column), left));
                    const Pixel& pixel = At(column, row);
                    float weight = part * pixel.a;
                    red += pixel.r * weight;
                    green += pixel.g * weight;
                    blue += pixel.b * weight;
                    alpha += weight;
                    area += part;
                }
            }
            if (alpha > 0)
                result.At(x, y) = {std::uint8_t(red / alpha + 0.5f), std::uint8_t(green / alpha + 0.5f),
                                   std::uint8_t(blue / alpha + 0.5f), std::uint8_t(alpha / area + 0.5f)};
        }
    }
    return result;
}

std::optional<Picture> Picture::Decode(std::span<const std::uint8_t> bytes) {
    std::unique_ptr<SDL_RWops, decltype(&SDL_RWclose)> source(
        SDL_RWFromConstMem(bytes.data(), int(bytes.size())), SDL_RWclose);
    if (!source) return std::nullopt;
    Surface loaded((IsJpeg(bytes) ? IMG_LoadJPG_RW : IMG_LoadPNG_RW)(source.get()), SDL_FreeSurface);
    if (!loaded) return std::nullopt;
    Surface surface(SDL_ConvertSurfaceFormat(loaded.get(), SDL_PIXELFORMAT_RGBA32, 0), SDL_FreeSurface);
    if (!surface) return std::nullopt;
    Picture result(surface->w, surface->h);
    for (int y = 0; y < surface->h; y++)
        std::memcpy(&result.At(0, y),
                    static_cast<char*>(surface->pixels) + std::ptrdiff_t(y) * surface->pitch,
                    std::size_t(surface->w) * sizeof(Pixel));
    return result;
}

std::vector<std::uint8_t> Picture::EncodePng() const {
    Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(const_cast<Pixel*>(pixels.data()), width, height, 32,
                                                       width * int(sizeof(Pixel)), SDL_PIXELFORMAT_RGBA32),
                    SDL_FreeSurface);
    // Never larger than the pixels themselves with a filter byte a row, zlib's small overhead and the chunks.
    std::vector<std::uint8_t> bytes(pixels.size() * sizeof(Pixel) * 11 / 10 + std::size_t(height) + 4096);
    SDL_RWops* target = SDL_RWFromMem(bytes.data(), int(bytes.size()));
    bool written = surface && target && IMG_SavePNG_RW(surface.get(), target, 0) == 0;
    bytes.resize(written ? std::size_t(SDL_RWtell(target)) : 0);
    if (target) SDL_RWclose(target);
    return bytes;
}

std::optional<Picture> Picture::Load(const std::string& path) {
    std::optional<std::string> bytes = WholeFile::Read(path);
    if (!bytes || bytes->empty()) return std::nullopt;
    return Decode({reinterpret_cast<const std::uint8_t*>(bytes->data()), bytes->size()});
}

bool Picture::Save(const std::string& path) const {
    std::vector<std::uint8_t> bytes = EncodePng();
    std::ofstream file(path, std::ios::binary);
    file.write(reinterpret_cast<const char*>(bytes.data()), std::streamsize(bytes.size()));
    file.close();
    if (!bytes.empty() && file) return true;
    Log::Error("Can't write the picture " + path);
    return false;
}
