#include "engine/view/Texture.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <utility>

#include "engine/base/Log.h"
#include "engine/view/VectorPicture.h"

namespace {

// Longest side of a drawing's pixels: larger than any screen it is likely to fill.
constexpr float longestSide = 2048;

Picture Checker() {
    Picture result(64, 64, {255, 0, 255, 255});
    for (int y = 0; y < 64; y++)
        for (int x = 0; x < 64; x++)
            if ((x / 16 + y / 16) % 2) result.At(x, y) = {40, 0, 40, 255};
    return result;
}

std::map<std::string, std::shared_ptr<Texture>> loaded;

int NextNumber() {
    static int last = 0;
    return ++last;
}

}  // namespace

Texture::Texture() : number(NextNumber()) {}
Texture::~Texture() = default;

void Texture::Unload(const std::string& path) {
    loaded.erase(path);
}

std::shared_ptr<Texture> Texture::Load(const std::string& path) {
    std::shared_ptr<Texture>& texture = loaded[path];
    if (texture) return texture;
    if (path.ends_with(".svg")) {
        if (auto drawing = VectorPicture::Load(path)) {
            texture.reset(new Texture);
            texture->name = path;
            texture->width = std::max(1, int(std::lround(drawing->Size().x)));
            texture->height = std::max(1, int(std::lround(drawing->Size().y)));
            texture->drawing = std::move(drawing);
            return texture;
        }
    } else if (auto picture = Picture::Load(path)) {
        return texture = Make(std::move(*picture), path);
    }
    Log::Error("Can't read the picture " + path);
    return texture = Make(Checker(), path);
}

std::shared_ptr<Texture> Texture::Make(Picture picture, std::string name) {
    std::shared_ptr<Texture> texture(new Texture);
    texture->name = std::move(name);
    texture->width = picture.Width();
    texture->height = picture.Height();
    texture->picture = std::move(picture);
    return texture;
}

const std::shared_ptr<Texture>& Texture::Grey() {
    if (!grey) {
        grey.reset(new Texture);
        grey->name = name + " grey";
        grey->width = width;
        grey->height = height;
        grey->drawing = drawing;
        grey->picture = picture;
        grey->isGrey = true;
    }
    return grey;
}

Rect Texture::Part(const Rect& pixels) const {
    return {pixels.x / width, pixels.y / height, pixels.width / width, pixels.height / height};
}

int Texture::StepFor(float scale) const {
    // A hair below the next step still counts as that size.
    int step = int(std::ceil(2 * std::log2(std::max(scale, 1e-3f)) - 0.05f));
    auto smallest = [this](float side) {
        return -int(2 * std::log2(std::max(1.0f, float(std::min(width, height)) / side)));
    };
    if (drawing) {
        int largest = int(std::floor(2 * std::log2(longestSide / std::max(width, height))));
        return std::clamp(step, std::min(smallest(4), largest), largest);
    }
    // Pixels shrink cleanly by whole halves only and gain nothing from growing. Letters stay as they are.
    return std::max(std::min(step, 0) / 2, smallest(16) / 2) * 2;
}

Picture Texture::Pixels(int step) const {
    Picture result = PixelsInColour(step);
    if (!isGrey) return result;
    for (Pixel& pixel : result.Pixels()) {
        pixel.r = pixel.g = pixel.b = std::uint8_t((pixel.r * 77 + pixel.g * 150 + pixel.b * 29) >> 8);
    }
    return result;
}

bool Texture::IsDrawnAt(Vector2 point) const {
    if (rough.Width() == 0) rough = Pixels(StepFor(0.25f));
    int left = int(std::floor(point.x * float(rough.Width()))) - 1;
    int top = int(std::floor(point.y * float(rough.Height()))) - 1;
    Picture around = rough.Cut(left, top, 3, 3);
    return std::ranges::any_of(around.Pixels(), [](const Pixel& pixel) { return pixel.a >= 64; });
}

Picture Texture::PixelsInColour(int step) const {
    if (!drawing && step == 0) return picture;
    float scale = std::exp2(step / 2.0f);
    int targetWidth = std::max(1, int(std::lround(width * scale)));
    int targetHeight = std::max(1, int(std::lround(height * scale)));
    return drawing ? drawing->Draw(targetWidth, targetHeight) : picture.Resized(targetWidth, targetHeight);
}
