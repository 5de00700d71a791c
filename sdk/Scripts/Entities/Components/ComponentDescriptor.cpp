#include "sdk/Scripts/Entities/Components/ComponentDescriptor.h"

#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/scene/Hooks.h"
#include "sdk/Scripts/Database/DatabaseEntry.h"
#include "sdk/Scripts/Entities/Components/ComponentSettingsBase.h"
#include "sdk/Scripts/Entities/EntityBase.h"

// The settings that it made go with it.
void ComponentDescriptor::Teardown() {
    for (const Ref<ComponentSettingsBase>& settings : existingSettings) DestroyNow(settings);
    iComponent::Teardown();
}

void ComponentDescriptor::OnCreate() {
    Log::Info("Component is beeing created.");
}

// Every town's registry comes here. What its entities subscribed stays; nothing is ever subscribed twice.
void ComponentDescriptor::Init() {
    if (Events() != UpdateEvent::Undeclared) OnInit();
}

void ComponentDescriptor::Subscribe(iComponentData* data) {
    data->listPlace = int(Objects.size());
    Objects.push_back({data, data->Entity()->Controller});
}

void ComponentDescriptor::Unsubscribe(iComponentData* data) {
    int place = std::exchange(data->listPlace, -1);
    if (place < 0) return;
    Objects[std::size_t(place)].data = nullptr;
    // The order of the others stays. A step under way would skip somebody if they moved now.
    ++holes;
    if (!isStepping && holes * 2 > int(Objects.size())) CloseHoles();
}

void ComponentDescriptor::CloseHoles() {
    std::erase_if(Objects, [](const Subscriber& subscriber) { return !subscriber.data; });
    for (std::size_t i = 0; i < Objects.size(); ++i) Objects[i].data->listPlace = int(i);
    holes = 0;
}

template <class Step>
void ComponentDescriptor::StepObjects(const EntitiesController* registry, Step step) {
    bool wasStepping = std::exchange(isStepping, true);
    for (std::size_t i = Objects.size(); i-- > 0;) {
        iComponentData* data = Objects[i].registry == registry ? Objects[i].data.Get() : nullptr;
        if (!data) continue;
        Hooks::Guard("A step", data, [&] { step(*data); });
    }
    isStepping = wasStepping;
    if (!isStepping && holes > 0) CloseHoles();
}

void ComponentDescriptor::Update(const EntitiesController* registry) {
    int events = Events() == UpdateEvent::Undeclared ? 0 : int(Events());
    if (events & int(UpdateEvent::PerFrame))
        StepObjects(registry, [](iComponentData& data) { data.UpdateFrame(); });
    timer += Time::Delta();
    if (timer >= 1) {
        float seconds = timer;
        timer = 0;
        if (events & int(UpdateEvent::PerSecond)) {
            StepObjects(registry, [seconds](iComponentData& data) { data.UpdateSecond(seconds); });
        }
    }
    OnUpdate();
}

void ComponentDescriptor::ForceUpdate(const EntitiesController* registry) {
    timer = 1;
    Update(registry);
}

// ---- Settings ----

ComponentSettingsBase* ComponentDescriptor::InitSettings(const DatabaseEntry* entry,
                                                         const std::string& settingsName,
                                                         const std::string& categoryKey) {
    auto* settings = static_cast<ComponentSettingsBase*>(SettingsClass().create());
    settings->Init(this, entry, categoryKey);
    settings->name = settingsName + "_" + NameShort();
    existingSettings.emplace_back(settings);
    return settings;
}

ComponentSettingsBase* ComponentDescriptor::MakeSettings(DatabaseEntry* entry, Database*,
                                                         const std::string& categoryKey) {
    ComponentSettingsBase* settings = InitSettings(entry, std::to_string(entry->id), categoryKey);
    GetDefaults(categoryKey)->OnGUIChanged();
    return settings;
}

ComponentSettingsBase* ComponentDescriptor::DuplicateSettings(const ComponentSettingsBase*,
                                                              DatabaseEntry* entry) {
    return MakeSettings(entry, entry->Owner(), entry->GetCategoryKey());
}

void ComponentDescriptor::RemoveSettings(ComponentSettingsBase* settings) {
    std::erase(existingSettings, settings);
}

ComponentSettingsBase* ComponentDescriptor::GetDefaults(const std::string& categoryKey) {
    Ref<ComponentSettingsBase>& defaults = categoryDefaults[categoryKey];
    if (!defaults) defaults = InitSettings(nullptr, "def_" + categoryKey, categoryKey);
    return defaults;
}

ComponentSettingsBase* ComponentDescriptor::GetDefaults() {
    if (!DefaultSettings) DefaultSettings = InitSettings(nullptr, "def", "_global");
    return DefaultSettings;
}

void ComponentDescriptor::ClearDefaults(const std::string& categoryKey) {
    auto found = categoryDefaults.find(categoryKey);
    if (found == categoryDefaults.end()) return;
    if (found->second) found->second->Destroy();
    categoryDefaults.erase(found);
}
