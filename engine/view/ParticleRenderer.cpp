#include "engine/view/ParticleRenderer.h"

#include <cmath>
#include <vector>

#include "engine/base/Fields.h"
#include "engine/base/Maths.h"
#include "engine/motion/ParticleEffect.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Material.h"
#include "engine/view/Sprite.h"

void ParticleRenderer::Fields(FieldVisitor& fields) {
    Renderer::Fields(fields);
    fields("sprite", sprite);
}

void ParticleRenderer::OnWake() {
    effect = GetComponent<ParticleEffect>();
}

void ParticleRenderer::Draw(Painter& painter, const CameraMath& camera) {
    if (!sprite || !effect || effect->ParticleCount() == 0) return;
    const Matrix4x4& place = GetObject()->LocalToWorld();
    float scale = effect->inWorld ? 1 : GetObject()->Scale().x;
    const Material& look = Material::OrPlain(material);
    Vector2 size = sprite->Size();
    Vector2 shape = size / size.x;
    Rect part = sprite->Part();
    Vector2 low = part.Min(), high = part.Max();

    // All in one piece, for they share their picture.
    static std::vector<PaintVertex> vertices;
    static std::vector<int> indices;
    vertices.clear();
    indices.clear();
    for (const Particle& particle : effect->Particles()) {
        Vector3 middle = camera.WorldToScreen(effect->inWorld ? particle.position
                                                              : place.TransformPoint(particle.position));
        Color color = effect->ColorOf(particle) * look.color;
        if (middle.z <= 0 || color.a <= 0) continue;
        float half = effect->SizeOf(particle) * scale / camera.WorldPerPixel(middle.z) / 2;
        float angle = particle.rotation * Maths::RadiansPerDegree;
        Vector2 right = Vector2(std::cos(angle), -std::sin(angle)) * (half * shape.x);
        Vector2 down = Vector2(std::sin(angle), std::cos(angle)) * (half * shape.y);
        Vector2 point(middle.x, camera.screenSize.y - middle.y);
        int first = int(vertices.size());
        vertices.push_back({point - right - down, low, color});
        vertices.push_back({point + right - down, {high.x, low.y}, color});
        vertices.push_back({point + right + down, high, color});
        vertices.push_back({point - right + down, {low.x, high.y}, color});
        for (int corner : {0, 1, 2, 0, 2, 3}) indices.push_back(first + corner);
    }
    if (indices.empty()) return;
    painter.Triangles(look.Apply(sprite->GetTexture()), vertices, indices, look.blend);
}
