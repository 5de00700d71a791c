#pragma once

#include <string>

#include "engine/base/ClassInfo.h"
#include "engine/content/DataAsset.h"

class ComponentSettingsBase;
class Database;
class DatabaseEntry;
class EntitiesController;
class EntityBase;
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
