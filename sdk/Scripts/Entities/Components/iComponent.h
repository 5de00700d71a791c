#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/ClassInfo.h"
#include "engine/base/Ref.h"
#include "engine/content/DataAsset.h"
#include "sdk/Scripts/Entities/Enumerations.h"
#include "sdk/Scripts/Tools/ISerializable.h"

class ComponentSettingsBase;
class Database;
class DatabaseEntry;
class EntitiesController;
class EntityBase;
class EntityView;
class iComponentData;

// An ability that entities can have. One descriptor for each kind, shared by all towns; it makes the settings
// of database rows and the data of living entities, and steps the latter. Derive from ComponentBase.
class iComponent : public DataAsset {
public:
    virtual void OnCreate() = 0;
    // Every registry that wakes calls it again; whoever is subscribed stays.
    virtual void Init() = 0;
    // Steps the data of the registry's own entities; others belong to a town that isn't shown.
    virtual void Update(const EntitiesController* registry) = 0;
    // Steps at once, with a per-second step in any case.
    virtual void ForceUpdate(const EntitiesController* registry) = 0;
    virtual const ClassInfo& SettingsClass() const = 0;
    virtual ComponentSettingsBase* DuplicateSettings(const ComponentSettingsBase* settings,
                                                     DatabaseEntry* entry) = 0;
    virtual ComponentSettingsBase* MakeSettings(DatabaseEntry* entry, Database* table,
                                                const std::string& categoryKey) = 0;
    virtual void RemoveSettings(ComponentSettingsBase* settings) = 0;
    virtual iComponentData* MakeData(EntityBase* entity) = 0;
    virtual void Subscribe(iComponentData* data) = 0;
    virtual void Unsubscribe(iComponentData* data) = 0;
    // Made on the first request.
    virtual ComponentSettingsBase* GetDefaults(const std::string& categoryKey) = 0;
    virtual ComponentSettingsBase* GetDefaults() = 0;
    virtual void ClearDefaults(const std::string& categoryKey) = 0;
    // The short name is the key of the component everywhere: in assets, in settings and in saves.
    virtual std::string NameShort() const = 0;
    virtual std::string NameFull() const = 0;
};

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
