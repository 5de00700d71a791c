#include "sdk/Scripts/Map/Road/RoadBase.h"

#include <algorithm>
#include <utility>

#include "engine/base/Fields.h"
#include "engine/base/Numbers.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/MeshRenderer.h"
#include "sdk/Scripts/Drawing/SpriteTools.h"

void RoadBase::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("CellWidth", CellWidth)("CellHeight", CellHeight)("InitPoints", InitPoints)("Settings", Settings);
    fields("BareCorner", BareCorner);
}

// ---- Cells ----

std::string RoadBase::PointAddress(Vector2 point) {
    return std::to_string(Truncate(point.x)) + "_" + std::to_string(Truncate(point.y));
}

void RoadBase::AddPoint(const SharedRoadPoint& cell) {
    if (cell) Points[PointAddress(cell->Point)] = cell;
}

void RoadBase::RemovePoint(const SharedRoadPoint& cell) {
    if (cell) Points.erase(PointAddress(cell->Point));
}

void RoadBase::Init(const std::vector<RoadPoint>& cells) {
    Points.clear();
    for (const RoadPoint& cell : cells) {
        auto own = std::make_shared<RoadPoint>(cell);
        own->Road = this;
        AddPoint(own);
    }
}

void RoadBase::Init(const std::vector<Vector2>& points) {
    Points.clear();
    for (Vector2 point : points) AddPoint(std::make_shared<RoadPoint>(point, this));
}

RoadPointType RoadBase::Neighbours(const RoadPoint& cell) const {
    const Vector2 sides[] = {{CellWidth, 0}, {-CellWidth, 0}, {0, -CellHeight}, {0, CellHeight}};
    int sum = 0;
    for (int i = 0; i < 4; ++i) sum += HavePoint(cell.Point + sides[i]) << i;
    return RoadPointType(sum);
}

bool RoadBase::HaveNeiberhoods(const RoadPoint& cell) const {
    return Neighbours(cell) != RoadPointType::None;
}

// ---- The picture ----

void RoadBase::ReCalPointTypes() {
    for (auto& [address, cell] : Points) {
        if (cell->Type != RoadPointType::CrossRailway) cell->Type = Neighbours(*cell);
    }
}

const RoadPointSettings* RoadBase::GetPointSetting(const std::vector<RoadPointSettings>& settings,
                                                   const RoadPoint& cell) {
    auto own = std::ranges::find(settings, cell.Type, &RoadPointSettings::Type);
    if (own != settings.end()) return &*own;
    return settings.empty() ? nullptr : &settings.front();
}

void RoadBase::ReBuild(bool autoUpdateTypes, const std::vector<RoadPointSettings>& settings) {
    Settings = settings;
    ReBuild(autoUpdateTypes);
}

void RoadBase::ReBuild(bool autoUpdateTypes) {
    if (!_mesh) {
        _mesh = std::make_shared<Mesh>();
        if (auto renderer = GetComponent<MeshRenderer>()) renderer->mesh = _mesh;
    }
    *_mesh = {};
    _mesh->parts.resize(1);
    if (autoUpdateTypes) ReCalPointTypes();
    for (auto& [address, cell] : Points) AddToMesh(*cell);
    if (BareCorner <= 0) return;
    for (auto& [address, cell] : Points) FillCorner(*cell);
}

void RoadBase::AddQuad(const Rect& place, std::span<const Vector2, 4> uv) {
    Vector2 low = place.Min(), high = place.Max();
    int first = int(_mesh->vertices.size());
    for (Vector2 corner : {low, {high.x, low.y}, high, {low.x, high.y}}) {
        _mesh->vertices.push_back({corner.x, 0, corner.y});
    }
    for (int index : {2, 1, 0, 0, 3, 2}) _mesh->parts[0].push_back(first + index);
    _mesh->uv.insert(_mesh->uv.end(), uv.begin(), uv.end());
}

// Pictures tell of four neighbours only. Where four cells meet, each would leave its corner bare, and a hole
// in the middle.
void RoadBase::FillCorner(const RoadPoint& cell) {
    Vector2 across(CellWidth, 0), up(0, CellHeight);
    if (!HavePoint(cell.Point + across) || !HavePoint(cell.Point + up) ||
        !HavePoint(cell.Point + across + up))
        return;
    RoadPoint crossing = cell;
    crossing.Type = RoadPointType::Cross4;
    const RoadPointSettings* look = GetPointSetting(Settings, crossing);
    if (!look) return;
    // The middle of a crossing.
    auto middle = [this](Vector2 center, Vector2 size) {
        return Rect(center - size * BareCorner, size * (2 * BareCorner));
    };
    Rect whole = SpriteTools::UVs(look->sprite, {});
    Rect part = middle(whole.Center(), whole.Size());
    const Vector2 uv[] = {part.Min(), {part.Max().x, part.Min().y}, part.Max(), {part.Min().x, part.Max().y}};
    AddQuad(middle(cell.Point + (across + up) / 2, across + up), uv);
}

void RoadBase::AddToMesh(const RoadPoint& cell) {
    Rect part;
    const RoadPointSettings* look = GetPointSetting(Settings, cell);
    // Half a pixel less, or the neighbours on the sheet would show at the edges.
    if (look) part = SpriteTools::UVs(look->sprite, {0.5f, 0.5f});
    const Vector2 corners[] = {
        part.Min(), {part.Max().x, part.Min().y}, part.Max(), {part.Min().x, part.Max().y}};
    int turn = !look ? 0 : look->rotateRight ? 3 : look->rotateLeft ? 1 : 0;
    Vector2 uv[4];
    for (int i = 0; i < 4; ++i) uv[i] = corners[(i + turn) % 4];
    if (look && look->flipX) {
        std::swap(uv[0], uv[1]);
        std::swap(uv[2], uv[3]);
    }
    if (look && look->flipY) {
        std::swap(uv[0], uv[3]);
        std::swap(uv[1], uv[2]);
    }
    AddQuad(cell.GetPointRect(), uv);
}

void RoadBase::ShowOneCell(const RoadBase* network) {
    Init(std::vector<Vector2>{{}});
    if (network) ReBuild(true, network->Settings);
}
