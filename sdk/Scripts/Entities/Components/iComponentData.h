#pragma once

#include <string>

#include "engine/base/Ref.h"
#include "sdk/Scripts/Entities/Enumerations.h"
#include "sdk/Scripts/Tools/ISerializable.h"

class ComponentSettingsBase;
class EntityBase;
class EntityView;
class iComponent;

// What one entity's ability knows at run time. Derive from ComponentDataBase.
class iComponentData : public Object, public ISerializable<JsonObject> {
public:
    virtual const Ref<EntityBase>& Entity() const = 0;
    virtual iComponent* GetOwner() const = 0;
    virtual ComponentSettingsBase* GetSettings() const = 0;
    virtual void Init(EntityBase* entity, iComponent* component) = 0;
    virtual void Destroy() = 0;
    virtual void UpdateSecond(float seconds) = 0;
    virtual void UpdateFrame() = 0;
    virtual void OnViewEnable(EntityView* view) = 0;
    virtual void OnViewDisable() = 0;
    virtual void OnStateChanged(EntityState state) = 0;
    virtual std::string NameShort() const = 0;

private:
    friend class ComponentDescriptor;
    // In the list of its component.
    int listPlace = -1;
};
