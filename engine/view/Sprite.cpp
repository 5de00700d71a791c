#include "engine/view/Sprite.h"

#include "engine/base/Fields.h"
#include "engine/view/Texture.h"

void Sprite::Fields(FieldVisitor& fields) {
    DataAsset::Fields(fields);
    fields("file", file)("sheet", sheet)("area", area)("pivot", pivot)("pixelsPerUnit", pixelsPerUnit)(
        "border", border)("outline", outline);
}

const std::shared_ptr<Texture>& Sprite::GetTexture() const {
    if (!texture) texture = sheet ? sheet->GetTexture() : Texture::Load(file);
    return texture;
}

void Sprite::Unload() const {
    texture.reset();
    Texture::Unload(file);
}

Vector2 Sprite::Size() const {
    return area.width > 0 ? area.Size() : GetTexture()->Size();
}
Rect Sprite::Part() const {
    return area.width > 0 ? GetTexture()->Part(area) : Rect(0, 0, 1, 1);
}
