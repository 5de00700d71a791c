#include "sdk/Scripts/Database/DBComponentManager.h"

#include "engine/base/Fields.h"
#include "engine/base/Log.h"

void DBComponentManager::Fields(FieldVisitor& fields) {
    DataAsset::Fields(fields);
    fields("components", _components);
}

iComponent* DBComponentManager::GetComponent(const ClassInfo& type) const {
    for (const Ref<iComponent>& component : _components) {
        if (&component->GetClass() == &type) return component;
    }
    return nullptr;
}

void DBComponentManager::AddComponent(iComponent* component) {
    if (GetComponent(component->GetClass())) {
        Log::Warning("Component " + component->GetClass().name + " do already exist.");
        return;
    }
    _components.emplace_back(component);
}

iComponent* DBComponentManager::AddComponent(const ClassInfo& type) {
    if (iComponent* existing = GetComponent(type)) {
        Log::Warning("Component " + type.name + " do already exist.");
        return existing;
    }
    auto* component = static_cast<iComponent*>(type.create());
    component->name = component->NameShort();
    _components.emplace_back(component);
    Log::Info("Component " + component->NameFull() + " created.");
    component->OnCreate();
    return component;
}

iComponent* DBComponentManager::RequestComponent(const ClassInfo& type) {
    iComponent* existing = GetComponent(type);
    return existing ? existing : AddComponent(type);
}

void DBComponentManager::RemoveComponent(iComponent* component) {
    if (std::erase(_components, component) == 0) return;
    Log::Info("Component " + component->NameFull() + " destroyed.");
    DestroyNow(component);
}
