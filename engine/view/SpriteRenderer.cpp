#include "engine/view/SpriteRenderer.h"

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Material.h"
#include "engine/view/Sprite.h"
#include "engine/view/Texture.h"

void SpriteRenderer::Fields(FieldVisitor& fields) {
    Renderer::Fields(fields);
    fields("sprite", sprite)("color", color)("flipX", flipX)("flipY", flipY);
}

void SpriteRenderer::Corners(Vector3 (&corners)[4]) const {
    Vector2 size = sprite->Size() / sprite->pixelsPerUnit;
    float left = -sprite->pivot.x * size.x;
    float bottom = -sprite->pivot.y * size.y;
    float right = left + size.x;
    float top = bottom + size.y;
    // Mirrored about the pivot, which stays where it stands.
    if (flipX) {
        left = -left;
        right = -right;
    }
    if (flipY) {
        bottom = -bottom;
        top = -top;
    }
    const Matrix4x4& place = GetObject()->LocalToWorld();
    corners[0] = place.TransformPoint({left, top});
    corners[1] = place.TransformPoint({right, top});
    corners[2] = place.TransformPoint({right, bottom});
    corners[3] = place.TransformPoint({left, bottom});
}

bool SpriteRenderer::IsMetBy(const Ray& ray) const {
    Vector3 scale = GetObject()->Scale();
    if (!sprite || color.a <= 0 || scale.x == 0 || scale.y == 0 || scale.z == 0) return false;
    Vector3 origin = GetObject()->ToLocal(ray.origin);
    Vector3 way = GetObject()->ToLocal(ray.At(1)) - origin;
    if (way.z == 0) return false;
    Vector3 met = origin - way * (origin.z / way.z);
    Vector2 size = sprite->Size() / sprite->pixelsPerUnit;
    float right = (flipX ? -met.x : met.x) / size.x + sprite->pivot.x;
    float up = (flipY ? -met.y : met.y) / size.y + sprite->pivot.y;
    if (right < 0 || right > 1 || up < 0 || up > 1) return false;
    Rect part = sprite->Part();
    return sprite->GetTexture()->IsDrawnAt({part.x + right * part.width, part.y + (1 - up) * part.height});
}

Bounds SpriteRenderer::WorldBounds() const {
    if (!sprite) return Renderer::WorldBounds();
    Vector3 corners[4];
    Corners(corners);
    Bounds bounds(corners[0], {});
    for (const Vector3& corner : corners) bounds.Include(corner);
    return bounds;
}

// The corners on the painter's picture. False when nothing between them is seen.
bool SpriteRenderer::Project(const CameraMath& camera, Vector2 (&points)[4]) const {
    if (!sprite || color.a <= 0) return false;
    Vector3 corners[4];
    Corners(corners);
    camera.ToScreen(corners);
    Vector2 low = camera.screenSize, high;
    for (int i = 0; i < 4; ++i) {
        if (corners[i].z <= 0) return false;
        points[i] = {corners[i].x, camera.screenSize.y - corners[i].y};
        low = Vector2::Min(low, points[i]);
        high = Vector2::Max(high, points[i]);
    }
    return high.x > 0 && low.x < camera.screenSize.x && high.y > 0 && low.y < camera.screenSize.y;
}

bool SpriteRenderer::IsSeenBy(const CameraMath& camera) const {
    Vector2 points[4];
    return Project(camera, points);
}

void SpriteRenderer::Draw(Painter& painter, const CameraMath& camera) {
    Vector2 points[4];
    if (!Project(camera, points)) return;
    const Material& look = Material::OrPlain(material);
    painter.Quad(look.Apply(sprite->GetTexture()), points, color * look.color, sprite->Part(), look.blend);
}
