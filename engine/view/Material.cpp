/*
 * Gives renderers a material to work with even when none is set, and greys textures on request.
 */
#include "engine/view/Material.h"

#include "engine/base/ClassInfo.h"
#include "engine/base/Fields.h"
#include "engine/view/Texture.h"

const Material& Material::OrPlain(const Material* material) {
    // Made at the first call; later calls share it.
    static const Material& plain = *Create<Material>();
    return material ? *material : plain;
}

void Material::Fields(FieldVisitor& fields) {
    DataAsset::Fields(fields);
    fields("color", color)("blend", blend)("greyscale", greyscale);
    fields("colorBrightens", colorBrightens)("drawnLate", drawnLate);
}

std::shared_ptr<Texture> Material::Apply(const std::shared_ptr<Texture>& texture) const {
    // No texture stays none, so plain colours are not greyed.
    return greyscale && texture ? texture->Grey() : texture;
}
