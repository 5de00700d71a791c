#include "game/Scripts/Pool/SpawnableProp.h"

#include <utility>

void SpawnableProp::Despawn() {
    if (EventHandler call = std::exchange(onDespawn, {})) call();
    if (pool) pool->Despawn(GetObject());
}

Routine SpawnableProp::ExpireRoutine() {
    co_await DurationRoutine();
    Despawn();
}

Routine SpawnableProp::DurationRoutine() {
    co_await NextFrame();
}
