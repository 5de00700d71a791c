#pragma once

#include <map>
#include <vector>

#include "engine/base/Ref.h"
#include "sdk/Scripts/Entities/Components/iComponent.h"

// Which steps the data of a component receive. `Undeclared` are listed only, and OnInit isn't called.
enum class UpdateEvent { Undeclared = -1, Noone = 0, PerFrame = 1, PerSecond = 2, Both = 3 };

// What all component descriptors share; ComponentBase adds the classes of settings and data.
class ComponentDescriptor : public iComponent {
public:
    void OnCreate() override;
    void Init() override;
    void Update(const EntitiesController* registry) override;
    void ForceUpdate(const EntitiesController* registry) override;
    ComponentSettingsBase* DuplicateSettings(const ComponentSettingsBase* settings,
                                             DatabaseEntry* entry) override;
    ComponentSettingsBase* MakeSettings(DatabaseEntry* entry, Database* table,
                                        const std::string& categoryKey) override;
    void RemoveSettings(ComponentSettingsBase* settings) override;
    void Subscribe(iComponentData* data) override;
    void Unsubscribe(iComponentData* data) override;
    ComponentSettingsBase* GetDefaults(const std::string& categoryKey) override;
    ComponentSettingsBase* GetDefaults() override;
    void ClearDefaults(const std::string& categoryKey) override;

    const std::vector<Ref<ComponentSettingsBase>>& GetSettings() const { return existingSettings; }

protected:
    void Teardown() override;
    virtual UpdateEvent Events() const { return UpdateEvent::Undeclared; }
    virtual void OnInit() {}
    virtual void OnUpdate() {}

private:
    ComponentSettingsBase* InitSettings(const DatabaseEntry* entry, const std::string& settingsName,
                                        const std::string& categoryKey);
    void CloseHoles();
    template <class Step>
    void StepObjects(const EntitiesController* registry, Step step);

    struct Subscriber {
        Ref<iComponentData> data;
        // Of its entity, which never moves to another town.
        const EntitiesController* registry;
    };
    // Every living data object in the order of subscription; holes are closed after each step.
    std::vector<Subscriber> Objects;
    int holes = 0;
    bool isStepping = false;
    float timer = 0;
    std::vector<Ref<ComponentSettingsBase>> existingSettings;
    std::map<std::string, Ref<ComponentSettingsBase>> categoryDefaults;
    Ref<ComponentSettingsBase> DefaultSettings;
};
