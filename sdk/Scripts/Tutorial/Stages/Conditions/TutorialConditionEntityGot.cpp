#include "sdk/Scripts/Tutorial/Stages/Conditions/TutorialConditionEntityGot.h"

#include "engine/base/Fields.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Scripts/Entities/Behaviours/EntityBuilder.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/User/Player.h"

void TutorialConditionEntityGot::Fields(FieldVisitor& fields) {
    TutorialCondition::Fields(fields);
    fields("Entity", Entity)("Count", Count)("IncludeNotComplete", IncludeNotComplete);
}

void TutorialConditionEntityGot::Begin() {
    if (IsMet()) return Complete();
    // A finished building is a new entity.
    EntityBase::OnEntityCreate.Add(this, &TutorialConditionEntityGot::OnCreated);
}

void TutorialConditionEntityGot::OnCreated(EntityBase*) {
    if (IsMet()) Complete();
}

void TutorialConditionEntityGot::End() {
    EntityBase::OnEntityCreate.Remove(this, &TutorialConditionEntityGot::OnCreated);
}

bool TutorialConditionEntityGot::IsMet() const {
    return Player::Current()->Entities->CountEntities([this](EntityBase* entity) {
        bool isBuilt = !dynamic_cast<const EntityBuilder*>(entity);
        return entity->PlacedData() == Entity && (isBuilt || IncludeNotComplete);
    }) >= Count;
}
