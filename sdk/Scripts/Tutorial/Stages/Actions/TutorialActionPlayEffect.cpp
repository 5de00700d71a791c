#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionPlayEffect.h"

#include "engine/base/Fields.h"
#include "sdk/Scripts/ClickerManager/ClickerObjectBase.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"

void TutorialActionPlayEffect::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("EffectName", EffectName);
}

void TutorialActionPlayEffect::Begin() {
    EntityBase* target = Extensions::First(LivingTargets());
    if (target) ClickerObjectBase::PlayPuff(target->ViewObjectPosition(), EffectName);
    Complete();
}
