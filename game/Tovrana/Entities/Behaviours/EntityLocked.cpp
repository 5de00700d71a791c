#include "game/Tovrana/Entities/Behaviours/EntityLocked.h"

#include "engine/base/Fields.h"
#include "game/Scripts/GUI/SoaringText.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Map/ComponentMapObject.h"

void EntityLocked::Fields(FieldVisitor& fields) {
    EntityStatic::Fields(fields);
    fields("LockedMessage", LockedMessage);
}

void EntityLocked::Init() {
    EntityStatic::Init();
    if (!Map) return;
    Map->AllowOtherPlayerClicks = true;
    Map->OnSelectFirst.Add(this, &EntityLocked::OnTap);
}

bool EntityLocked::OnTap(bool) {
    SoaringText::Say(Language::Get(LockedMessage));
    return true;
}
