#include <algorithm>
#include <stdexcept>

#include "engine/base/Log.h"
#include "game/Tovrana/Population.h"
#include "sdk/Scripts/ClickerManager/ClickerSavedata.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Quests/AchievementManager.h"
#include "sdk/Scripts/Quests/Tasks.h"
#include "sdk/Scripts/Quests/ZQQuestManager.h"
#include "sdk/Scripts/User/Player.h"
#include "sdk/Scripts/User/PlayerValue.h"

// The player's stored parts: which there are and where they hang.
namespace {

// The order in which parts are added that a player's template doesn't bring.
constexpr std::string_view partOrder[] = {
    "AchievementManager", "AreaSavedata",  "ZQQuestManager", "ClickerSavedata", "EntitiesController",
    "FriendReward",       "PlayerData",    "PlayerItems",    "Tasks",           "PlayerValue",
    "Population",         "SocialManager", "Tutorials"};

std::vector<const ClassInfo*> FindSerializers() {
    std::vector<const ClassInfo*> found;
    for (std::string_view name : partOrder) {
        if (const ClassInfo* type = Classes::Find(name)) found.push_back(type);
    }
    for (const ClassInfo* type : Classes::All()) {
        bool isPart = type->create && type->IsA(ClassInfo::Of<PlayerStored>());
        if (isPart && std::ranges::count(found, type) == 0) found.push_back(type);
    }
    return found;
}

}  // namespace

void Player::SetUpParts() {
    CheckComponents();
    Entities = AddComponent<EntitiesController>();
    Items = AddComponent<PlayerItems>();
    Achievements = AddComponent<AchievementManager>();
    Clickers = AddComponent<ClickerSavedata>();
    Quests = AddComponent<ZQQuestManager>();
    Population = AddComponent<::Population>();
    LifeTimeValue = AddComponent<PlayerValue>();
    Tasks = AddComponent<::Tasks>();
}

void Player::CheckComponents() {
    std::vector<const ClassInfo*> serializers = FindSerializers();
    std::erase_if(Components, [](const Ref<PlayerStored>& part) { return !part; });
    for (std::size_t i = 0; i < Components.size();) {
        const ClassInfo& type = Components[i]->GetClass();
        if (std::ranges::count(serializers, &type) > 0) {
            ++i;
        } else {
            RemoveComponent(type);
        }
    }
    for (const ClassInfo* type : serializers) {
        if (!type->IsA(ClassInfo::Of<PlayerStoredOptional>())) AddComponent(*type);
    }
}

PlayerStored* Player::AddComponent(const ClassInfo& type) {
    if (!type.create) return nullptr;
    SceneObject* folder = GetFolder(type.Text("NameFull"));
    PlayerStored* part = nullptr;
    for (const Ref<Component>& component : folder->Components()) {
        if (&component->GetClass() == &type) part = dynamic_cast<PlayerStored*>(component.Get());
    }
    if (part) {
        part->Player = this;
    } else {
        // It wakes as soon as its object is active, and may ask for its player then.
        folder->SetActive(false);
        part = dynamic_cast<PlayerStored*>(folder->AddComponent(type));
        if (part) part->Player = this;
        folder->SetActive(true);
    }
    if (!part) return nullptr;
    if (std::ranges::count(Components, part, &Ref<PlayerStored>::Get) == 0) Components.emplace_back(part);
    return part;
}

PlayerStored* Player::GetComponent(const ClassInfo& exactType) const {
    for (const Ref<PlayerStored>& part : Components) {
        if (part && &part->GetClass() == &exactType) return part;
    }
    return nullptr;
}

void Player::RemoveComponent(const ClassInfo& type) {
    PlayerStored* removed = GetComponent(type);
    std::erase_if(Components, [removed](const Ref<PlayerStored>& part) { return part == removed; });
    RemoveFolder(type.Text("NameFull"));
}

void Player::SetPartsEnabled(bool isEnabled) {
    std::vector<Ref<PlayerStored>> parts = Components;
    for (const Ref<PlayerStored>& part : parts) {
        if (!part) continue;
        if (isEnabled) {
            part->OnActivated();
        } else {
            part->OnDeactivated();
        }
        part->SetEnabled(isEnabled);
    }
}

SceneObject* Player::GetFolder(const std::string& name) {
    Ref<SceneObject>& folder = folders[name];
    if (!folder) folder = GetObject()->FindChild(name);
    if (!folder) folder = ::Create<SceneObject>(name);
    if (folder->GetParent() != GetObject()) folder->SetParent(GetObject(), Keep::Local);
    return folder;
}

void Player::RemoveFolder(const std::string& name) {
    DestroyNow(GetFolder(name));
    folders.erase(name);
}
