#pragma once

#include <array>
#include <cstdint>
#include <unordered_map>
#include <vector>

#include "engine/base/Static.h"
#include "engine/scene/Routine.h"
#include "game/Scripts/HouseFence/HouseFence.h"
#include "sdk/Scripts/Items/Item.h"
#include "sdk/Scripts/Map/Map.h"

class Animator;
class BubbleGroup;
class EntityBase;
class EntityData;
class NavAgent;

// The fences around the houses of the shown town: who has one, where its pieces stand, and how the player
// takes one away.
class HouseFenceBuilder : public Component {
public:
    static constexpr const char* DeleteTag = "delete_fence";

    static Ref<HouseFenceBuilder> Instance() { return instance; }

    // Beside the selected fence; its first bubble takes the fence away.
    Ref<BubbleGroup> DeleteButton;
    SharedFence SelectedFence;
    // Of a new town.
    std::vector<HouseFence> InitFences;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;

    // ---- Fences. Of several records of a house the first one counts ----
    const std::vector<SharedFence>& Fences() const { return fences; }
    // Takes the place of the house's old fence.
    void AddFence(const EntityData* type, std::uint16_t houseId);
    void DeleteFence(std::uint16_t houseId);
    // Tells which fence it was; -1 is none.
    int TakeDown(std::uint16_t houseId);
    // Where a house was being built, it stands now, with an identity of its own.
    void HandOver(std::uint16_t siteId, std::uint16_t houseId);
    // The selected one.
    void DeleteFence();
    // Lays the fence of a house anew, or with -1 all.
    void ReBuild(int houseId);
    // One that can be seen, of the type or with -1 of any.
    bool FenceExists(std::uint16_t houseId, int type = -1) const;
    SharedFence GetFenceByHouseID(std::uint16_t houseId) const;
    SharedFence GetHouseFenceByTile(const FenceView* view) const;
    SharedItem GetFencePrice(int houseId) const;
    // The `coins` of the fence's row, as a share. The income of the house doesn't count it.
    float GetCoinBonus(std::uint16_t houseId) const;
    bool CheckNodeHasFence(const GraphNode* node, std::uint16_t& houseId) const;
    // Whether the object stands partly on fenced ground.
    bool CheckCrossFence(const MapObject* object) const;
    // Takes the fence along with its house, a little above the ground.
    void DragFence(std::uint16_t houseId);

    // ---- Taps ----
    void OnClick(const FenceView* view);
    void DeselectFence();
    void OnEmptyClick() { DeselectFence(); }

    // ---- Layout ----
    using Tiles = std::vector<FenceTile>;
    // By direction: whether the side moves towards the house.
    using Sides = std::array<bool, 4>;

    void BuildFence(HouseFence& fence);
    bool FenceAvailible(const GraphNode* node, std::uint16_t houseId) const;
    // Whether a straight run of the list ends there.
    static bool IsCornerNode(const GraphNode* node, const Map::Nodes& nodes);
    // Those that would stick out beyond sides that move.
    static void RemoveCornerNodes(Tiles& tiles, const Sides& moved, const Map::Nodes& nodes);
    // Whether a footpath leads through the fence there.
    static bool IsEntrace(const FenceTile& tile);

    // ---- Gates ----
    // A walking unit comes from one point to the next.
    void OnMobMove(NavAgent* agent, const Vector3& current, const Vector3& next);

    // ---- Saves ----
    JsonObject Serialize(Player* player) const;
    void Deserialize(Player* player, const JsonObject& data);
    void Clear();
    void Suscribe();
    void UnSuscribe();
    void InitReBuild();

private:
    void Append(SharedFence fence);
    void RemoveTiles(HouseFence& fence);
    void OnMapClick(SceneObject* tapped);
    void AskToDelete();
    void EntityCreated(EntityBase* entity);
    void EntityDestroyed(EntityBase* entity, bool isClearing);
    FenceTile* FindGate(const GraphNode* inside, const GraphNode* outside) const;
    static Routine CheckGate(Ref<NavAgent> agent);
    static Routine OpenGate(Ref<Animator> gate);
    // Where the pieces go, without their views.
    Tiles Plan(const MapObject& house, std::uint16_t houseId) const;
    void Place(FenceTile& tile, const SceneObject* original, const GraphNode* entrance);

    inline static ::Instance<HouseFenceBuilder> instance;
    std::vector<SharedFence> fences;
    // By cell.
    std::unordered_map<const GraphNode*, std::vector<FenceTile*>> tilesOn;
    int lastOrder = 0;
    Vector3 currentPosition;
};
