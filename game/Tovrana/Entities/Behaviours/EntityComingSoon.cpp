#include "game/Tovrana/Entities/Behaviours/EntityComingSoon.h"

#include "engine/base/Log.h"
#include "game/Scripts/GUI/SoaringText.h"
#include "sdk/Scripts/Localization/Language.h"

void EntityComingSoon::Init() {
    EntityBase::Init();
    Pending("ComponentMapObjectData::OnSelectFirst");
}

bool EntityComingSoon::OnTap(bool isOwnTown) {
    if (isOwnTown) SoaringText::instance()->Init(Language::Get("comingsoon"));
    return isOwnTown;
}
