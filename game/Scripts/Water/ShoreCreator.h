#pragma once

#include <optional>
#include <set>
#include <vector>

#include "engine/view/Mesh.h"
#include "sdk/Scripts/Authoring/ContentTool.h"

class MeshRenderer;

// Lays a strip along every shoreline of a flat piece of water. Its texture runs along the shore (u) and from
// the land out to the sea (v). A strip that leaves the water narrows to nothing at its ends.
class ShoreCreator : public ContentTool {
public:
    // Of the sampled ground.
    struct Triangle {
        int idx = 0;
        // Its corners.
        int v1 = 0, v2 = 0, v3 = 0;
        // Those that share an edge with it.
        std::vector<int> neighbours;
        // The water's edge runs through it.
        bool shore = false;
        // On the land's side of the strip and on the sea's, with their places among the strip's vertices.
        Vector3 shoreVertex1, shoreVertex2;
        int shoreVertexIdx1 = 0, shoreVertexIdx2 = 0;
        Vector3 directionToSea;
        // The next ones along the shore, once somebody asked.
        int leftIdx = none, rightIdx = none;
        // Where the strip's triangles between it and its left neighbour begin.
        int upperTri = none, lowerTri = none;
    };

    // Only its layer counts: all meshes there are ground.
    Ref<SceneObject> mainTerrain;
    // Smaller triangles of the strip are left out.
    float threshold = 0.03f;
    // How far around a triangle the direction to the sea is evened out.
    int neighbourhood = 2;
    // Samples along the longer side.
    int meshResolution = 150;
    // The strip's width.
    int scaling = 1;
    // What it made last.
    Ref<MeshRenderer> shoreLine;
    std::vector<Triangle> myTriangles;

    void Fields(FieldVisitor& fields) override;
    void Apply() override { Generate(); }
    void Generate();

private:
    static constexpr int none = -1;
    // A shoreline, from its right end to its left one.
    struct Line {
        int start, end;
        // Of an open one.
        int count = 0;
        bool isClosed = false;
        // The sea lies within: a lake.
        bool isHidden = false;
    };
    enum class Side { Left, Right };

    void SampleTerrain();
    void AddCell(int i, int k, int columns, int rows);
    void FindShore();
    void PlaceShorePoints(Triangle& triangle) const;
    void SmoothDirection(Triangle& triangle) const;
    void BuildStrip();
    int GetShoreNeighbour(int index, Side side);
    std::vector<Line> FindLines();
    std::optional<Line> FollowLine(int first, std::set<int>& left);
    void HideLine(const Line& line);
    void TextureLine(const Line& line);
    void SetEdge(const Triangle& triangle, float along, float taper);

    bool IsUnderWater(int vertex) const { return vertices[std::size_t(vertex)].y < height; }
    Triangle& At(int index) { return myTriangles[std::size_t(index)]; }
    Vector3& StripVertex(int index) { return strip.vertices[std::size_t(index)]; }

    float height = 0;
    std::vector<Vector3> vertices;
    // Those with the water's edge, in order.
    std::vector<int> shoreTriangles;
    Mesh strip;
};
