// A frame of a large town, against a plain loop over the same production queues in one array; loading and
// saving it.

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <vector>

#include "bench/SampleTown.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Scripts/Entities/Components/ComponentJobQueueData.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Tools/Clocks.h"

namespace {

constexpr int steps = 100;

template <class Work>
double Microseconds(Work work, int runs) {
    double best = 1e12;
    for (int run = 0; run < runs; ++run) {
        auto start = std::chrono::steady_clock::now();
        work();
        best = std::min(
            best,
            std::chrono::duration<double, std::micro>(std::chrono::steady_clock::now() - start).count());
    }
    return best;
}

// What a queue needs to go on, without entities, views and events.
struct PlainJob {
    int product;
    int count;
    std::int64_t end;
};
struct PlainQueue {
    std::vector<PlainJob> jobs;
    std::vector<PlainJob> drops;
    int updates = 0;

    void Advance(std::int64_t now) {
        while (!jobs.empty() && now >= jobs.front().end) {
            drops.push_back(jobs.front());
            jobs.erase(jobs.begin());
        }
        updates += !jobs.empty();
    }
};

void Measure(int count) {
    EntitiesController& town = *Player::Current()->Entities;
    town.BeforeDeserialize();
    std::vector<PlainQueue> plain;
    for (int i = 0; i < count; ++i) {
        bool produces = i % 5 == 0;
        const EntityData* row = EntityDatabase::instance()->Item(produces ? "mill" : "house_1");
        EntityBase* entity = EntityBase::Create(row, {float(i % 100), 0, float(i / 100)}, 0, &town);
        if (!produces) continue;
        auto queue = entity->GetData<ComponentJobQueueData>();
        queue->AddJob(100'000, 17, 1);
        plain.push_back({{{17, 1, queue->GetCurrentJob()->endingTime}}, {}, 0});
    }
    while (EntitiesController::Loading()) Frame::Step(1 / 60.0f);

    // A frame in which all queues take their step, as they do once a second.
    double ours = Microseconds(
        [&] {
            for (int step = 0; step < steps; ++step) town.ForceUpdate();
        },
        20);
    double byHand = Microseconds(
        [&] {
            for (int step = 0; step < steps; ++step) {
                for (PlainQueue& queue : plain) queue.Advance(Clocks::time);
            }
        },
        20);
    std::printf("%5d entities: the logic of a frame %.1f us, by hand %.1f us, %.1f times\n", count,
                ours / steps, byHand / steps, ours / byHand);

    JsonObject saved;
    double save = Microseconds([&] { saved = town.Serialize(); }, 5);
    double load = Microseconds(
        [&] {
            town.BeforeDeserialize();
            town.Deserialize(saved);
        },
        3);
    std::printf("               to a record %.2f ms, from it %.2f ms\n", save / 1000, load / 1000);
}

}  // namespace

int main() {
    SampleTown town;
    for (int count : {1000, 10'000}) Measure(count);
}
