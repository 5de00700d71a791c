#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionShowAnimation.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "game/Scripts/GUI/Windows/Progress/UITraningAnimation.h"
#include "game/Tovrana/Entities/Behaviours/EntityFarm.h"
#include "sdk/Scripts/Entities/Behaviours/EntityAnimal.h"
#include "sdk/Scripts/Entities/Components/ComponentJobQueueData.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Quests/AchievementManager.h"
#include "sdk/Scripts/User/Player.h"

void TutorialActionShowAnimation::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("typeAnim", typeAnim);
}

bool TutorialActionShowAnimation::IsKnown() const {
    Ref<EntitiesController> town = Player::Current()->Entities;
    if (typeAnim == TraningAnimationEnum::FeedAnimal) {
        return town->GetEntity<EntityAnimal>([](EntityBase* animal) {
            auto jobs = static_cast<EntityAnimal*>(animal)->jobs;
            return jobs->GotJob() || jobs->GotDrop();
        });
    }
    if (typeAnim != TraningAnimationEnum::SowFields) return false;
    auto isSown = [](EntityBase* field) { return !static_cast<EntityFarm*>(field)->IsIdle(); };
    // Whoever has brought in a harvest has sown before.
    auto isHarvest = [](const Achievement& one) {
        return one.actionType == AchievementType::Collect && one.progress > 0;
    };
    return town->GetEntity<EntityFarm>(isSown) ||
           std::ranges::any_of(AchievementManager::Instance()->Achivements, isHarvest);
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
