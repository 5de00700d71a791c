// What grows with the square of a town: each piece of work for so many, and for eight times as many, which
// should take about eight times as long, not sixty-four.

#include <algorithm>
#include <cstdio>
#include <ctime>
#include <string>
#include <vector>

#include "bench/SampleTown.h"
#include "engine/base/Event.h"
#include "engine/scene/Routine.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Tools/JsonArray.h"
#include "sdk/Scripts/Tools/JsonObject.h"

namespace {

struct Listener : Component {
    void Hear() {}
    Routine Wait() {
        while (true) co_await NextFrame();
    }
};

// In milliseconds of this program's own work, whatever else the machine does.
double Now() {
    std::timespec time;
    clock_gettime(CLOCK_PROCESS_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

// The work answers when its preparations were done.
template <class Work>
double Milliseconds(Work work, int count) {
    double best = 1e9;
    for (int run = 0; run < 3; ++run) {
        double start = work(count);
        best = std::min(best, Now() - start);
        FreeDestroyedObjects();
    }
    return best;
}

template <class Work>
void Measure(const char* name, int few, Work work) {
    double first = Milliseconds(work, few);
    double second = Milliseconds(work, 8 * few);
    std::printf("%-38s %8.3f ms for %4d, %6.1f times as long for %5d\n", name, first, few, second / first,
                8 * few);
}

// ---- The town ----

// One mill among five, and the rest of another kind.
EntitiesController& Buildings(int count, const char* kind = "house_1") {
    EntitiesController& town = *Player::Current()->Entities;
    town.BeforeDeserialize();
    town.RecalculateMaxID();
    for (int i = 0; i < count; ++i) {
        const EntityData* row = EntityDatabase::instance()->Item(i % 5 ? kind : "mill");
        EntityBase::Create(row, {float(i % 100), 0, float(i / 100)}, 0, &town);
    }
    while (EntitiesController::Loading()) Frame::Step(1 / 60.0f);
    for (int i = 0; i < 60; ++i) Frame::Step(1 / 60.0f);
    return town;
}

void MeasureTown() {
    Measure("buildings are saved", 400, [](int count) {
        Buildings(count);
        double start = Now();
        Player::Current()->Save();
        return start;
    });
    Measure("buildings are read", 400, [](int count) {
        JsonObject saved = Buildings(count).Serialize();
        double start = Now();
        Player::Current()->Entities->BeforeDeserialize();
        Player::Current()->Entities->Deserialize(saved);
        return start;
    });
    Measure("a second with the buildings", 400, [](int count) {
        Buildings(count);
        double start = Now();
        Frame::Run(1);
        return start;
    });
    Measure("a second with characters", 400, [](int count) {
        Buildings(count, "pirate");
        double start = Now();
        Frame::Run(1);
        return start;
    });
    Measure("buildings are removed one by one", 400, [](int count) {
        std::vector<Ref<EntityBase>> leaving = Buildings(count).GetEntities();
        double start = Now();
        for (const Ref<EntityBase>& entity : leaving) entity->Destroy(false, true);
        FreeDestroyedObjects();
        return start;
    });
}

// ---- Events, routines, objects and JSON ----

std::vector<Listener*> Listeners(int count) {
    Scenes::Clear();
    SceneObject* parent = Scenes::Active()->AddObject("parent");
    std::vector<Listener*> listeners;
    for (int i = 0; i < count; ++i) {
        auto* object = Create<SceneObject>("child");
        object->SetParent(parent, Keep::Local);
        listeners.push_back(object->AddComponent<Listener>());
    }
    return listeners;
}

void MeasureTools() {
    constexpr int few = 2048;
    Measure("subscribers leave an event", few, [](int count) {
        std::vector<Listener*> listeners = Listeners(count);
        Event<> event;
        for (Listener* listener : listeners) event.Add(listener, &Listener::Hear);
        double start = Now();
        for (Listener* listener : listeners) event.Remove(listener, &Listener::Hear);
        return start;
    });
    Measure("subscribers die and others come", few, [](int count) {
        std::vector<Listener*> listeners = Listeners(count);
        Event<> event;
        for (Listener* listener : listeners) event.Add(listener, &Listener::Hear);
        double start = Now();
        for (Listener* listener : listeners) {
            SceneObject* object = listener->GetObject();
            DestroyNow(listener);
            event.Add(object->AddComponent<Listener>(), &Listener::Hear);
        }
        return start;
    });
    Measure("routines are stopped by name", few, [](int count) {
        Listener* owner = Listeners(1)[0];
        for (int i = 0; i < count; ++i) StartRoutine(owner, owner->Wait(), std::to_string(i));
        double start = Now();
        for (int i = 0; i < count; ++i) StopRoutines(owner, std::to_string(i));
        return start;
    });
    Measure("children are destroyed, first to last", few, [](int count) {
        std::vector<Listener*> listeners = Listeners(count);
        double start = Now();
        for (Listener* listener : listeners) DestroyNow(listener->GetObject());
        return start;
    });
    Measure("the first child is destroyed", few, [](int count) {
        SceneObject* parent = Listeners(count)[0]->GetObject()->GetParent();
        double start = Now();
        while (parent->ChildCount() > 0) DestroyNow(parent->GetChild(0));
        return start;
    });
    Measure("every second child moves away", few, [](int count) {
        std::vector<Listener*> listeners = Listeners(count);
        SceneObject* other = Scenes::Active()->AddObject("other");
        double start = Now();
        for (int i = 0; i < count; i += 2) listeners[std::size_t(i)]->GetObject()->SetParent(other);
        return start;
    });
    Measure("keys are removed from a JSON object", few, [](int count) {
        JsonObject object;
        for (int i = 0; i < count; ++i) object.Set(std::to_string(i), i);
        double start = Now();
        for (int i = 0; i < count; ++i) object.Remove(std::to_string(i));
        return start;
    });
    Measure("a JSON array is emptied from the front", few, [](int count) {
        JsonArray array;
        for (int i = 0; i < count; ++i) array.Add(i);
        double start = Now();
        while (array.Count() > 0) array.RemoveAt(0);
        return start;
    });
}

}  // namespace

int main() {
    SampleTown town;
    MeasureTown();
    MeasureTools();
}
