#pragma once

#include <vector>

#include "sdk/Scripts/Entities/Components/iComponent.h"
#include "sdk/Scripts/Entities/Components/iComponentData.h"
#include "sdk/Scripts/Tools/JsonObject.h"

// What the data objects of all components share; ComponentDataBase adds the classes of component and
// settings.
class ComponentDataCore : public iComponentData {
public:
    Ref<EntityView> View;

    const Ref<EntityBase>& Entity() const override { return entity; }
    iComponent* GetOwner() const override { return owner; }
    ComponentSettingsBase* GetSettings() const override { return settings; }
    std::string NameShort() const override { return owner->NameShort(); }
    std::string DisplayName() const override;

    void Init(EntityBase* entity, iComponent* component) override;
    void Destroy() override;
    void UpdateSecond(float) override {}
    void UpdateFrame() override {}
    void OnViewEnable(EntityView* view) override;
    void OnViewDisable() override;
    void OnStateChanged(EntityState) override {}
    // Absent when there is nothing to save.
    JsonObject Serialize() override { return nullptr; }
    void Deserialize(const JsonObject&) override {}

protected:
    virtual void OnInit() {}
    virtual void OnDestroy() {}
    // Component classes that the view must have; missing ones are added to it.
    virtual std::vector<const ClassInfo*> GetRequirements() const { return {}; }

private:
    Ref<EntityBase> entity;
    Ref<iComponent> owner;
    Ref<ComponentSettingsBase> settings;
};

template <class TComponent, class TSettings>
class ComponentDataBase : public ComponentDataCore {
public:
    TComponent* Owner() const { return static_cast<TComponent*>(GetOwner()); }
    TSettings* Settings() const { return static_cast<TSettings*>(GetSettings()); }
};
