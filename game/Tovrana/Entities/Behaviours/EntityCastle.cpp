#include "game/Tovrana/Entities/Behaviours/EntityCastle.h"

#include "engine/base/Log.h"

bool EntityCastle::OnTap(bool) {
    Pending("Castle::AreaIndex");
    return true;
}
