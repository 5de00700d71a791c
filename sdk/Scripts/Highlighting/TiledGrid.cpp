#include "sdk/Scripts/Highlighting/TiledGrid.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/base/Time.h"
#include "engine/view/MeshRenderer.h"
#include "sdk/Scripts/Map/PathGrid.h"

namespace {

constexpr float fadeSpeed = 4;

}  // namespace

void TiledGrid::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("patterns", patterns)("OptimizeCenter", OptimizeCenter);
}

void TiledGrid::OnWake() {
    renderer = GetComponent<MeshRenderer>();
    patterns.resize(PatternCount);
}

void TiledGrid::Apply(const Nodes& nodes) {
    StopRoutines(this);
    next = nullptr;
    renderer->mesh = nodes.empty() ? nullptr : MakeMesh(nodes);
    renderer->color = Color::White();
}

void TiledGrid::ApplySoft(const Nodes& nodes) {
    next = nodes.empty() ? nullptr : MakeMesh(nodes);
    StopRoutines(this);
    StartRoutine(this, Fade(next != nullptr));
}

Routine TiledGrid::Fade(bool isVisible) {
    while (renderer->mesh && renderer->color.a > 0) {
        renderer->color.a = std::max(renderer->color.a - Time::Delta() * fadeSpeed, 0.0f);
        co_await NextFrame();
    }
    renderer->mesh = std::move(next);
    renderer->color = Color::White().WithAlpha(0);
    while (isVisible && renderer->color.a < 1) {
        renderer->color.a = std::min(renderer->color.a + Time::Delta() * fadeSpeed, 1.0f);
        co_await NextFrame();
    }
}

std::shared_ptr<Mesh> TiledGrid::MakeMesh(const Nodes& nodes) const {
    PathGrid::Graph& graph = *PathGrid::Active();
    int width = graph.Width(), depth = graph.Depth();
    // What lies outside of the grid isn't there, and is never joined with anything.
    std::vector<char> isIn(std::size_t(width * depth));
    for (const GraphNode* node : nodes) isIn[std::size_t(node->nodeIndex)] = 1;
    auto isEmpty = [&](int x, int z) {
        return x < 0 || z < 0 || x >= width || z >= depth || !isIn[std::size_t(x + z * width)];
    };
    auto typeOf = [&](int x, int z) {
        int sides = isEmpty(x + 1, z) + 2 * isEmpty(x, z - 1) + 4 * isEmpty(x - 1, z) + 8 * isEmpty(x, z + 1);
        if (sides != 0) return sides;
        if (isEmpty(x - 1, z - 1)) return int(InvCorner270);
        if (isEmpty(x + 1, z - 1)) return int(InvCorner180);
        if (isEmpty(x + 1, z + 1)) return int(InvCorner90);
        if (isEmpty(x - 1, z + 1)) return int(InvCorner0);
        return int(Center);
    };

    auto mesh = std::make_shared<Mesh>();
    mesh->parts.resize(1);
    Vector3 corner =
        graph.Center() - Vector3(float(width) / 2, 0, float(depth) / 2) - GetObject()->Position();
    auto add = [&](int x, int z, int length, int type) {
        const Rect& part = patterns[std::size_t(type)];
        if (part.width == 0) return;
        int first = int(mesh->vertices.size());
        for (int i = 0; i < 4; ++i) {
            int right = i % 2, top = i / 2;
            mesh->vertices.push_back(corner + Vector3(float(x + right * length), 0, float(z + top)));
            mesh->uv.push_back({part.x + part.width * float(right), part.y + part.height * float(top)});
        }
        for (int index : {0, 2, 1, 2, 3, 1}) mesh->parts[0].push_back(first + index);
    };
    for (int z = 0; z < depth; ++z) {
        for (int x = 0; x < width; ++x) {
            if (isEmpty(x, z)) continue;
            int type = typeOf(x, z), length = 1;
            while (OptimizeCenter && type == Center && !isEmpty(x + length, z) &&
                   typeOf(x + length, z) == Center) {
                ++length;
            }
            add(x, z, length, type);
            x += length - 1;
        }
    }
    return mesh;
}
