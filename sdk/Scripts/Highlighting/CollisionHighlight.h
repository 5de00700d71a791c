#pragma once

#include <array>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Static.h"
#include "engine/scene/Component.h"

class GraphNode;
class MapObject;
class MeshRenderer;

// Under a building that is moved: which cells are free, and which are taken.
class CollisionHighlight : public Component {
public:
    // Cells along each side.
    static constexpr int MaxSize = 10;
    // Of them so many lie before the building.
    static constexpr int DepthBonusZone = 2;

    Color normalColor{0.4f, 0.9f, 0.3f, 0.7f};
    Color collisionColor{0.95f, 0.25f, 0.15f, 0.75f};
    Color bonusColor{1, 0.85f, 0.3f, 0.5f};
    // What is left of the way to a new colour shrinks by this share a second.
    float lerpColorSpeed = 2;

    static Ref<CollisionHighlight> instance() { return current; }
    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void Update() override;
    // The cells of its footprint, by x, then z.
    void ShowCollisions(const MapObject* object, const std::vector<GraphNode*>& nodes, bool bonusNodes);
    void HideCollisions();

private:
    static constexpr std::size_t cells = std::size_t(MaxSize) * MaxSize;

    inline static Instance<CollisionHighlight> current;
    Ref<MeshRenderer> renderer;
    std::array<Color, cells> colors;
    std::array<Color, cells> targetColors;
};
