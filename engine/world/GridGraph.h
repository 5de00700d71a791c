#pragma once

#include <algorithm>
#include <cmath>
#include <limits>
#include <vector>

#include "engine/base/Bounds.h"

// A ground of square cells, one unit wide, over which ways are searched. A cell is whatever the game needs to
// know of it; the cell at (x, z) has the number x + z * width.
template <class Cell>
class GridGraph {
public:
    // The grid's lowest corner lies half of its size before the centre.
    void Build(const Vector3& newCenter, int newWidth, int newDepth) {
        center = newCenter;
        width = newWidth;
        depth = newDepth;
        cells = std::vector<Cell>(std::size_t(width) * std::size_t(depth));
        for (int z = 0; z < depth; ++z) {
            for (int x = 0; x < width; ++x) {
                Cell& cell = *At(x, z);
                cell.nodeIndex = x + z * width;
                cell.position = Corner() + Vector3(float(x) + 0.5f, 0, float(z) + 0.5f);
            }
        }
    }

    int Width() const { return width; }
    int Depth() const { return depth; }
    const Vector3& Center() const { return center; }
    std::vector<Cell>& Cells() { return cells; }

    // None outside the grid.
    Cell* At(int x, int z) {
        bool isInside = x >= 0 && z >= 0 && x < width && z < depth;
        return isInside ? &cells[std::size_t(x + z * width)] : nullptr;
    }
    Cell* At(const Vector3& point) {
        Vector3 local = point - Corner();
        // Also for points so far away that their cell has no number.
        if (!(local.x >= 0 && local.z >= 0 && local.x < float(width) && local.z < float(depth)))
            return nullptr;
        return At(int(local.x), int(local.z));
    }
    // The cell under the point, or the nearest one beside the grid.
    Cell* Nearest(const Vector3& point) {
        if (cells.empty()) return nullptr;
        Vector3 local = point - Corner();
        auto clamp = [](float value, int count) {
            return value >= float(count) ? count - 1 : value > 0 ? int(value) : 0;
        };
        return At(clamp(local.x, width), clamp(local.z, depth));
    }
    // The cell under the point if it serves, else the one that serves with the nearest centre; or none.
    template <class Test>
    Cell* Nearest(const Vector3& point, const Test& serves) {
        Cell* nearest = At(point);
        if (nearest && serves(*nearest)) return nearest;
        nearest = nullptr;
        float shortest = std::numeric_limits<float>::max();
        for (Cell& cell : cells) {
            float x = cell.position.x - point.x, z = cell.position.z - point.z;
            float distance = x * x + z * z;
            if (!(distance < shortest) || !serves(cell)) continue;
            shortest = distance;
            nearest = &cell;
        }
        return nearest;
    }
    // Those whose centres lie in the box, by x, then z.
    std::vector<Cell*> In(const Bounds& box) {
        std::vector<Cell*> found;
        Vector3 low = box.Min() - Corner(), high = box.Max() - Corner();
        // A box may lie so far away that its cells have no numbers.
        auto first = [](float value, int count) {
            return int(std::ceil(std::clamp(value, 0.0f, float(count)) - 0.5f));
        };
        auto last = [](float value, int count) {
            return int(std::floor(std::clamp(value, 0.0f, float(count)) - 0.5f));
        };
        if (!(low.x <= high.x && low.z <= high.z)) return found;
        for (int x = first(low.x, width); x <= last(high.x, width); ++x) {
            for (int z = first(low.z, depth); z <= last(high.z, depth); ++z) found.push_back(At(x, z));
        }
        return found;
    }

private:
    Vector3 Corner() const { return center - Vector3(float(width) / 2, 0, float(depth) / 2); }

    Vector3 center;
    int width = 0;
    int depth = 0;
    std::vector<Cell> cells;
};
