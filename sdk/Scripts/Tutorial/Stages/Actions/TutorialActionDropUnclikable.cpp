#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionDropUnclikable.h"

#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"

void TutorialActionDropUnclikable::Begin() {
    std::erase_if(Owner->Targets(), [](const Ref<EntityBase>& target) {
        auto data = target ? target->GetData<ComponentMapObjectData>() : nullptr;
        return !data || !data->IsClickable();
    });
    TargetsChanged();
    Complete();
}
