#include "sdk/Scripts/Highlighting/CollisionHighlight.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/base/Maths.h"
#include "engine/base/Time.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/MeshRenderer.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Map/MapObject.h"

namespace {

// The texture's quarters: a plain cell, the outer corner of several cells, and a single one. The corner is
// also shown turned, so that each names what the cell's corners show: -x -z, -x +z, +x -z, +x +z.
using CellPicture = std::array<Vector2, 4>;
constexpr CellPicture uvPattern05{{{0.5f, 1}, {1, 1}, {0.5f, 0.5f}, {1, 0.5f}}};
constexpr CellPicture uvPattern00{{{0, 1}, {0.5f, 1}, {0, 0.5f}, {0.5f, 0.5f}}};
constexpr CellPicture uvPattern13{{{0, 0.5f}, {0, 1}, {0.5f, 0.5f}, {0.5f, 1}}};
constexpr CellPicture uvPattern14{{{0.5f, 1}, {0.5f, 0.5f}, {0, 1}, {0, 0.5f}}};
constexpr CellPicture uvPattern15{{{0.5f, 0.5f}, {0, 0.5f}, {0.5f, 1}, {0, 1}}};
constexpr CellPicture uvPattern01{{{0, 0.5f}, {0.5f, 0.5f}, {0, 0}, {0.5f, 0}}};

// Of a cell in the footprint, whose corners are round.
const CellPicture& InFootprint(int x, int z, int width, int depth) {
    if (width == 1 && depth == 1) return uvPattern01;
    bool isLast = x == width - 1, isRight = z == depth - 1;
    if (isLast && isRight) return uvPattern15;
    if (x == 0 && z == 0) return uvPattern00;
    if (isLast && z == 0) return uvPattern14;
    if (x == 0 && isRight) return uvPattern13;
    return uvPattern05;
}

// Of a cell in the ring around it, which is two cells wide and has no corners of its own.
const CellPicture& InRing(int x, int z, int width, int depth) {
    auto isAt = [&](int x1, int z1, int x2, int z2) { return (x == x1 && z == z1) || (x == x2 && z == z2); };
    if (isAt(-1, -2, -2, -1)) return uvPattern00;
    if (isAt(width, -2, width + 1, -1)) return uvPattern14;
    if (isAt(-1, depth + 1, -2, depth)) return uvPattern13;
    if (isAt(width, depth + 1, width + 1, depth)) return uvPattern15;
    return uvPattern05;
}

}  // namespace

void CollisionHighlight::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("normalColor", normalColor)("collisionColor", collisionColor)("bonusColor", bonusColor);
    fields("lerpColorSpeed", lerpColorSpeed);
}

void CollisionHighlight::OnWake() {
    current.TakeLatest(this);
    renderer = GetComponent<MeshRenderer>();
    auto mesh = std::make_shared<Mesh>();
    mesh->parts.resize(1);
    for (int cell = 0; cell < int(cells); ++cell) {
        int x = cell / MaxSize, z = cell % MaxSize, first = cell * 4;
        for (int i = 0; i < 4; ++i) {
            mesh->vertices.push_back({float(x + i / 2), 0, float(z + i % 2)});
        }
        for (int index : {0, 1, 2, 2, 1, 3}) mesh->parts[0].push_back(first + index);
    }
    mesh->uv.resize(cells * 4);
    mesh->colors.resize(cells * 4);
    colors.fill(normalColor.WithAlpha(0));
    targetColors = colors;
    renderer->mesh = mesh;
    renderer->SetEnabled(false);
}

void CollisionHighlight::ShowCollisions(const MapObject* object, const std::vector<GraphNode*>& nodes,
                                        bool bonusNodes) {
    if (object->ObjectType() == MapObject::Type::FreeWalker) return;
    const Vector3& size = object->MapSize();
    int width = int(size.x), depth = int(size.z);
    if (width * depth != int(nodes.size())) return HideCollisions();
    Vector3 place = object->GetObject()->Position();
    float margin = DepthBonusZone;
    GetObject()->SetPosition(
        {place.x - size.x / 2 - margin, GetObject()->Position().y, place.z - size.z / 2 - margin});
    for (int cell = 0; cell < int(cells); ++cell) {
        int x = cell / MaxSize - DepthBonusZone, z = cell % MaxSize - DepthBonusZone;
        Color& color = targetColors[std::size_t(cell)];
        const CellPicture* picture = &uvPattern05;
        bool isCorner = (x == -2 || x == width + 1) && (z == -2 || z == depth + 1);
        if (x >= 0 && z >= 0 && x < width && z < depth) {
            bool isFree = Map::NodeIsAvailable(object, nodes[std::size_t(z + x * depth)]);
            color = isFree ? normalColor : collisionColor;
            if (!bonusNodes) picture = &InFootprint(x, z, width, depth);
        } else if (bonusNodes && x < width + 2 && z < depth + 2 && !isCorner) {
            color = bonusColor;
            picture = &InRing(x, z, width, depth);
        } else {
            color = normalColor.WithAlpha(0);
        }
        std::ranges::copy(*picture, renderer->mesh->uv.begin() + cell * 4);
    }
    renderer->SetEnabled(true);
}

void CollisionHighlight::HideCollisions() {
    for (Color& color : targetColors) color.a = 0;
}

void CollisionHighlight::Update() {
    if (!renderer->IsEnabled()) return;
    bool isSeen = false;
    float share = Maths::ClampToOne(Time::Delta() * lerpColorSpeed);
    for (std::size_t cell = 0; cell < cells; ++cell) {
        colors[cell] = Color::Lerp(colors[cell], targetColors[cell], share);
        isSeen |= colors[cell].a > 0.01f || targetColors[cell].a > 0;
        for (std::size_t i = 0; i < 4; ++i) renderer->mesh->colors[cell * 4 + i] = colors[cell];
    }
    renderer->SetEnabled(isSeen);
}
