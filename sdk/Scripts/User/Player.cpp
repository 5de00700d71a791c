#include "sdk/Scripts/User/Player.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/device/DeviceInfo.h"
#include "engine/device/Preferences.h"
#include "engine/scene/Scene.h"
#include "game/Tovrana/FriendReward.h"
#include "game/Tovrana/Population.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Scripts/ClickerManager/ClickerSavedata.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Quests/AchievementManager.h"
#include "sdk/Scripts/Quests/Tasks.h"
#include "sdk/Scripts/Quests/ZQQuestManager.h"
#include "sdk/Scripts/Social/SocialManager.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/Tutorial/Tutorials.h"
#include "sdk/Scripts/User/PlayerData.h"
#include "sdk/Scripts/User/PlayerExperience.h"
#include "sdk/Scripts/User/PlayerValue.h"
#include "sdk/Scripts/User/ProfileSlots.h"
#include "sdk/Scripts/Zones/AreaSavedata.h"

Event<bool&> Player::CanSave;
Event<Player*> Player::OnActiveChanged;
Event<Player*, bool> Player::OnBeforeLoad;
Event<Player*, bool> Player::OnLoaded;
Event<Player*, bool> Player::OnAfterLoaded;
Event<Player*, const GameVersion&> Player::OnVersionChanged;
Event<Player*> Player::OnSaved;
Event<Player*> Player::OnLevelUp;
Event<Player*> Player::OnLevelUpAnimation;
Event<> Player::NewBuildingListUpdate;

namespace {

struct State {
    Ref<Player> current;
    Ref<Player> active;
    Ref<SceneObject> group;
    ProfileDocument document;
};

State state;

}  // namespace

Player* Player::Current() { return state.current; }
Player* Player::Active() { return state.active; }
ProfileDocument& Player::param() { return state.document; }

void Player::SetActive(Player* player) {
    if (state.active == player) return;
    state.active = player;
    OnActiveChanged(player);
}

void Player::InitStatics() {
    state = {};
    CanSave.Clear();
    OnActiveChanged.Clear();
    OnBeforeLoad.Clear();
    OnLoaded.Clear();
    OnAfterLoaded.Clear();
    OnVersionChanged.Clear();
    OnSaved.Clear();
    OnLevelUp.Clear();
    OnLevelUpAnimation.Clear();
    NewBuildingListUpdate.Clear();
}

void Player::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("Components", Components)("PlayerTemplate", PlayerTemplate);
    fields("LevelDefault", LevelDefault)("fbLevel", fbLevel);
}

void Player::Awake() {
    if (!state.current) state.current = this;
    if (!state.active) state.active = this;
    if (!state.group) state.group = GetObject()->GetParent();
    SetUpParts();
    if (state.group) GetObject()->SetParent(state.group, Keep::Local);
    if (!IsCurrent()) return;
    AutosaveBegin();
    Load({}, true);
    PlayerExperience::LevelUpEvent.Add(this, &Player::UpdateNewsList);
}

Player* Player::Create() {
    SceneObject* original = state.current ? state.current->PlayerTemplate.Get() : nullptr;
    SceneObject* object = original ? original->Copy() : ::Create<SceneObject>("Player");
    if (!original) object->AddComponent<Player>();
    if (state.group) {
        object->SetParent(state.group, Keep::Local);
    } else {
        Scenes::Active()->Add(object);
    }
    return object->GetComponent<Player>();
}

// ---- Level ----

void Player::SetLevel(int value) {
    bool isHigher = value > _level;
    _level = value;
    if (!isHigher) return;
    Pending("UIExperience::OnAnimationEnd");
    OnLevelUp(this);
}

int Player::FBLevel() { return state.current->fbLevel; }
bool Player::FBAvailible() { return state.current->level() >= state.current->fbLevel; }
GameVersion Player::VersionCurrent() { return GameVersion::Current(); }
bool Player::IsVersionChanged() const { return VersionCurrent() > VersionLoaded; }

// ---- Buildings that became available ----

void Player::UpdateNewsList() {
    auto add = [this](int id) {
        if (!IsNewBuilding(id)) NewBuildingList.push_back(id);
    };
    EntityDatabase::NewsReport news = EntityDatabase::GetNews(_level);
    for (const auto& capacity : news.IncreasedCapacity) add(capacity.Entity->id);
    for (const EntityData* row : news.NewEntities) add(row->id);
    NewBuildingListUpdate();
}

void Player::RemoveFromNews(const std::vector<int>& shown) {
    std::erase_if(NewBuildingList, [&](int id) { return std::find(shown.begin(), shown.end(), id) != shown.end(); });
    NewBuildingListUpdate();
}

int Player::NewsInList(const std::vector<int>& tabContent) const {
    return int(std::count_if(tabContent.begin(), tabContent.end(), [this](int id) { return IsNewBuilding(id); }));
}

bool Player::IsNewBuilding(int id) const {
    return std::find(NewBuildingList.begin(), NewBuildingList.end(), id) != NewBuildingList.end();
}

// ---- Ids and days ----

std::string Player::UserId() const { return userID.empty() ? IMEI() : userID; }

std::string Player::IMEI() const {
    if (imei.empty()) imei = DeviceInfo::UniqueId();
    return imei;
}

// How many days lie between the last passing of the hour before `from`, and `to`.
float Player::DaysSince(double from, double to, int hour) {
    constexpr double day = 86400;
    double midnight = std::floor(from / day) * day;
    double elapsed = to - (midnight + hour * 3600);
    if (from - midnight < hour * 3600) elapsed += day;
    return float(elapsed / day);
}

bool Player::IsTimeReachedNow(int hour) const { return DaysSince(LastSaveUpdated, Clocks::Now(), hour) >= 1; }
bool Player::IsTimeReachedOffline(int hour) const { return DaysSince(LastSave, Clocks::Now(), hour) >= 1; }

// ---- Stored parts ----

namespace {

// In the order of their sections.
const std::vector<const ClassInfo*>& StoredClasses() {
    static const std::vector<const ClassInfo*> classes{
        &ClassInfo::Of<AchievementManager>(), &ClassInfo::Of<AreaSavedata>(),       &ClassInfo::Of<ZQQuestManager>(),
        &ClassInfo::Of<ClickerSavedata>(),    &ClassInfo::Of<EntitiesController>(), &ClassInfo::Of<FriendReward>(),
        &ClassInfo::Of<PlayerData>(),         &ClassInfo::Of<PlayerItems>(),        &ClassInfo::Of<Tasks>(),
        &ClassInfo::Of<PlayerValue>(),        &ClassInfo::Of<Population>(),         &ClassInfo::Of<SocialManager>(),
        &ClassInfo::Of<Tutorials>()};
    return classes;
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
    const std::vector<const ClassInfo*>& classes = StoredClasses();
    for (std::size_t i = 0; i < Components.size();) {
        const ClassInfo& type = Components[i]->GetClass();
        if (std::find(classes.begin(), classes.end(), &type) != classes.end()) {
            AddComponent(type);
            ++i;
        } else {
            RemoveComponent(type);
        }
    }
    for (const ClassInfo* type : classes) {
        if (!type->IsA(ClassInfo::Of<PlayerStoredOptional>())) AddComponent(*type);
    }
}

PlayerStored* Player::GetComponent(const ClassInfo& exactType) const {
    for (const Ref<PlayerStored>& part : Components) {
        if (part && &part->GetClass() == &exactType) return part;
    }
    return nullptr;
}

PlayerStored* Player::AddComponent(const ClassInfo& type) {
    if (!type.create) return nullptr;
    PlayerStored* part = GetComponent(type);
    SceneObject* folder = part ? part->GetObject() : GetFolder(type.Text("NameFull"));
    if (!part) {
        for (const Ref<::Component>& component : folder->Components()) {
            if (&component->GetClass() == &type) part = static_cast<PlayerStored*>(component.Get());
        }
    }
    if (!part) {
        // It wakes inside the call and must know its player by then.
        folder->SetActive(false);
        part = static_cast<PlayerStored*>(folder->AddComponent(type));
    }
    part->Player = this;
    if (!GetComponent(type)) Components.emplace_back(part);
    folder->SetActive(true);
    return part;
}

void Player::RemoveComponent(const ClassInfo& type) {
    std::erase_if(Components, [&type](const Ref<PlayerStored>& part) { return !part || &part->GetClass() == &type; });
    RemoveFolder(type.Text("NameFull"));
}

void Player::SetPartsEnabled(bool isEnabled) {
    for (const Ref<PlayerStored>& part : Components) {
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
    if (!folder) {
        folder = ::Create<SceneObject>(name);
        folder->SetParent(GetObject(), Keep::Local);
    }
    return folder;
}

void Player::RemoveFolder(const std::string& name) {
    DestroyNow(GetFolder(name));
    folders.erase(name);
}

// ---- Other ----

bool Player::HaveSaves() { return ProfileSlots::HaveSaves(); }
void Player::Delete() { ProfileSlots::Clear(); }

void Player::DeleteFull() {
    Preferences::DeleteAll();
    Preferences::Flush();
}

void Player::Print() const {
    Log::Info("Level:" + std::to_string(Preferences::GetInteger("lvl", LevelDefault)));
    for (const Ref<PlayerStored>& part : Components) {
        std::string key = part->GetNameShort();
        if (Preferences::Has(key)) Log::Info(key + " : " + Preferences::GetText(key, "null"));
    }
}
