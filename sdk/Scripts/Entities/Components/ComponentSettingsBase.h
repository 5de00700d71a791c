#pragma once

#include <string>

#include "engine/base/Ref.h"
#include "engine/content/DataAsset.h"

class DatabaseEntry;
class iComponent;

// The authored values of one component for one database row, for a category or for all.
class ComponentSettingsBase : public DataAsset {
public:
    void Fields(FieldVisitor& fields) override;

    void Init(iComponent* component, const DatabaseEntry* entry, const std::string& category);
    iComponent* Owner() const;
    void SetOwner(iComponent* component);
    // None for defaults.
    const DatabaseEntry* Data() const { return data; }
    bool GotUniqueSettings() const { return gotUniqueSettings && AllowUniqueSettings(); }
    void SetGotUniqueSettings(bool value) { gotUniqueSettings = value; }
    std::string GetCategory() const;
    void Destroy();

    virtual bool AllowUniqueSettings() const { return true; }
    virtual void OnInit() {}
    virtual void OnGUIChanged() {}

private:
    Ref<iComponent> owner;
    const DatabaseEntry* data = nullptr;
    bool gotUniqueSettings = false;
    mutable std::string categoryKey;
};
