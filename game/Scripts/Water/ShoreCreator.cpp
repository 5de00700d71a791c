#include "game/Scripts/Water/ShoreCreator.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/MeshRenderer.h"
#include "engine/world/MeshSurfaces.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"

namespace {

constexpr std::size_t mostLines = 100;
constexpr int longestLine = 1000;
// How deep the sea is where there is no ground.
constexpr float deepest = 100;

float areaTriangle(const Vector3& a, const Vector3& b, const Vector3& c) {
    return Vector3::Cross(b - a, c - a).Length() / 2;
}

}  // namespace

void ShoreCreator::Fields(FieldVisitor& fields) {
    ContentTool::Fields(fields);
    fields("mainTerrain", mainTerrain)("threshold", threshold)("neighbourhood", neighbourhood);
    fields("meshResolution", meshResolution)("scaling", scaling);
}

void ShoreCreator::Generate() {
    SceneObject* water = GetObject();
    while (SceneObject* old = water->FindDescendant("shore")) DestroyNow(old);
    height = water->Position().y;
    SampleTerrain();
    FindShore();
    BuildStrip();
    for (const Line& line : FindLines()) line.isHidden ? HideLine(line) : TextureLine(line);

    auto* shore = Create<SceneObject>("shore");
    shore->SetParent(water, Keep::World);
    shoreLine = shore->AddComponent<MeshRenderer>();
    Ref<MeshRenderer> surface = GetComponent<MeshRenderer>();
    shoreLine->material = surface->material;
    shoreLine->textures = surface->textures;
    shoreLine->sortingLayer = surface->sortingLayer;
    // Nothing but its order keeps it above the water.
    shoreLine->sortingOrder = surface->sortingOrder + 1;
    shoreLine->mesh = std::make_shared<Mesh>(std::move(strip));
}

// ---- The ground ----

void ShoreCreator::SampleTerrain() {
    Bounds area = GetComponent<MeshRenderer>()->WorldBounds();
    Vector3 corner = area.Min(), size = area.Size();
    float aspect = size.x / size.z;
    int columns = std::max(2, aspect < 1 ? RoundEven(meshResolution * aspect) : meshResolution);
    int rows = std::max(2, aspect > 1 ? RoundEven(meshResolution / aspect) : meshResolution);
    MeshSurfaces ground(1 << mainTerrain->layer);
    vertices.clear();
    myTriangles.clear();
    for (int i = 0; i < columns; ++i) {
        for (int k = 0; k < rows; ++k) {
            Vector3 point(corner.x + size.x * float(i) / float(columns - 1), height - deepest,
                          corner.z + size.z * float(k) / float(rows - 1));
            std::optional<Vector3> hit = ground.Hit(Ray({point.x, 10000, point.z}, Vector3::Down()), 20000);
            if (hit) point.y = std::max(point.y, hit->y);
            vertices.push_back(point);
            if (i < columns - 1 && k < rows - 1) AddCell(i, k, columns, rows);
        }
    }
}

// Two triangles between four samples.
void ShoreCreator::AddCell(int i, int k, int columns, int rows) {
    int near = i * rows + k, far = near + rows;
    int index = int(myTriangles.size());
    Triangle first{.idx = index, .v1 = near + 1, .v2 = far, .v3 = near};
    if (k > 0) first.neighbours.push_back(index - 1);
    first.neighbours.push_back(index + 1);
    if (i > 0) first.neighbours.push_back(index - 2 * rows + 3);
    Triangle second{.idx = index + 1, .v1 = near + 1, .v2 = far + 1, .v3 = far};
    second.neighbours.push_back(index);
    if (k < rows - 2) second.neighbours.push_back(index + 2);
    if (i < columns - 2) second.neighbours.push_back(index + 2 * rows - 2);
    myTriangles.push_back(std::move(first));
    myTriangles.push_back(std::move(second));
}

// ---- The water's edge ----

void ShoreCreator::FindShore() {
    shoreTriangles.clear();
    for (Triangle& triangle : myTriangles) {
        int wet = IsUnderWater(triangle.v1) + IsUnderWater(triangle.v2) + IsUnderWater(triangle.v3);
        triangle.shore = wet == 1 || wet == 2;
        if (!triangle.shore) continue;
        shoreTriangles.push_back(triangle.idx);
        PlaceShorePoints(triangle);
    }
    // Each sees those before it evened out already.
    for (int index : shoreTriangles) SmoothDirection(At(index));
}

void ShoreCreator::PlaceShorePoints(Triangle& triangle) const {
    // The corner that is alone on its side of the water's edge comes first.
    int corners[] = {triangle.v1, triangle.v2, triangle.v3};
    while (IsUnderWater(corners[1]) != IsUnderWater(corners[2])) {
        std::rotate(std::begin(corners), std::begin(corners) + 1, std::end(corners));
    }
    const Vector3 a = vertices[std::size_t(corners[0])], b = vertices[std::size_t(corners[1])],
                  c = vertices[std::size_t(corners[2])];
    auto toEdge = [&](const Vector3& other) {
        return (other - a) * std::abs((a.y - height) / (other.y - a.y));
    };
    Vector3 toB = toEdge(b), toC = toEdge(c);
    bool isWet = IsUnderWater(corners[0]);
    Vector3 along = (isWet ? toB - toC : toC - toB).Normalised();
    triangle.directionToSea = Vector3::Cross(along, Vector3::Up()).Normalised();
    // On steep ground at the water's edge, on flat ground up on the land.
    Vector3 land = isWet ? (b + c) / 2 : a;
    float steepness = std::min(std::abs((b - a).Normalised().y) + std::abs((c - a).Normalised().y), 1.0f);
    triangle.shoreVertex1 = Vector3::Lerp(land, a + (toB + toC) / 2, steepness);
}

void ShoreCreator::SmoothDirection(Triangle& triangle) const {
    Vector3 sum = triangle.directionToSea;
    std::vector<int> used;
    auto visit = [&](auto& self, const Triangle& from, int depth) -> void {
        for (int index : from.neighbours) {
            const Triangle& next = myTriangles[std::size_t(index)];
            if (!next.shore || Extensions::Contains(used, index)) continue;
            used.push_back(index);
            sum += next.directionToSea;
            if (depth > 1) self(self, next, depth - 1);
        }
    };
    if (neighbourhood > 0) visit(visit, triangle, neighbourhood);
    triangle.directionToSea = sum / float(used.size() + 1);
    triangle.shoreVertex2 = triangle.shoreVertex1 + triangle.directionToSea * float(scaling);
    triangle.shoreVertex2.y = height;
}

// The best one counts, by how far it lies to that side.
int ShoreCreator::GetShoreNeighbour(int index, Side side) {
    Triangle& triangle = At(index);
    int& found = side == Side::Left ? triangle.leftIdx : triangle.rightIdx;
    if (found != none) return found;
    Vector3 right = Vector3::Cross(triangle.directionToSea, Vector3::Up());
    float best = 0;
    for (int candidate : triangle.neighbours) {
        if (!At(candidate).shore) continue;
        Vector3 way = (At(candidate).shoreVertex1 - triangle.shoreVertex1).Normalised();
        float score = Vector3::Dot(right, way) * (side == Side::Left ? -1.0f : 1.0f);
        if (score <= best) continue;
        best = score;
        found = candidate;
    }
    return found;
}

// ---- The strip ----

void ShoreCreator::BuildStrip() {
    strip = {};
    std::vector<int>& triangles = strip.parts.emplace_back();
    for (int index : shoreTriangles) {
        Triangle& triangle = At(index);
        triangle.shoreVertexIdx1 = int(strip.vertices.size());
        triangle.shoreVertexIdx2 = triangle.shoreVertexIdx1 + 1;
        strip.vertices.insert(strip.vertices.end(), {triangle.shoreVertex1, triangle.shoreVertex2});
        strip.uv.insert(strip.uv.end(), {{0, 0}, {0, 1}});
    }
    for (int index : shoreTriangles) {
        int neighbour = GetShoreNeighbour(index, Side::Left);
        if (neighbour == none) continue;
        Triangle& own = At(index);
        const Triangle& left = At(neighbour);
        auto add = [&](int a, int b, int c) {
            triangles.insert(triangles.end(), {a, b, c});
            return int(triangles.size()) - 3;
        };
        // What is too small to be seen is closed by joining its corners.
        if (areaTriangle(left.shoreVertex2, own.shoreVertex1, own.shoreVertex2) > threshold) {
            own.lowerTri = add(left.shoreVertexIdx2, own.shoreVertexIdx1, own.shoreVertexIdx2);
        } else {
            StripVertex(left.shoreVertexIdx2) = StripVertex(own.shoreVertexIdx2);
        }
        if (areaTriangle(left.shoreVertex2, left.shoreVertex1, own.shoreVertex1) > threshold) {
            own.upperTri = add(left.shoreVertexIdx2, left.shoreVertexIdx1, own.shoreVertexIdx1);
        } else if (own.lowerTri != none) {
            StripVertex(left.shoreVertexIdx1) = StripVertex(own.shoreVertexIdx1);
        }
    }
}

std::vector<ShoreCreator::Line> ShoreCreator::FindLines() {
    std::vector<Line> lines;
    std::set<int> left(shoreTriangles.begin(), shoreTriangles.end());
    while (!left.empty() && lines.size() < mostLines) {
        std::optional<Line> line = FollowLine(*left.begin(), left);
        if (!line) break;
        lines.push_back(*line);
    }
    return lines;
}

std::optional<ShoreCreator::Line> ShoreCreator::FollowLine(int first, std::set<int>& left) {
    left.erase(first);
    int end = first, count = 1;
    Vector3 sum;
    for (int next; (next = GetShoreNeighbour(end, Side::Left)) != none; end = next) {
        left.erase(next);
        sum += At(end).shoreVertex2;
        if (next == first) {
            const Triangle& start = At(first);
            StripVertex(At(end).shoreVertexIdx1) = StripVertex(start.shoreVertexIdx1);
            StripVertex(At(end).shoreVertexIdx2) = StripVertex(start.shoreVertexIdx2);
            Vector3 toMiddle = sum / float(count) - start.shoreVertex1;
            bool isLake = Vector3::Dot(toMiddle.Normalised(), start.directionToSea.Normalised()) > 0;
            return Line{.start = first, .end = end, .isClosed = true, .isHidden = isLake};
        }
        if (++count >= longestLine) {
            Log::Error("Error in shore genereation 1");
            return std::nullopt;
        }
    }
    int start = end;
    count = 1;
    for (int next; (next = GetShoreNeighbour(start, Side::Right)) != none; start = next) {
        left.erase(next);
        if (++count >= longestLine) {
            Log::Error("Error in shore genereation 2");
            break;
        }
    }
    Log::Info("LINE");
    return Line{.start = start, .end = end, .count = count};
}

void ShoreCreator::HideLine(const Line& line) {
    std::vector<int>& triangles = strip.parts[0];
    for (int index = line.start; index != none; index = GetShoreNeighbour(index, Side::Left)) {
        for (int begin : {At(index).upperTri, At(index).lowerTri}) {
            if (begin != none) std::fill_n(triangles.begin() + begin, 3, 0);
        }
        if (index == line.end) break;
    }
}

void ShoreCreator::TextureLine(const Line& line) {
    float along = 0;
    int index = line.start;
    for (int i = 0; i <= longestLine; ++i) {
        float taper = line.isClosed ? 0 : std::abs(float(i) / float(line.count) - 0.5f);
        SetEdge(At(index), along, taper);
        int next = index == line.end ? none : GetShoreNeighbour(index, Side::Left);
        if (next == none) return;
        const Triangle &own = At(index), &left = At(next);
        along += (Vector3::Distance(own.shoreVertex1, left.shoreVertex1) +
                  Vector3::Distance(own.shoreVertex2, left.shoreVertex2)) /
                 float(8 * scaling);
        index = next;
    }
    Log::Error("Error in shore genereation");
}

void ShoreCreator::SetEdge(const Triangle& triangle, float along, float taper) {
    strip.uv[std::size_t(triangle.shoreVertexIdx1)] = {along, 0};
    strip.uv[std::size_t(triangle.shoreVertexIdx2)] = {along, 1};
    StripVertex(triangle.shoreVertexIdx2) -= triangle.directionToSea * (2 * taper * float(scaling));
}
