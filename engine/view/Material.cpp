#include "engine/view/Material.h"

#include <unordered_map>

#include "engine/base/Fields.h"
#include "engine/view/Texture.h"

void Material::Fields(FieldVisitor& fields) {
    DataAsset::Fields(fields);
    fields("color", color)("blend", blend)("greyscale", greyscale);
    fields("colorBrightens", colorBrightens)("drawnLate", drawnLate);
}

std::shared_ptr<Texture> Material::Apply(const std::shared_ptr<Texture>& texture) const {
    if (!greyscale || !texture) return texture;
    static std::unordered_map<std::string, std::shared_ptr<Texture>> made;
    std::shared_ptr<Texture>& grey = made[texture->Name()];
    if (!grey) {
        Picture picture = texture->Pixels(texture->StepFor(1));
        for (Pixel& pixel : picture.Pixels()) {
            pixel.r = pixel.g = pixel.b = std::uint8_t((pixel.r * 77 + pixel.g * 150 + pixel.b * 29) >> 8);
        }
        grey = Texture::Make(std::move(picture), texture->Name() + " grey");
    }
    return grey;
}
