#include "engine/motion/Animator.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/HouseFence/FenceView.h"
#include "game/Scripts/HouseFence/HouseFenceBuilder.h"
#include "sdk/Scripts/Units/NavAgent.h"

// Gates open for who walks through.

namespace {

constexpr float checkSeconds = 1;
constexpr float openSeconds = 2;

GraphNode* NodeAt(const Vector3& point) {
    return PathGrid::Active() ? PathGrid::Active()->At(point) : nullptr;
}

}  // namespace

void HouseFenceBuilder::OnMobMove(NavAgent* agent, const Vector3& current, const Vector3& next) {
    if (agent->WaitForGateCheck) return;
    const GraphNode* here = NodeAt(current);
    const GraphNode* there = NodeAt(next);
    FenceTile* gate = FindGate(here, there);
    if (!gate) gate = FindGate(there, here);
    if (!gate) return;
    StopRoutines(gate->View);
    StartRoutine(gate->View, OpenGate(gate->go->GetComponent<Animator>()));
    StartRoutine(this, CheckGate(agent));
}

// The one in the cell that leads out into the other cell.
FenceTile* HouseFenceBuilder::FindGate(const GraphNode* inside, const GraphNode* outside) const {
    auto tiles = tilesOn.find(inside);
    if (tiles == tilesOn.end()) return nullptr;
    for (FenceTile* tile : tiles->second) {
        if (IsEntrace(*tile) && inside->GetNeighboor(tile->Direction) == outside) return tile;
    }
    return nullptr;
}

// The unit is still on its way through.
Routine HouseFenceBuilder::CheckGate(Ref<NavAgent> agent) {
    agent->WaitForGateCheck = true;
    co_await Seconds(checkSeconds);
    if (agent) agent->WaitForGateCheck = false;
}

Routine HouseFenceBuilder::OpenGate(Ref<Animator> gate) {
    if (!gate || !gate->IsEnabled()) co_return;
    gate->Play("openGate");
    co_await Seconds(openSeconds);
    gate->Play("closedGate");
}
