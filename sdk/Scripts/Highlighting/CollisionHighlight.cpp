#include "sdk/Scripts/Highlighting/CollisionHighlight.h"

#include "engine/base/Fields.h"
#include "engine/base/Maths.h"
#include "engine/base/Time.h"
#include "engine/view/MeshRenderer.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Map/MapObject.h"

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
            mesh->vertices.push_back({float(x + i % 2), 0, float(z + i / 2)});
            mesh->uv.push_back({float(i % 2), float(i / 2)});
        }
        for (int index : {0, 2, 1, 2, 3, 1}) mesh->parts[0].push_back(first + index);
    }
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
        bool isCorner = (x == -2 || x == width + 1) && (z == -2 || z == depth + 1);
        if (x >= 0 && z >= 0 && x < width && z < depth) {
            bool isFree = Map::NodeIsAvailable(object, nodes[std::size_t(z + x * depth)]);
            color = isFree ? normalColor : collisionColor;
        } else if (bonusNodes && x < width + 2 && z < depth + 2 && !isCorner) {
            color = bonusColor;
        } else {
            color = normalColor.WithAlpha(0);
        }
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
