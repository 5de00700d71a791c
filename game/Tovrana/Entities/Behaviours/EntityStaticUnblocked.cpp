#include "game/Tovrana/Entities/Behaviours/EntityStaticUnblocked.h"

#include "game/Scripts/GUI/SoaringText.h"
#include "sdk/Scripts/Map/ComponentMapObject.h"
#include "sdk/Scripts/User/Player.h"
#include "sdk/Scripts/Zones/AreaManager.h"

// While a town is being read its land isn't known yet.
void EntityStaticUnblocked::Start() {
    Ref<Area> area = Map ? AreaManager::FindArea(ViewObjectWorldPosition()) : nullptr;
    if (!area) return;
    // Above the area's own vote.
    Map->IsClickableSet(this, true, 2);
    Map->OnSelectFirst.Add(this, [this, area](bool isOwnTown) {
        if (isOwnTown && (area->Unlocked() || GetPlayer()->level() >= area->Level)) return false;
        SoaringText::SayLevel(area->Level);
        return true;
    });
}
