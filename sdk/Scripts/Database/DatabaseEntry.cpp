#include "sdk/Scripts/Database/DatabaseEntry.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/content/Content.h"
#include "engine/view/Sprite.h"
#include "sdk/Scripts/Database/Database.h"
#include "sdk/Scripts/Entities/Components/ComponentSettingsBase.h"
#include "sdk/Scripts/Entities/Components/iComponent.h"
#include "sdk/Scripts/Localization/LanguageTables.h"

void DatabaseEntry::Fields(FieldVisitor& fields) {
    DataAsset::Fields(fields);
    fields("id", id)("icon", icon)("settings", settingsList);
}

void DatabaseEntry::SetChanged() {
    isChanged = true;
    SettingsList();
}

void DatabaseEntry::SetChangedCategory() {
    for (const DatabaseEntry* row : owner->GetByCategory(GetCategoryID())) {
        row->isChanged = true;
        row->SettingsList();
    }
}

DatabaseEntry* DatabaseEntry::Duplicate(int newID) const {
    auto* copy = static_cast<DatabaseEntry*>(GetClass().create());
    CopyFields(*copy, *this, {});
    copy->id = newID;
    copy->name = GetClass().name + std::to_string(newID);
    copy->owner = owner;
    copy->settingsList.clear();
    for (const Ref<ComponentSettingsBase>& settings : settingsList) {
        copy->settingsList.emplace_back(settings->Owner()->DuplicateSettings(settings, copy));
    }
    copy->isChanged = false;
    return copy;
}

void DatabaseEntry::ApplyGlobals() {
    const std::vector<Ref<iComponent>>* components = ComponentList();
    if (!components) return;
    for (const Ref<iComponent>& component : *components)
        component->GetDefaults(GetCategoryKey())->OnGUIChanged();
}

void DatabaseEntry::CheckTexts() const {
    if (std::string fault = LanguageTables::FindFault(name); !fault.empty()) Content::Fault(*this, fault);
}

std::vector<std::string> DatabaseEntry::StraySettings() const {
    std::vector<std::string> stray;
    const std::vector<Ref<iComponent>>* components = ComponentList();
    for (const Ref<ComponentSettingsBase>& settings : settingsList) {
        if (!settings || settings->Owner() || !components) continue;
        if (std::ranges::none_of(*components, [&](const Ref<iComponent>& component) {
                return &component->SettingsClass() == &settings->GetClass();
            })) {
            stray.push_back(settings->GetClass().name);
        }
    }
    return stray;
}

// Authored settings know their component once the row's category does.
const std::vector<Ref<ComponentSettingsBase>>& DatabaseEntry::SettingsList() const {
    if (!isChanged) return settingsList;
    const std::vector<Ref<iComponent>>* components = ComponentList();
    if (!components) return settingsList;
    auto* row = const_cast<DatabaseEntry*>(this);
    for (const Ref<ComponentSettingsBase>& settings : settingsList) {
        for (const Ref<iComponent>& component : *components) {
            if (settings && !settings->Owner() && &component->SettingsClass() == &settings->GetClass()) {
                settings->Init(component, this, GetCategoryKey());
            }
        }
    }
    auto isWanted = [&](const Ref<ComponentSettingsBase>& settings) {
        return settings && settings->Owner() &&
               std::any_of(components->begin(), components->end(), [&](const Ref<iComponent>& component) {
                   return component->NameShort() == settings->Owner()->NameShort();
               });
    };
    for (std::size_t i = settingsList.size(); i-- > 0;) {
        if (isWanted(settingsList[i])) continue;
        if (settingsList[i]) settingsList[i]->Destroy();
        settingsList.erase(settingsList.begin() + std::ptrdiff_t(i));
    }
    for (const Ref<iComponent>& component : *components) {
        if (!GetSettings(component)) {
            settingsList.emplace_back(component->MakeSettings(row, owner, GetCategoryKey()));
        }
    }
    isChanged = false;
    return settingsList;
}

ComponentSettingsBase* DatabaseEntry::GetSettings(const iComponent* component) const {
    std::string wanted = component->NameShort();
    for (const Ref<ComponentSettingsBase>& settings : settingsList) {
        if (settings && settings->Owner() && settings->Owner()->NameShort() == wanted) return settings;
    }
    return nullptr;
}

ComponentSettingsBase* DatabaseEntry::GetSettings(const ClassInfo& exactClass) const {
    for (const Ref<ComponentSettingsBase>& settings : settingsList) {
        if (settings && &settings->GetClass() == &exactClass) return settings;
    }
    return nullptr;
}

void DatabaseEntry::Teardown() {
    SettingsFree();
    DataAsset::Teardown();
}

void DatabaseEntry::SettingsFree() {
    std::vector<Ref<ComponentSettingsBase>> leaving = std::move(settingsList);
    settingsList.clear();
    for (const Ref<ComponentSettingsBase>& settings : leaving) {
        if (settings) settings->Destroy();
    }
}
