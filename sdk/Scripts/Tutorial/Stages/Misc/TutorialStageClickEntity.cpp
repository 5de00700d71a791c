#include "sdk/Scripts/Tutorial/Stages/Misc/TutorialStageClickEntity.h"

#include <utility>

#include "engine/base/Fields.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"

void TutorialStageClickEntity::Fields(FieldVisitor& fields) {
    TutorialCondition::Fields(fields);
    fields("HighPriority", HighPriority);
}

void TutorialStageClickEntity::Begin() {
    GameCamera::Allow(this, GameCamera::Restrictions::None, Owner->Targets());
    EntityList tappable;
    for (const Ref<EntityBase>& target : Owner->Targets()) {
        Ref<ComponentMapObjectData> data = target ? target->GetData<ComponentMapObjectData>() : nullptr;
        if (!data) continue;
        tappable.push_back(target);
        SubscribedTo.push_back(data);
        if (HighPriority) {
            data->OnSelectFirst.Add(this, &TutorialStageClickEntity::OnFirstSelect);
        } else {
            data->OnSelectSecond.Add(this, &TutorialStageClickEntity::OnSelect);
        }
    }
    // Nobody is left who could be tapped.
    if (tappable.empty()) return Complete();
    CompleteWithout(std::move(tappable));
}

bool TutorialStageClickEntity::OnFirstSelect(bool isOwnTown) {
    Complete();
    return isOwnTown;
}

void TutorialStageClickEntity::End() {
    GameCamera::Disallow(this);
    for (const Ref<ComponentMapObjectData>& data : SubscribedTo) {
        if (!data) continue;
        data->OnSelectFirst.Remove(this, &TutorialStageClickEntity::OnFirstSelect);
        data->OnSelectSecond.Remove(this, &TutorialStageClickEntity::OnSelect);
    }
    SubscribedTo.clear();
}
