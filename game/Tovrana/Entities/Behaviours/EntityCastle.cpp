#include "game/Tovrana/Entities/Behaviours/EntityCastle.h"

#include "game/Scripts/Castle.h"
#include "game/Scripts/GUI/SoaringText.h"
#include "sdk/Scripts/Entities/EntityView.h"
#include "sdk/Scripts/Map/ComponentMapObject.h"
#include "sdk/Scripts/User/Player.h"
#include "sdk/Scripts/Zones/AreaManager.h"

void EntityCastle::Init() {
    EntityStatic::Init();
    if (Map) Map->OnSelectFirst.Add(this, &EntityCastle::OnTap);
}

bool EntityCastle::OnTap(bool) {
    auto castle = GetViewComponentInChildren<Castle>();
    if (!castle || !AreaManager::GetUnlocked(castle->AreaIndex)) return true;
    if (::Player::Current()->level() >= castle->Level) return true;
    SoaringText::instance()->Init(castle->Level, 1);
    return false;
}
