#include "sdk/Scripts/Highlighting/TiledGrid.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/base/Numbers.h"
#include "engine/base/Quaternion.h"
#include "engine/base/Time.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/MeshRenderer.h"
#include "sdk/Scripts/Map/GraphNode.h"

void TiledGrid::Pattern::Fields(FieldVisitor& fields) {
    fields("x", area.x)("y", area.y)("width", area.width)("height", area.height);
    fields("angle", angle)("Ratio", Ratio)("Tiling", Tiling);
}

void TiledGrid::Pattern::SetUp() {
    if (Ratio == 0 && area.height > 0) Ratio = area.width / area.height;
    for (std::size_t i = 0; i < 4; ++i) {
        float right = float(i % 2), top = float(i / 2);
        UVs[i] = {area.x + area.width * right, area.y + area.height * top};
        Vertex[i] = Quaternion::Euler(0, angle, 0) * Vector3(right - 0.5f, 0, top - 0.5f);
    }
}

void TiledGrid::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("patterns", patterns)("OptimizeCenter", OptimizeCenter)("OptimizeSides", OptimizeSides);
    fields("BackgroundAsSubmesh", BackgroundAsSubmesh)("DoAnimate", DoAnimate);
    fields("EmptyOutsideBorders", EmptyOutsideBorders);
}

void TiledGrid::OnWake() {
    renderer = GetComponent<MeshRenderer>();
    patterns.resize(PatternCount);
    for (Pattern& pattern : patterns) pattern.SetUp();
}

void TiledGrid::Init(const Vector2& start, int newWidth, int newDepth) {
    width = newWidth;
    depth = newDepth;
    startPosition = {start.x, 0, start.y};
    grid.assign(std::size_t(width) * std::size_t(depth), {});
    currentList.clear();
}

// ---- From cells to a picture ----

void TiledGrid::Apply(const Nodes& nodes) {
    StopCalculation();
    ResetCurrentList();
    currentList = nodes;
    PlaceTiles();
    CalculateTypes();
    MergeAlongX();
    MergeAlongY();
    BuildMesh();
}

void TiledGrid::ApplySoft(const Nodes& nodes) {
    StopCalculation();
    ResetCurrentList();
    currentList = nodes;
    calculation = StartRoutine(this, ApplyRoutine());
}

Routine TiledGrid::ApplyRoutine() {
    for (auto step : {&TiledGrid::PlaceTiles, &TiledGrid::CalculateTypes, &TiledGrid::MergeAlongX,
                      &TiledGrid::MergeAlongY, &TiledGrid::BuildMesh}) {
        co_await NextFrame();
        (this->*step)();
    }
}

void TiledGrid::ResetCurrentList() {
    for (const GraphNode* node : currentList) grid[std::size_t(node->nodeIndex)] = {};
    currentList.clear();
}

void TiledGrid::PlaceTiles() {
    for (const GraphNode* node : currentList) {
        Cell& cell = grid[std::size_t(node->nodeIndex)];
        cell[0].Pattern = Center;
        if (BackgroundAsSubmesh) cell[1].Pattern = Background;
    }
}

bool TiledGrid::IsEmpty(int x, int y) const {
    if (x < 0 || y < 0 || x >= width || y >= depth) return EmptyOutsideBorders;
    return grid[std::size_t(x + y * width)][0].Pattern == Empty;
}

void TiledGrid::CalculateTypes() {
    for (const GraphNode* node : currentList) {
        grid[std::size_t(node->nodeIndex)][0].Pattern =
            CalculateType(node->nodeIndex % width, node->nodeIndex / width);
    }
}

TiledGrid::PatternType TiledGrid::CalculateType(int x, int y) const {
    int sides = IsEmpty(x + 1, y) + 2 * IsEmpty(x, y - 1) + 4 * IsEmpty(x - 1, y) + 8 * IsEmpty(x, y + 1);
    if (sides != 0) return PatternType(sides);
    if (IsEmpty(x - 1, y - 1)) return InvCorner270;
    if (IsEmpty(x + 1, y - 1)) return InvCorner180;
    if (IsEmpty(x + 1, y + 1)) return InvCorner90;
    if (IsEmpty(x - 1, y + 1)) return InvCorner0;
    return Center;
}

bool TiledGrid::IsMerged(PatternType type, bool alongX) const {
    if (type == Center) return OptimizeCenter != OptimizationType::Tiled;
    if (type == Background) return true;
    bool isBorder = alongX ? type == Border90 || type == Border270 : type == Border0 || type == Border180;
    return isBorder && OptimizeSides != OptimizationType::Tiled;
}

// The last tile of a row takes in all before it.
void TiledGrid::MergeAlongX() {
    for (const GraphNode* node : currentList) {
        if (node->nodeIndex % width == 0) continue;
        for (std::size_t layer = 0; layer < 2; ++layer) {
            GridElement& element = grid[std::size_t(node->nodeIndex)][layer];
            GridElement& left = grid[std::size_t(node->nodeIndex - 1)][layer];
            if (!IsMerged(element.Pattern, true) || left.Pattern != element.Pattern) continue;
            element.XScale += left.XScale;
            left = {};
        }
    }
}

void TiledGrid::MergeAlongY() {
    for (const GraphNode* node : currentList) {
        if (node->nodeIndex < width) continue;
        for (std::size_t layer = 0; layer < 2; ++layer) {
            GridElement& element = grid[std::size_t(node->nodeIndex)][layer];
            GridElement& lower = grid[std::size_t(node->nodeIndex - width)][layer];
            if (!IsMerged(element.Pattern, false) || lower.Pattern != element.Pattern ||
                lower.XScale != element.XScale)
                continue;
            element.YScale += lower.YScale;
            lower = {};
        }
    }
}

void TiledGrid::BuildMesh() {
    MeshLink mesh;
    if (!currentList.empty()) {
        mesh = std::make_shared<Mesh>();
        mesh->parts.resize(std::size_t(LayerCount()));
        // Stretched tiles last: the painter chooses the picture's size by the first one.
        for (bool isMerged : {false, true}) {
            for (const GraphNode* node : currentList) {
                const GridElement& element = grid[std::size_t(node->nodeIndex)][0];
                if ((element.XScale * element.YScale > 1) == isMerged) CreateMesh(node->nodeIndex, *mesh);
            }
        }
        MeshCalculated(mesh);
    }
    SwitchMeshes(std::move(mesh), Shown());
}

void TiledGrid::CreateMesh(int index, Mesh& mesh) const {
    Vector3 corner = startPosition - GetObject()->Position() +
                     Vector3(float(index % width + 1), 0, float(index / width + 1));
    for (std::size_t layer = 0; layer < mesh.parts.size(); ++layer) {
        const GridElement& element = grid[std::size_t(index)][layer];
        const Pattern& pattern = patterns[element.Pattern];
        if (!pattern.IsInitialized()) continue;

        Vector2 repeat(1, 1);
        int columns = 1, rows = 1;
        bool isAlongY = element.Pattern == Border0 || element.Pattern == Border180;
        if (element.Pattern == Background ||
            (element.Pattern == Center && OptimizeCenter == OptimizationType::OptimizedRepeat)) {
            repeat = {float(element.XScale), float(element.YScale)};
        } else if (isAlongY || element.Pattern == Border90 || element.Pattern == Border270) {
            int length = isAlongY ? element.YScale : element.XScale;
            if (OptimizeSides == OptimizationType::OptimizedRepeat) {
                repeat.x = float(RoundEven(float(length) / pattern.Ratio));
            } else if (OptimizeSides == OptimizationType::OptimizedTiled) {
                (isAlongY ? rows : columns) = std::max(RoundEven(pattern.Tiling * float(length)), 1);
            }
        }

        float sizeX = float(element.XScale) / float(columns), sizeZ = float(element.YScale) / float(rows);
        for (int column = 0; column < columns; ++column) {
            for (int row = 0; row < rows; ++row) {
                int first = int(mesh.vertices.size());
                for (std::size_t i = 0; i < 4; ++i) {
                    const Vector3& vertex = pattern.Vertex[i];
                    mesh.vertices.push_back(corner + Vector3(sizeX * (vertex.x - 0.5f - float(column)), 0,
                                                             sizeZ * (vertex.z - 0.5f - float(row))));
                    mesh.uv.push_back({pattern.UVs[i].x * repeat.x, pattern.UVs[i].y * repeat.y});
                }
                for (int vertex : {0, 2, 1, 2, 3, 1}) mesh.parts[layer].push_back(first + vertex);
            }
        }
    }
}

// ---- From one picture to the next ----

TiledGrid::MeshLink TiledGrid::Shown() const {
    return renderer->mesh;
}

Ref<MeshRenderer> TiledGrid::MakeCopy() const {
    auto* object = Create<SceneObject>("Copy");
    object->SetActive(false);
    object->SetParent(GetObject(), Keep::Local);
    MeshRenderer* copy = object->AddComponent<MeshRenderer>();
    copy->textures = renderer->textures;
    copy->material = renderer->material;
    copy->sortingLayer = renderer->sortingLayer;
    copy->sortingOrder = renderer->sortingOrder;
    return copy;
}

void TiledGrid::SwitchMeshes(MeshLink mesh, MeshLink previous) {
    renderer->mesh = std::move(mesh);
    if (!DoAnimate) return;
    fading.Stop();
    fading = StartRoutine(this, Fade(std::move(previous)));
}

Routine TiledGrid::Fade(MeshLink previous) {
    if (!tempObj) tempObj = MakeCopy();
    tempObj->mesh = std::move(previous);
    tempObj->GetObject()->SetActive(true);
    for (float share = 0; share < 1; share += Time::Delta() * 3) {
        renderer->color.a = share;
        tempObj->color.a = 1 - share;
        co_await NextFrame();
    }
    renderer->color.a = 1;
    tempObj->GetObject()->SetActive(false);
    tempObj->mesh = nullptr;
}
