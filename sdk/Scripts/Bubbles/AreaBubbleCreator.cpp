#include "sdk/Scripts/Bubbles/AreaBubbleCreator.h"

#include "sdk/Scripts/Bubbles/Bubbles.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/User/Player.h"
#include "sdk/Scripts/Zones/Area.h"
#include "sdk/Scripts/Zones/AreaManager.h"

namespace {

constexpr const char* timer = "timer";

}  // namespace

void AreaBubbleCreator::Init() {
    Player::OnBeforeLoad.Add(&HideAll);
    Area::OnTimerBegin.Add(&PutTimer);
    Area::OnTimerEnd.Add(&PutFinishedIcon);
    Area::OnGlobalUnlocked.Add(&RefreshIcons);
}

void AreaBubbleCreator::HideAll(Player*, bool) {
    auto manager = AreaManager::instance();
    if (!manager) return;
    for (const Ref<Area>& area : manager->AllAreas()) {
        if (area) RefreshIcons(area, true);
    }
}

void AreaBubbleCreator::RefreshIcons(Area* area, bool unlocked) {
    if (unlocked) {
        Bubbles::HideAll(area->GetObject(), false);
    } else if (Extensions::Contains(AreaManager::instance()->AreasInProgress(), Ref<Area>(area)) &&
               area->UnlockFinishTime() <= Clocks::time) {
        PutFinishedIcon(area);
    }
}

void AreaBubbleCreator::PutTimer(Area* area) {
    Bubbles::ShowCustom(area->GetObject(), timer, {Bubbles::BClock()});
}

// Over the clock. A tap on it opens the area, as one on the ground does.
void AreaBubbleCreator::PutFinishedIcon(Area* area) {
    auto open = [area = Ref<Area>(area)] {
        if (area && Player::Active()->IsCurrent()) AreaManager::instance()->OnAreaSelect(area);
    };
    Bubbles::ShowCustom(area->GetObject(), timer, {Bubbles::BIcon(Icons::area, open)});
}
