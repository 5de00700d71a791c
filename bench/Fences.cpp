// What it costs to lay the fences of a whole town anew, as after each change of its roads: of a small town
// and of a large one, whose houses stand so close that their fences share the ground between them.

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <vector>

#include "bench/SampleTown.h"
#include "game/Scripts/HouseFence/HouseFenceBuilder.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Map/PathGrid.h"

namespace {

constexpr int inRow = 15;
constexpr int spacing = 5;
constexpr int mapSize = (inRow + 1) * spacing;

double Measure(int houses) {
    EntitiesController& town = *Player::Current()->Entities;
    town.BeforeDeserialize();
    HouseFenceBuilder& fences = *HouseFenceBuilder::Instance();
    fences.Clear();
    std::vector<EntityBase*> built;
    for (int i = 0; i < houses; ++i) {
        Vector3 place(float(i % inRow * spacing + 4), 0, float(i / inRow * spacing + 4));
        built.push_back(EntityBase::Create(EntityDatabase::instance()->Item("house_1"), place, 0, &town));
    }
    // A few views are built in each frame.
    for (int frame = 0; frame < houses; ++frame) Frame::Step(0.01f);
    for (EntityBase* house : built) {
        fences.AddFence(EntityDatabase::instance()->Item("fence_wood"), house->ID());
    }
    double best = 1e12;
    for (int run = 0; run < 10; ++run) {
        Frame::Step(0.01f);
        auto start = std::chrono::steady_clock::now();
        fences.ReBuild(-1);
        std::chrono::duration<double, std::milli> time = std::chrono::steady_clock::now() - start;
        best = std::min(best, time.count());
    }
    std::size_t pieces = 0;
    for (const SharedFence& fence : fences.Fences()) pieces += fence->FenceTiles.size();
    std::printf("%4d houses with %5zu pieces of fence: %.3f ms\n", houses, pieces, best);
    return best;
}

}  // namespace

int main() {
    SampleTown town;
    SceneObject* ground = Scenes::Active()->AddObject("Large map");
    ground->SetPosition({mapSize / 2, 0, mapSize / 2});
    ground->SetActive(false);
    auto* grid = ground->AddComponent<PathGrid>();
    grid->width = grid->depth = mapSize;
    ground->SetActive(true);
    for (GraphNode& node : grid->graph.Cells()) node.area = 0;
    Frame::Step(0.01f);
    double few = Measure(20);
    double many = Measure(200);
    std::printf("ten times as many houses: %.1f times the cost\n", many / few);
}
