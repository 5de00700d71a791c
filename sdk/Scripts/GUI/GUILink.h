#pragma once

#include "sdk/Scripts/Entities/Enumerations.h"
#include "sdk/Scripts/Tools/TypeSerialized.h"

class EntityBase;
class EntityData;

// Says which window opens for which entities.
struct GUILink {
    // The window's class.
    TypeSerialized Type;

    virtual ~GUILink() = default;
    virtual bool IsMatched(const EntityBase* entity) const = 0;
    void Fields(FieldVisitor& fields);
};

struct CategoryLink : GUILink {
    EntityCategory Category = EntityCategory::None;
    bool IsMatched(const EntityBase* entity) const override;
    void Fields(FieldVisitor& fields);
};

struct EntityLink : GUILink {
    const EntityData* Entity = nullptr;
    bool IsMatched(const EntityBase* entity) const override;
    void Fields(FieldVisitor& fields);
};

struct BehaviourLink : GUILink {
    TypeSerialized Behaviour;
    bool IsMatched(const EntityBase* entity) const override;
    void Fields(FieldVisitor& fields);
};
