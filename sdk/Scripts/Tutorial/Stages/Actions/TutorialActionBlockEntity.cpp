#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionBlockEntity.h"

#include "engine/base/Fields.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"

namespace {

constexpr std::uint8_t priority = 25;

const Object* VoterOf(ITutorialStageController* root) {
    return dynamic_cast<Object*>(root);
}

}  // namespace

void TutorialActionBlockEntity::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("BlockMode", BlockMode);
}

void TutorialActionBlockEntity::Begin() {
    WhenRootStops<&TutorialActionBlockEntity::OnStop>();
    DataList& voted = Maps[Root()];
    for (const Ref<EntityBase>& target : LivingTargets()) {
        auto data = target->GetData<ComponentMapObjectData>();
        if (!data) continue;
        voted.push_back(data);
        if (BlockMode == Mode::Clear) {
            data->IsClickableReset(VoterOf(Root()));
        } else {
            data->IsClickableSet(VoterOf(Root()), BlockMode == Mode::Unblock, priority);
        }
    }
    Complete();
}

void TutorialActionBlockEntity::OnStop(ITutorialStageController* root) {
    for (const Ref<ComponentMapObjectData>& data : Maps.Take(root)) {
        if (data) data->IsClickableReset(VoterOf(root));
    }
}
