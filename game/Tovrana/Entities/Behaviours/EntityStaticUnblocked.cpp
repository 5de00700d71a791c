#include "game/Tovrana/Entities/Behaviours/EntityStaticUnblocked.h"

#include "engine/base/Log.h"

void EntityStaticUnblocked::Init() {
    EntityStatic::Init();
    Pending("AreaManager::FindArea");
}
