#include <algorithm>

#include "engine/base/Numbers.h"
#include "engine/motion/Animator.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/SpriteRenderer.h"
#include "game/Scripts/HouseFence/FenceView.h"
#include "game/Scripts/HouseFence/HouseFenceBuilder.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/User/Player.h"
#include "sdk/Scripts/Zones/AreaManager.h"

// Where the pieces of a fence stand: on a ring two cells around the house, of which a side comes closer where
// something is in its way.

namespace {

using Nodes = Map::Nodes;
using Tiles = HouseFenceBuilder::Tiles;
using Sides = HouseFenceBuilder::Sides;
using Extensions::Contains;

struct SidePlace {
    Direction inwards;
    Vector3 offset;
    float angle;
};
// By direction.
constexpr SidePlace places[] = {{Direction::DOWN, {0, 0, -0.5f}, 180},
                                {Direction::UP, {0, 0, 0.5f}, 180},
                                {Direction::RIGHT, {0.5f, 0, 0}, 90},
                                {Direction::LEFT, {-0.5f, 0, 0}, 90}};

const SidePlace& PlaceOf(Direction side) {
    return places[int(side)];
}

bool HasNeighbour(const Nodes& nodes, const GraphNode* node, Direction a, Direction b) {
    return Contains(nodes, node->GetNeighboor(a)) || Contains(nodes, node->GetNeighboor(b));
}

Nodes NodesOf(const Tiles& tiles) {
    Nodes nodes;
    for (const FenceTile& tile : tiles) nodes.push_back(tile.Node);
    return nodes;
}

// Also of a house that is being put down, or fences would give way to it twice.
bool IsInSafetyRing(const GraphNode* node, const MapObject* except = nullptr) {
    return std::ranges::any_of(node->SafetyZones, [except](const Ref<MapObject>& object) {
        return object && object != except && object->IsPlacing(EntityCategory::House);
    });
}

Nodes Ring(const MapObject& house) {
    Vector3 center = house.GetObject()->Position();
    float width = float(RoundEven(house.MapSize().x)), depth = float(RoundEven(house.MapSize().z));
    Nodes ring = Map::GetNodes({center, {width + 4, 1, depth + 4}});
    Bounds inside(center, {width + 2, 1, depth + 2});
    std::erase_if(ring, [&inside](const GraphNode* node) {
        return inside.Contains({node->position.x, inside.center.y, node->position.z});
    });
    return ring;
}

// Each corner gets two, one for either side.
Tiles TilesOn(const Nodes& ring, const Vector3& center) {
    Tiles tiles;
    auto add = [&tiles](GraphNode* node, Direction side) { tiles.push_back({nullptr, node, side}); };
    for (GraphNode* node : ring) {
        if (HasNeighbour(ring, node, Direction::UP, Direction::DOWN)) {
            if (node->position.x < center.x) add(node, Direction::RIGHT);
            if (node->position.x > center.x) add(node, Direction::LEFT);
        }
        if (HasNeighbour(ring, node, Direction::LEFT, Direction::RIGHT)) {
            if (node->position.z < center.z) add(node, Direction::UP);
            if (node->position.z > center.z) add(node, Direction::DOWN);
        }
    }
    return tiles;
}

void MoveInwards(Tiles& tiles, const Sides& moved) {
    for (FenceTile& tile : tiles) {
        if (moved[std::size_t(tile.Direction)])
            tile.Node = tile.Node->GetNeighboor(PlaceOf(tile.Direction).inwards);
    }
}

// A corner belongs to two sides. If it is blocked and neither moves yet, the first one does.
void MoveCorner(const FenceTile& corner, const Tiles& tiles, Sides& moved) {
    for (const FenceTile& other : tiles) {
        if (&other != &corner && other.Node == corner.Node && !moved[std::size_t(other.Direction)]) {
            moved[std::size_t(corner.Direction)] = true;
        }
    }
}

// One that reaches out beyond the fence.
bool IsCutting(const MapObject* decoration, const MapObject& house, const Nodes& fenced) {
    return std::ranges::any_of(decoration->Nodes, [&](const GraphNode* node) {
        return !Contains(fenced, node) && !Contains(house.SafetyNodes, node);
    });
}

}  // namespace

bool HouseFenceBuilder::FenceAvailible(const GraphNode* node, std::uint16_t houseId) const {
    if (!node || node->IsRoadOrSidewalk()) return false;
    if (node->area == -1 || !AreaManager::GetUnlocked(node->area)) return false;
    const MapObject* standing = node->mapObject;
    auto isHouse = [standing](std::uint16_t id) {
        return standing->Entity() && standing->Entity()->ID() == id;
    };
    if (standing && !isHouse(houseId) && !standing->IsOf(EntityCategory::Decoration)) return false;
    std::uint16_t other = 0;
    return !CheckNodeHasFence(node, other) || !standing || isHouse(other);
}

bool HouseFenceBuilder::IsCornerNode(const GraphNode* node, const Nodes& nodes) {
    auto isBetween = [&](Direction a, Direction b) {
        return Contains(nodes, node->GetNeighboor(a)) && Contains(nodes, node->GetNeighboor(b));
    };
    return node && !isBetween(Direction::UP, Direction::DOWN) &&
           !isBetween(Direction::LEFT, Direction::RIGHT);
}

void HouseFenceBuilder::RemoveCornerNodes(Tiles& tiles, const Sides& moved, const Nodes& nodes) {
    std::erase_if(tiles, [&](const FenceTile& tile) {
        bool runsAlongX = tile.Direction == Direction::UP || tile.Direction == Direction::DOWN;
        for (Direction end : runsAlongX ? std::array{Direction::LEFT, Direction::RIGHT}
                                        : std::array{Direction::UP, Direction::DOWN}) {
            if (moved[std::size_t(end)] && !Contains(nodes, tile.Node->GetNeighboor(end))) return true;
        }
        return false;
    });
}

bool HouseFenceBuilder::IsEntrace(const FenceTile& tile) {
    const GraphNode* outer = tile.Node->GetNeighboor(tile.Direction);
    return tile.Node->Tag() == GroundTag::Footpath && outer && outer->Tag() == GroundTag::Footpath;
}

HouseFenceBuilder::Tiles HouseFenceBuilder::Plan(const MapObject& house, std::uint16_t houseId) const {
    Nodes nodes = Ring(house);
    Tiles tiles = TilesOn(nodes, house.GetObject()->Position());
    Sides moved{};
    auto bringIn = [&] {
        RemoveCornerNodes(tiles, moved, nodes);
        MoveInwards(tiles, moved);
        nodes = NodesOf(tiles);
        moved = {};
    };

    // Sides that meet something in their way.
    for (const FenceTile& tile : tiles) {
        bool isBlocked = !FenceAvailible(tile.Node, houseId) || IsInSafetyRing(tile.Node);
        if (isBlocked && !IsCornerNode(tile.Node, nodes)) moved[std::size_t(tile.Direction)] = true;
    }
    bringIn();

    // What is still in the way, corners included.
    std::vector<const FenceTile*> corners;
    for (const FenceTile& tile : tiles) {
        if (FenceAvailible(tile.Node, houseId) && !IsInSafetyRing(tile.Node, &house)) continue;
        if (IsCornerNode(tile.Node, nodes)) {
            corners.push_back(&tile);
        } else {
            moved[std::size_t(tile.Direction)] = true;
        }
    }
    for (const FenceTile* corner : corners) MoveCorner(*corner, tiles, moved);
    bringIn();

    // Decorations that the fence would cut.
    for (const FenceTile& tile : tiles) {
        const MapObject* standing = tile.Node->mapObject;
        if (standing && standing->IsOf(EntityCategory::Decoration) && IsCutting(standing, house, nodes)) {
            moved[std::size_t(tile.Direction)] = true;
        }
    }
    bringIn();
    return tiles;
}

void HouseFenceBuilder::BuildFence(HouseFence& fence) {
    auto entity = Player::Current()->Entities->GetEntityByID(fence.HouseId);
    // Somebody else may have the number of a house that is gone.
    bool isHouse = entity && entity->EntityData()->Category() == EntityCategory::House;
    auto data = isHouse ? entity->GetData<ComponentMapObjectData>() : nullptr;
    const EntityData* type = EntityDatabase::instance()->Item(fence.FenceID);
    bool isFence = type && type->Category() == EntityCategory::Fence && type->prefab;
    if (!isFence || !data || !data->mapObject) return;
    // One that is held beyond the edge of the land gets its fence when it is back.
    if (Map::GetNodes({data->mapObject->GetObject()->Position(), Vector3::One()}).empty()) return;

    fence.FenceTiles = Plan(*data->mapObject, fence.HouseId);
    Nodes entrance = Map::GetNodes({data->EntrancePosition(), Vector3::One()});
    for (FenceTile& tile : fence.FenceTiles) {
        tile.Fence = &fence;
        tilesOn[tile.Node].push_back(&tile);
    }
    for (FenceTile& tile : fence.FenceTiles) {
        Place(tile, type->prefab, entrance.empty() ? nullptr : entrance.front());
        tile.View->Set();
    }
}

void HouseFenceBuilder::Place(FenceTile& tile, const SceneObject* original, const GraphNode* entrance) {
    const SidePlace& place = PlaceOf(tile.Direction);
    tile.go = original->Copy();
    tile.go->SetPosition(original->LocalPosition() + tile.Node->position + place.offset);
    tile.go->SetRotation(original->LocalRotation() * Quaternion::Euler(0, place.angle, 0));
    tile.go->SetParent(GetObject());
    tile.View = tile.go->GetComponent<FenceView>();
    tile.View->Tile = &tile;
    if (tile.Node != entrance && !IsEntrace(tile)) {
        tile.View->SetFence();
    } else if (tile.View->SetDoor()) {
        tile.go->GetComponent<Animator>()->SetEnabled(true);
    } else {
        tile.go->GetComponent<SpriteRenderer>()->SetEnabled(false);
    }
}
