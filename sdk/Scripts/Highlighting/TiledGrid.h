#pragma once

#include <array>
#include <memory>
#include <vector>

#include "engine/base/Enumeration.h"
#include "engine/base/Rect.h"
#include "engine/base/Vector2.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "engine/view/Mesh.h"

class GraphNode;
class MeshRenderer;

// Covers cells of the ground with tiles. Each shows what lies beside it: an edge, a corner or more of the
// same. Rows of equal tiles are drawn as one.
class TiledGrid : public Component {
public:
    using Nodes = std::vector<GraphNode*>;
    using MeshLink = std::shared_ptr<Mesh>;
    // Borders and corners are the sum of the sides where nothing is: 1 is +x, 2 -z, 4 -x, 8 +z.
    enum PatternType {
        Center = 0,
        Border0 = 1,
        Border90 = 2,
        Corner0 = 3,
        Border180 = 4,
        Corner90 = 6,
        Border270 = 8,
        Corner270 = 9,
        Corner180 = 12,
        Empty = 15,
        InvCorner0 = 16,
        InvCorner90 = 17,
        InvCorner180 = 18,
        InvCorner270 = 19,
        Background = 20,
        PatternCount = 21
    };
    // What happens to a row of equal tiles.
    enum class OptimizationType {
        Tiled,            // nothing
        OptimizedSimple,  // one tile, whose picture is stretched
        OptimizedRepeat,  // one tile, which repeats its picture
        OptimizedTiled    // for borders: as many tiles as Tiling says
    };
    struct Pattern {
        // Where the tile lies in the picture, as shares from its lower left corner. Without a size the tile
        // isn't drawn.
        Rect area;
        // Degrees.
        float angle = 0;
        // The picture's width by its height; 0 takes it from the area.
        float Ratio = 0;
        // Tiles for each cell.
        float Tiling = 1;
        // By corner: -x -z, +x -z, -x +z, +x +z.
        std::array<Vector2, 4> UVs;
        std::array<Vector3, 4> Vertex;

        void Fields(FieldVisitor& fields);
        bool IsInitialized() const { return area.width > 0; }
        void SetUp();
    };

    std::vector<Pattern> patterns;
    OptimizationType OptimizeCenter = OptimizationType::OptimizedSimple;
    OptimizationType OptimizeSides = OptimizationType::OptimizedSimple;
    // A second layer below the tiles.
    bool BackgroundAsSubmesh = false;
    // Fades from one picture to the next.
    bool DoAnimate = false;
    bool EmptyOutsideBorders = true;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;

    void Init(const Vector2& start, int newWidth, int newDepth);
    bool IsInitialized() const { return !grid.empty(); }
    // At once.
    void Apply(const Nodes& nodes);
    // A step each frame, so that a large area doesn't halt the game. The last call decides.
    void ApplySoft(const Nodes& nodes);

protected:
    void StopCalculation() { calculation.Stop(); }
    // Another renderer that looks like this one, for what fades out. It is hidden.
    Ref<MeshRenderer> MakeCopy() const;
    MeshLink Shown() const;
    virtual void MeshCalculated(const MeshLink&) {}
    virtual void SwitchMeshes(MeshLink mesh, MeshLink previous);

    Ref<MeshRenderer> renderer;

private:
    struct GridElement {
        PatternType Pattern = Empty;
        int XScale = 1;
        int YScale = 1;
    };
    using Cell = std::array<GridElement, 2>;

    Routine ApplyRoutine();
    void ResetCurrentList();
    void PlaceTiles();
    void CalculateTypes();
    PatternType CalculateType(int x, int y) const;
    void MergeAlongX();
    void MergeAlongY();
    void BuildMesh();
    void CreateMesh(int index, Mesh& mesh) const;
    Routine Fade(MeshLink previous);

    bool IsEmpty(int x, int y) const;
    int LayerCount() const { return BackgroundAsSubmesh ? 2 : 1; }
    // Whether rows of such tiles become one; borders only along their own way.
    bool IsMerged(PatternType type, bool alongX) const;

    int width = 0;
    int depth = 0;
    Vector3 startPosition;
    std::vector<Cell> grid;
    // What is drawn, or will be.
    Nodes currentList;
    RoutineHandle calculation;
    RoutineHandle fading;
    Ref<MeshRenderer> tempObj;
};
template <>
inline constexpr auto enumMembers<TiledGrid::OptimizationType> = Members<TiledGrid::OptimizationType>(
    {{"Tiled", 0}, {"OptimizedSimple", 1}, {"OptimizedRepeat", 2}, {"OptimizedTiled", 3}});
