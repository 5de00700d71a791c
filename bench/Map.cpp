// What one building costs on the map, in a small town and in a large one: writing it onto the grid, and one
// step of dragging it.

#include <algorithm>
#include <chrono>
#include <cstdio>

#include "bench/SampleTown.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Map/MapObject.h"
#include "sdk/Scripts/Map/MapSimple.h"
#include "sdk/Scripts/Map/PathGrid.h"

namespace {

constexpr int inRow = 71;
constexpr int spacing = 4;
constexpr int dragSteps = 2000;

// The best of some runs.
template <class Work>
double Microseconds(int count, Work work) {
    double best = 1e12;
    for (int run = 0; run < 10; ++run) {
        auto start = std::chrono::steady_clock::now();
        work();
        std::chrono::duration<double, std::micro> time = std::chrono::steady_clock::now() - start;
        best = std::min(best, time.count() / count);
    }
    return best;
}

struct Cost {
    double writing;
    double dragging;
};

Cost Measure(int count) {
    EntitiesController& town = *Player::Current()->Entities;
    town.BeforeDeserialize();
    const EntityData* row = EntityDatabase::instance()->Item("house_1");
    EntityBase* last = nullptr;
    for (int i = 0; i < count; ++i) {
        Vector3 place(float(i % inRow * spacing + 2), 0, float(i / inRow * spacing + 2));
        last = EntityBase::Create(row, place, 0, &town);
    }
    // A few views are built in each frame.
    for (int frame = 0; frame < count / 2; ++frame) Frame::Step(0.01f);

    Cost cost;
    Map::Clear();
    cost.writing = Microseconds(count, [] {
        for (MapObject* object : MapObject::ObjectList()) object->ApplyToMap();
    });
    Map& map = *Map::instance();
    MapObject* object = last->GetData<ComponentMapObjectData>()->mapObject;
    map.StartDrag(object);
    Vector3 place = object->GetObject()->Position();
    cost.dragging = Microseconds(dragSteps, [&] {
        for (int step = 0; step < dragSteps; ++step) {
            object->GetObject()->SetPosition(place + Vector3(float(step % 2), 0, 0));
            map.OnObjectDragProgress();
        }
    });
    map.DragCancel();
    std::printf("%5d buildings: %.2f us to write one, %.2f us for a step of a drag\n", count, cost.writing,
                cost.dragging);
    return cost;
}

}  // namespace

int main() {
    SampleTown town;
    SceneObject* ground = Scenes::Active()->AddObject("Large map");
    ground->SetPosition({inRow * spacing / 2, 0, inRow * spacing / 2});
    ground->SetActive(false);
    auto* grid = ground->AddComponent<PathGrid>();
    grid->width = grid->depth = inRow * spacing;
    ground->AddComponent<MapSimple>()->HalfGrid = {-0.5f, 0, -0.5f};
    ground->SetActive(true);
    Frame::Step(0.01f);
    Cost few = Measure(500);
    Cost many = Measure(5000);
    std::printf("ten times as many: writing %.2f, dragging %.2f times the cost\n", many.writing / few.writing,
                many.dragging / few.dragging);
}
