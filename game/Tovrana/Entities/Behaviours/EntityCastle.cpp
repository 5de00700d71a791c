#include "game/Tovrana/Entities/Behaviours/EntityCastle.h"

#include "engine/base/Log.h"
#include "sdk/Scripts/Map/ComponentMapObject.h"

void EntityCastle::Init() {
    EntityStatic::Init();
    if (Map) Map->OnSelectFirst.Add(this, &EntityCastle::OnTap);
}

bool EntityCastle::OnTap(bool) {
    Pending("Castle::AreaIndex");
    return true;
}
