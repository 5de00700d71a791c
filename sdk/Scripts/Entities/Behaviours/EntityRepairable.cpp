#include "sdk/Scripts/Entities/Behaviours/EntityRepairable.h"

#include "game/Scripts/GUI/SoaringText.h"
#include "sdk/Scripts/Entities/Components/ComponentAnimator.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Map/ComponentMapObject.h"
#include "sdk/Scripts/User/PlayerExperience.h"
#include "sdk/Scripts/Zones/Area.h"

void EntityRepairable::Init() {
    RepairableEntity::Init();
    Anim = GetData<ComponentAnimatorData>();
    if (Map) Map->SetIsDraggable(false);
}

void EntityRepairable::OnWorkDone() {
    RepairableEntity::OnWorkDone();
    if (!UseTent) Job->ClaimDropAll();
    SetIsRepaired(true);
}

void EntityRepairable::Refresh() {
    SetMode(IsRepaired() ? 1 : 0);
    if (Anim && Anim->HasParameter("IsRepaired")) Anim->SetBool("IsRepaired", IsRepaired());
}

bool EntityRepairable::RefuseOutOfReach() {
    if (int(PlayerExperience::instance()->levels.size()) < RepairInfo->Level) {
        SoaringText::Say(Language::Get("coming_soon"));
        return true;
    }
    return Area && !Area->Unlocked() && !Area->IsClickable();
}
