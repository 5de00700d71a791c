#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionShowAnimation.h"

#include "engine/base/Fields.h"
#include "game/Scripts/GUI/Windows/Progress/UITraningAnimation.h"
#include "game/Tovrana/Entities/Behaviours/EntityFarm.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/User/Player.h"

void TutorialActionShowAnimation::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("typeAnim", typeAnim);
}

bool TutorialActionShowAnimation::IsKnown() const {
    return typeAnim == TraningAnimationEnum::SowFields &&
           Player::Current()->Entities->GetEntity<EntityFarm>(
               [](EntityBase* field) { return !static_cast<EntityFarm*>(field)->IsIdle(); });
}

void TutorialActionShowAnimation::Begin() {
    if (IsKnown()) return Complete();
    window = GUIManager::GetWindow<UITraningAnimation>();
    if (window) window->PlayAnim(typeAnim, true);
    // Nobody would close what didn't open.
    if (!window || !window->IsOpened()) return Complete();
    window->OnThisClosed.Add(this, &TutorialActionShowAnimation::Complete);
}

void TutorialActionShowAnimation::End() {
    if (window) window->OnThisClosed.Remove(this, &TutorialActionShowAnimation::Complete);
}
