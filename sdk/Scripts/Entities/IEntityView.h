#pragma once

class EntityBase;
class EntityData;

// Scripts on an entity's model that want to know whose view they are. Called each time the view is built; a
// preview passes no entity.
class IEntityView {
public:
    virtual ~IEntityView() = default;
    virtual void Init(EntityBase* entity, const EntityData* row) = 0;
};
