#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "sdk/Scripts/Map/GraphNode.h"

class FenceView;
class SceneObject;
struct HouseFence;

// One piece of a fence. It stands on the outer edge of its cell.
struct FenceTile {
    HouseFence* Fence = nullptr;
    GraphNode* Node = nullptr;
    // The side of the house.
    ::Direction Direction = ::Direction::UP;
    Ref<SceneObject> go;
    Ref<FenceView> View;
};

// That a house has a fence, and of which type. Its pieces are laid anew each time and never saved.
struct HouseFence {
    std::uint16_t HouseId = 0;
    // -1 is none.
    int FenceID = -1;
    std::vector<FenceTile> FenceTiles;
    // Grows from one fence to the next, so that the first of several can be told.
    int Order = 0;

    void Fields(FieldVisitor& fields);
};
using SharedFence = std::shared_ptr<HouseFence>;
