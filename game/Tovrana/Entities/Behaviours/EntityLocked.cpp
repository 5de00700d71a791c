#include "game/Tovrana/Entities/Behaviours/EntityLocked.h"

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "game/Scripts/GUI/SoaringText.h"
#include "sdk/Scripts/Localization/Language.h"

void EntityLocked::Fields(FieldVisitor& fields) {
    EntityStatic::Fields(fields);
    fields("LockedMessage", LockedMessage);
}

void EntityLocked::Init() {
    EntityStatic::Init();
    Pending("ComponentMapObjectData::OnSelectFirst");
}

bool EntityLocked::OnTap(bool) {
    SoaringText::instance()->Init(Language::Get(LockedMessage));
    return true;
}
