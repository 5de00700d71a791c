#include "sdk/Scripts/Map/MapSimple.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Fields.h"
#include "engine/base/Maths.h"
#include "engine/base/Numbers.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Camera.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Map/MapObject.h"
#include "sdk/Scripts/Map/PathGrid.h"

namespace {

// Over the ground, away from the camera.
const Vector3 AwayVector(-0.70710677f, 0, -0.70710677f);

// Cells beyond the far edges of the ground, before which the tops of what stands there are seen.
constexpr int skyline = 8;

}  // namespace

// ---- One cell ----

void MapSimple::Node::Add(IMapObject* object, int priority, MapSimple::CollisionChecker checker) {
    auto distance = [](const IMapObject* one) {
        return Vector3::Dot(one->GetSceneObject()->Position(), AwayVector);
    };
    auto place = std::ranges::find_if(Objects, [&](const NodeElement& other) {
        return other.Priority < priority ||
               (other.Priority == priority && distance(other.Object) > distance(object));
    });
    Objects.insert(place, {object, priority, std::move(checker)});
}

void MapSimple::Node::Remove(const IMapObject* object) {
    for (std::size_t i = Objects.size(); i-- > 0;) {
        if (Objects[i].Object != object) continue;
        Objects.erase(Objects.begin() + std::ptrdiff_t(i));
        return;
    }
}

bool MapSimple::Node::IsHit(const NodeElement& element, const Vector3& point) {
    return element.Object->IsClickable() && (!element.CollisionChecker || (*element.CollisionChecker)(point));
}

IMapObject* MapSimple::Node::GetObject(const Vector3& point, int depth) const {
    for (std::size_t i = std::size_t(std::max(depth, 0)); i < Objects.size(); ++i) {
        if (IsHit(Objects[i], point)) return Objects[i].Object;
    }
    return nullptr;
}

std::vector<IMapObject*> MapSimple::Node::GetObjects(const Vector3& point, int depth) const {
    std::vector<IMapObject*> found;
    for (std::size_t i = std::size_t(std::max(depth, 0)); i < Objects.size(); ++i) {
        if (IsHit(Objects[i], point)) found.push_back(Objects[i].Object);
    }
    return found;
}

// ---- The grid ----

void MapSimple::InitStatics() {
    Map::OnApplyNavArea.Add([](MapObject* object) {
        if (current) current->ObjectPut(object);
    });
    MapObject::OnRemove.Add([](MapObject* object) {
        if (current) current->ObjectRemove(object);
    });
}

void MapSimple::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("HalfGrid", HalfGrid);
}

void MapSimple::OnWake() {
    current.TakeLatest(this);
}

void MapSimple::Start() {
    if (PathGrid::Graph* graph = PathGrid::Active()) {
        mapWidth = graph->Width();
        mapHeight = graph->Depth();
        sceneBounds = Bounds(graph->Center() - HalfGrid, {float(mapWidth), 2, float(mapHeight)});
    }
    mapGrid.resize(std::size_t(mapWidth + skyline) * std::size_t(mapHeight + skyline));
    // The steeper the camera looks down, the less ground an object hides behind it.
    if (Camera* camera = Camera::Main()) {
        float pitch = camera->GetObject()->Rotation().EulerAngles().x * Maths::RadiansPerDegree;
        cameraXKoef = std::tan(pitch);
        heightPerCell = cameraXKoef * 1.4142135f;
    }
}

MapSimple::Point MapSimple::World2Map(const Vector3& point) const {
    // A damaged record may put something so far out that the cells around it have no numbers.
    constexpr float outermost = 1e6f;
    Vector3 local = point - sceneBounds.Min();
    return {RoundEven(std::clamp(local.x, -outermost, outermost)),
            RoundEven(std::clamp(local.z, -outermost, outermost))};
}

Vector3 MapSimple::Map2World(Point point) const {
    Vector3 corner = sceneBounds.Min();
    return {corner.x + float(point.X), 0, corner.z + float(point.Y)};
}

MapSimple::Node* MapSimple::Item(Point point, bool createOnNull) {
    int x = point.X + skyline, y = point.Y + skyline;
    int width = mapWidth + skyline, height = mapHeight + skyline;
    if (x < 0 || y < 0 || x >= width || y >= height || mapGrid.empty()) return nullptr;
    std::unique_ptr<Node>& node = mapGrid[std::size_t(x + y * width)];
    if (!node && createOnNull) node = std::make_unique<Node>();
    return node.get();
}

IMapObject* MapSimple::GetObject(const Vector3& point, int depth) {
    Node* node = Item(World2Map(point));
    return node ? node->GetObject(point, depth) : nullptr;
}

std::vector<IMapObject*> MapSimple::GetObjects(const Vector3& point, int depth) {
    Node* node = Item(World2Map(point));
    return node ? node->GetObjects(point, depth) : std::vector<IMapObject*>();
}

// ---- Objects ----

void MapSimple::SetNode(IMapObject* object, Point point, int priority, const CollisionChecker& checker) {
    Node* node = Item(point, true);
    if (!node) return;
    node->Add(object, priority, checker);
    nodeLinks[object].push_back(node);
}

void MapSimple::ObjectAdd(IMapObject* object, int baseDepth) {
    if (!object || object->IsDynamic()) return;
    Vector3 place = object->GetSceneObject()->Position();
    Vector3 size = object->Size();
    Vector3 half(size.x * 0.495f, 0, size.z * 0.495f);
    float shadow = size.y / cameraXKoef;
    auto checker = std::make_shared<const std::function<bool(const Vector3&)>>([=](const Vector3& point) {
        float along = Maths::Clamp(Vector3::Dot(point - place, AwayVector), 0.0f, shadow);
        Vector3 from = place + AwayVector * along - point;
        return std::abs(from.x) <= half.x && std::abs(from.z) <= half.z;
    });
    Point low = World2Map(place - half), high = World2Map(place + half);
    for (int x = high.X; x >= low.X; --x) {
        for (int y = high.Y; y >= low.Y; --y) SetNode(object, {x, y}, baseDepth, nullptr);
    }
    // Each step up hides the outline one cell further away along the diagonal.
    float f = std::fmod(1 - size.x, 1.0f), g = std::fmod(1 - size.z, 1.0f);
    int steps = RoundUp((size.y - cameraXKoef * std::sqrt(f * f + g * g) / 2) / heightPerCell);
    steps = std::min(steps, mapWidth + mapHeight);
    for (int i = 1; i <= steps; ++i) {
        int depth = baseDepth + i;
        for (int x = high.X - i + 1; x >= low.X - i + 1; --x) SetNode(object, {x, low.Y - i}, depth, checker);
        for (int y = high.Y - i + 1; y >= low.Y - i + 1; --y) SetNode(object, {low.X - i, y}, depth, checker);
        SetNode(object, {low.X - i, low.Y - i}, depth, i == steps ? checker : nullptr);
    }
}

void MapSimple::ObjectAdd(IMapObject* object, const Vector3& point, int depth) {
    if (object) SetNode(object, World2Map(point), depth, nullptr);
}

void MapSimple::Unlink(const IMapObject* object) {
    auto links = nodeLinks.find(object);
    if (links == nodeLinks.end()) return;
    for (Node* node : links->second) node->Remove(object);
    links->second.clear();
}

void MapSimple::ObjectPut(IMapObject* object, int baseDepth) {
    if (!object) return;
    Unlink(object);
    ObjectAdd(object, baseDepth);
}

void MapSimple::ObjectPut(IMapObject* object, const Vector3& point, int depth) {
    if (!object) return;
    Unlink(object);
    ObjectAdd(object, point, depth);
}

void MapSimple::ObjectRemove(IMapObject* object) {
    Unlink(object);
    nodeLinks.erase(object);
}

// ---- Areas ----

void MapSimple::AreaSet(const Bounds& box, int index) {
    Point low = World2Map(box.Min()), high = World2Map(box.Max());
    for (int x = std::min(high.X, mapWidth - 1); x >= std::max(low.X, 0); --x) {
        for (int y = std::min(high.Y, mapHeight - 1); y >= std::max(low.Y, 0); --y) SetArea({x, y}, index);
    }
}

void MapSimple::SetArea(Point point, int index) {
    if (Node* node = Item(point, true)) node->AreaIndex = index;
}

int MapSimple::AreaGet(const Vector3& point) {
    Node* node = Item(World2Map(point));
    return node ? node->AreaIndex : -1;
}
