#include "sdk/Scripts/GUI/GUILink.h"

#include "engine/base/Fields.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Scripts/Entities/EntityBase.h"

void GUILink::Fields(FieldVisitor& fields) {
    fields("Type", Type);
}

bool CategoryLink::IsMatched(const EntityBase* entity) const {
    return entity->EntityData()->Category() == Category;
}
void CategoryLink::Fields(FieldVisitor& fields) {
    fields("Category", Category);
    GUILink::Fields(fields);
}

bool EntityLink::IsMatched(const EntityBase* entity) const {
    return entity->EntityData() == Entity;
}
void EntityLink::Fields(FieldVisitor& fields) {
    fields("Entity", Entity);
    GUILink::Fields(fields);
}

bool BehaviourLink::IsMatched(const EntityBase* entity) const {
    return Behaviour.Type() && entity->GetClass().IsA(*Behaviour.Type());
}
void BehaviourLink::Fields(FieldVisitor& fields) {
    fields("Behaviour", Behaviour);
    GUILink::Fields(fields);
}
