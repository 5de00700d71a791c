#include "sdk/Scripts/Drawing/TightImage.h"

#include "engine/base/Fields.h"
#include "engine/base/Maths.h"
#include "engine/interface/Image.h"
#include "engine/view/Sprite.h"

void TightImage::Fields(FieldVisitor& fields) {
    MeshEffect::Fields(fields);
    fields("spriteHolder", spriteHolder);
}

void TightImage::ModifyMesh(Mesh& mesh) const {
    const Sprite* sprite = spriteHolder ? spriteHolder->sprite : nullptr;
    if (!sprite || sprite->outline.size() < 3) return;
    const RectangleNode& own = *RectangleNode::Of(GetObject());
    Vector2 size = sprite->Size();
    Rect area = own.GetRect();
    if (spriteHolder->preserveAspect) {
        Vector2 fitted = size * std::min(area.width / size.x, area.height / size.y);
        area = {area.Min() + Vector2::Scale(area.Size() - fitted, own.pivot), fitted};
    }
    Rect part = sprite->Part();
    for (Vector2 point : sprite->outline) {
        float x = Maths::ClampToOne(point.x / size.x), y = Maths::ClampToOne(point.y / size.y);
        mesh.vertices.push_back({{area.x + area.width * x, area.y + area.height * (1 - y)},
                                 {part.x + part.width * x, part.y + part.height * y}});
    }
    for (int corner = 2; corner < int(mesh.vertices.size()); ++corner) {
        mesh.triangles.insert(mesh.triangles.end(), {0, corner - 1, corner});
    }
}
