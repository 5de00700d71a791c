#include <algorithm>
#include <stdexcept>

#include "engine/base/Log.h"
#include "engine/scene/SceneObject.h"
#include "game/Tovrana/Population.h"
#include "sdk/Scripts/ClickerManager/ClickerSavedata.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Quests/AchievementManager.h"
#include "sdk/Scripts/Quests/Tasks.h"
#include "sdk/Scripts/Quests/ZQQuestManager.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/User/Player.h"
#include "sdk/Scripts/User/PlayerValue.h"

// The player's stored parts: which there are and where they hang.
namespace {

// What is read, and brought to a halt, before the rest. What a job grants that ended while the game was
// closed needs the items, and counts for achievements and purchases; the town asks which quests are complete;
// areas need the town.
constexpr std::string_view readFirst[] = {"Items", "Achievements", "Life Time Value", "Clickers",
                                          "Tasks", "Quests",       "Entities",        "Zones"};

std::vector<const ClassInfo*> FindSerializers() {
    std::vector<const ClassInfo*> found;
    for (const ClassInfo* type : Classes::All()) {
        if (!type->create || !type->IsA(ClassInfo::Of<PlayerStored>())) continue;
        for (const char* key : {"NameShort", "NameFull"}) {
            auto text = type->texts.find(key);
            if (text == type->texts.end()) {
                throw std::logic_error(type->name + " is registered without its " + key +
                                       ". PlayerStored.h says what that is");
            }
            for (const ClassInfo* other : found) {
                if (other->Text(key) != text->second) continue;
                throw std::logic_error(type->name + " is registered with the " + key + " of " + other->name +
                                       ", \"" + text->second + "\"");
            }
        }
        found.push_back(type);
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

void Player::CheckRegistered() {
    FindSerializers();
}

void Player::CheckHas(const ClassInfo& type) {
    if (type.IsA(ClassInfo::Of<PlayerStored>())) return;
    throw std::logic_error("No player has a " + type.name + ". Register it as a PlayerStored");
}

void Player::CheckComponents() {
    std::vector<const ClassInfo*> serializers = FindSerializers();
    std::erase_if(Components, [](const Ref<PlayerStored>& part) { return !part; });
    for (std::size_t i = 0; i < Components.size();) {
        const ClassInfo& type = Components[i]->GetClass();
        if (Extensions::Contains(serializers, &type)) {
            ++i;
        } else {
            RemoveComponent(type);
        }
    }
    for (const ClassInfo* type : serializers) {
        if (!type->IsA(ClassInfo::Of<PlayerStoredOptional>())) AddComponent(*type);
    }
}

std::vector<Ref<PlayerStored>> Player::PartsInReadingOrder() const {
    std::vector<Ref<PlayerStored>> parts = Components;
    std::erase_if(parts, [](const Ref<PlayerStored>& part) { return !part; });
    std::ranges::stable_sort(parts, {}, [](const Ref<PlayerStored>& part) {
        return std::ranges::find(readFirst, part->GetNameFull()) - std::begin(readFirst);
    });
    return parts;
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
        // The template's would go unused, with all that was authored.
        for (PlayerStored* stray : GetObject()->GetComponentsInChildren<PlayerStored>(true)) {
            if (&stray->GetClass() != &type) continue;
            Log::Error("The player's " + type.name + " stands on \"" + stray->GetObject()->name +
                       "\", but belongs on an object \"" + folder->name + "\"");
            ::Destroy(stray);
        }
        // It wakes as soon as its object is active, and may ask for its player then.
        folder->SetActive(false);
        part = dynamic_cast<PlayerStored*>(folder->AddComponent(type));
        if (part) part->Player = this;
        folder->SetActive(true);
    }
    if (!part) return nullptr;
    Extensions::AddOnce(Components, part);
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
