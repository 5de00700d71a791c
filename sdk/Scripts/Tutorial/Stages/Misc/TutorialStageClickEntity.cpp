#include "sdk/Scripts/Tutorial/Stages/Misc/TutorialStageClickEntity.h"

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/Map/ComponentMapObject.h"

void TutorialStageClickEntity::Fields(FieldVisitor& fields) {
    TutorialCondition::Fields(fields);
    fields("HighPriority", HighPriority);
}

void TutorialStageClickEntity::Begin() {
    if (Owner->Targets().empty()) return Complete();
    Pending("GameCamera::Allow");
    for (const Ref<EntityBase>& target : Owner->Targets()) {
        Ref<ComponentMapObjectData> data = target ? target->GetData<ComponentMapObjectData>() : nullptr;
        if (!data) continue;
        SubscribedTo.push_back(data);
        if (HighPriority) {
            data->OnSelectFirst.Add(this, &TutorialStageClickEntity::OnFirstSelect);
        } else {
            data->OnSelectSecond.Add(this, &TutorialStageClickEntity::OnSelect);
        }
    }
}

bool TutorialStageClickEntity::OnFirstSelect(bool isOwnTown) {
    Complete();
    return isOwnTown;
}

void TutorialStageClickEntity::End() {
    Pending("GameCamera::Disallow");
    for (const Ref<ComponentMapObjectData>& data : SubscribedTo) {
        if (!data) continue;
        data->OnSelectFirst.Remove(this, &TutorialStageClickEntity::OnFirstSelect);
        data->OnSelectSecond.Remove(this, &TutorialStageClickEntity::OnSelect);
    }
    SubscribedTo.clear();
}
