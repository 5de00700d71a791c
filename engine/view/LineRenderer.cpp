/*
 * Projects a row of points onto the screen and paints the line through them, as separate plain
 * segments or, with a sprite, as one textured strip. Both ways take their points from OnScreen, so
 * they work in pixels with y running down and keep the distance in z. The width becomes pixels
 * only there, by the size of a pixel at the depth concerned.
 */
#include "engine/view/LineRenderer.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Material.h"
#include "engine/view/Sprite.h"

void LineRenderer::Fields(FieldVisitor& fields) {
    Renderer::Fields(fields);
    fields("points", points)("inWorldSpace", inWorldSpace)("width", width)("color", color);
    fields("sprite", sprite)("pictureScale", pictureScale);
}

// In the painter's pixels, with the distance from the camera.
Vector3 LineRenderer::OnScreen(std::size_t index, const CameraMath& camera) const {
    Vector3 point = camera.WorldToScreen(inWorldSpace ? points[index] : GetObject()->ToWorld(points[index]));
    return {point.x, camera.screenSize.y - point.y, point.z};
}

void LineRenderer::Draw(Painter& painter, const CameraMath& camera) {
    if (sprite) return DrawPicture(painter, camera);
    const Material& look = Material::OrPlain(material);
    Vector3 last;
    for (std::size_t i = 0; i < points.size(); ++i) {
        Vector3 point = OnScreen(i, camera);
        // A segment with an end at or behind the camera is left out whole, not cut. The next one
        // is tried again.
        if (i > 0 && last.z > 0 && point.z > 0) {
            painter.Line(Vector2(last), Vector2(point), width / camera.WorldPerPixel((last.z + point.z) / 2),
                         color * look.color, look.blend);
        }
        last = point;
    }
}

void LineRenderer::DrawPicture(Painter& painter, const CameraMath& camera) const {
    struct Joint {
        Vector3 place;
        float way = 0;
    };
    std::vector<Joint> joints;
    for (std::size_t i = 0; i < points.size(); ++i) {
        Joint joint{OnScreen(i, camera)};
        // Here one such point drops the whole picture, since the way along the strip is measured
        // on the screen.
        if (joint.place.z <= 0) return;
        if (i > 0) {
            joint.way =
                joints.back().way + Vector2::Distance(Vector2(joint.place), Vector2(joints.back().place));
        }
        joints.push_back(joint);
    }
    float length = joints.empty() ? 0 : joints.back().way;
    // This also ends lines with fewer than two points, and keeps the divisions by both numbers
    // below from zero.
    if (length <= 0 || pictureScale <= 0) return;
    // The line ends where the picture does.
    float end = length / pictureScale;
    // The first joint has way 0 and `end` is above 0, so a joint found here has one before it.
    // With ways 0, 60, 100 and a scale of 2, `end` is 50: the second joint moves back to 50 and
    // the third goes.
    auto beyond = std::ranges::find_if(joints, [end](const Joint& joint) { return joint.way > end; });
    if (beyond != joints.end()) {
        const Joint& before = *(beyond - 1);
        float share = (end - before.way) / (beyond->way - before.way);
        *beyond = {before.place + (beyond->place - before.place) * share, end};
        joints.erase(beyond + 1, joints.end());
    }
    Rect part = sprite->Part();
    const Material& look = Material::OrPlain(material);
    Color tint = color * look.color;
    std::vector<PaintVertex> vertices;
    std::vector<int> indices;
    for (std::size_t i = 0; i < joints.size(); ++i) {
        const Joint& joint = joints[i];
        // From the joint before to the one after, so neighbouring stretches share their corners at
        // a bend.
        Vector2 along = Vector2(joints[std::min(i + 1, joints.size() - 1)].place) -
                        Vector2(joints[i > 0 ? i - 1 : 0].place);
        along = along.Normalised();
        Vector2 across = Vector2(-along.y, along.x) * (width / camera.WorldPerPixel(joint.place.z) / 2);
        // Rounding must not push this beyond the part's right side. At a scale of 0.5 the last
        // joint gets the part's middle.
        float column = part.x + part.width * std::min(joint.way / length * pictureScale, 1.0f);
        vertices.push_back({Vector2(joint.place) - across, {column, part.y}, tint});
        vertices.push_back({Vector2(joint.place) + across, {column, part.y + part.height}, tint});
        int last = int(vertices.size()) - 1;
        if (i > 0) indices.insert(indices.end(), {last - 3, last - 1, last, last - 3, last, last - 2});
    }
    painter.Triangles(look.Apply(sprite->GetTexture()), vertices, indices, look.blend);
}
