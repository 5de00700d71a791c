#include "sdk/Scripts/Plugins/AdSources.h"

#include "engine/base/Fields.h"
#include "sdk/Scripts/User/Player.h"
#include "sdk/Scripts/User/PlayerValue.h"

void AdAudience::Fields(FieldVisitor& fields) {
    fields("spendingMask", spendingMask)("stayingMask", stayingMask);
}

bool AdAudience::isApplicable() const {
    const PlayerValue* value = Player::Current()->LifeTimeValue;
    return value && (stayingMask & int(value->Staying())) && (spendingMask & int(value->Spending()));
}
