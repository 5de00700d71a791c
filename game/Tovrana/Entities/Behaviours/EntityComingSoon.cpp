#include "game/Tovrana/Entities/Behaviours/EntityComingSoon.h"

#include "game/Scripts/GUI/SoaringText.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"

void EntityComingSoon::Init() {
    EntityBase::Init();
    auto map = GetData<ComponentMapObjectData>();
    if (!map) return;
    map->OnSelectFirst.Add(&EntityComingSoon::OnTap);
    map->SetIsDraggable(false);
}

bool EntityComingSoon::OnTap(bool isOwnTown) {
    if (isOwnTown) SoaringText::Say(Language::Get("comingsoon"));
    return isOwnTown;
}
