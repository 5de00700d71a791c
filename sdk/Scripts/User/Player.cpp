#include "sdk/Scripts/User/Player.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/base/Static.h"
#include "engine/base/Text.h"
#include "engine/base/Time.h"
#include "engine/device/DeviceInfo.h"
#include "engine/device/Preferences.h"
#include "engine/device/WebRequest.h"
#include "engine/scene/Scene.h"
#include "game/Scripts/GUI/UIItemCountSlider.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Networking/ServerDataTransfer.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/Tools/Events.h"

namespace {

constexpr const char* autosave = "Autosave";
// An absence longer than this begins a new session.
constexpr std::int64_t sessionGap = 180;

// The server's clock, when the copy was saved by that clock, and its level; none when there is no copy. Both
// clocks are compared as of the question: a slow answer would make the copy look newer than it is.
std::optional<Player::CloudInfo> ReadCloudInfo(const std::string& reply, std::int64_t askedAt) {
    std::vector<int> numbers;
    for (const std::string& text : Text::Split(reply, ':')) {
        std::optional<int> number = ParseInteger<int>(text);
        if (!number) break;
        numbers.push_back(*number);
    }
    if (numbers.size() < 3) return std::nullopt;
    std::int64_t age = std::int64_t(numbers[0]) - numbers[1];
    return Player::CloudInfo{numbers[2], std::int64_t(Clocks::ToTime(double(askedAt))) - age};
}

Static<Ref<Player>> current;
Static<Ref<Player>> active;
// The object below which all players stand; none when they are roots.
Static<Ref<SceneObject>> group;

}  // namespace

Ref<Player> Player::Current() {
    return current;
}

Ref<Player> Player::Active() {
    return active;
}

ProfileDocument& Player::param() {
    static Static<ProfileDocument> document;
    return document;
}

void Player::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("LevelDefault", LevelDefault)("fbLevel", fbLevel)("Components", Components)("PlayerTemplate",
                                                                                       PlayerTemplate);
}

void Player::OnWake() {
    if (!current) current = this;
    if (!active) active = this;
    if (!group) group = GetObject()->GetParent();
    SetUpParts();
    if (GetObject()->GetParent() != group) GetObject()->SetParent(group, Keep::Local);
    if (!IsCurrent()) return;
    AutosaveBegin();
    Load({}, true);
}

Player* Player::Create() {
    SceneObject* copied = current ? current->PlayerTemplate.Get() : nullptr;
    SceneObject* object = copied ? copied->Copy() : ::Create<SceneObject>("Player");
    Player* player = object->GetComponentInChildren<Player>(true);
    if (!player) player = object->AddComponent<Player>();
    if (group) {
        object->SetParent(group, Keep::Local);
    } else {
        Scenes::Active()->Add(object);
    }
    return player;
}

void Player::SetActivePlayer(Player* player) {
    if (active == player) return;
    active = player;
    OnActiveChanged(player);
}

// ---- Autosave, pause, sessions ----

void Player::AutosaveBegin() {
    if (!IsCurrent()) return;
    AutosaveStop();
    StartRoutine(this, AutosaveRoutine(), autosave);
}

void Player::AutosaveStop() {
    if (IsCurrent()) StopRoutines(this, autosave);
}

Routine Player::AutosaveRoutine() {
    while (true) {
        co_await Seconds(AutosaveInterval);
        // One save that fails must not be the last one.
        try {
            SaveIfLoaded();
        } catch (const std::exception& error) {
            Log::Error(std::string("Autosave failed: ") + error.what());
        }
    }
}

void Player::OnPause(bool paused) {
    SaveIfLoaded();
    if (!IsCurrent()) return;
    if (paused) {
        pauseTime = Time::Unix();
        AutosaveStop();
        return;
    }
    AutosaveBegin();
    if (pauseTime > 0 && Loaded() && Time::Unix() - pauseTime > sessionGap) {
        pauseTime = Time::Unix();
        ++sessionNumber;
    }
}

void Player::OnQuit() {
    SaveIfLoaded();
}

void Player::SaveIfLoaded() {
    if (Loaded()) Save();
}

// ---- Version, level, ids ----

GameVersion Player::VersionCurrent() {
    return GameVersion::Current();
}

bool Player::IsVersionChanged() const {
    return VersionCurrent() > VersionLoaded;
}

void Player::SetLevel(int value) {
    bool isHigher = value > _level;
    _level = value;
    if (!isHigher) return;
    // Once, however many levels are gained before the bar has moved.
    UIItemCountSlider::OnAnimationEnd.Remove(this, &Player::WaitForLvlUp);
    UIItemCountSlider::OnAnimationEnd.Add(this, &Player::WaitForLvlUp);
    Extensions::Tell(OnLevelUp, this);
}

void Player::WaitForLvlUp(int itemId) {
    if (itemId != current->Items->Experience()->id()) return;
    UIItemCountSlider::OnAnimationEnd.Remove(this, &Player::WaitForLvlUp);
    OnLevelUpAnimation(this);
}

int Player::FBLevel() {
    return current->fbLevel;
}

bool Player::FBAvailible() {
    return current->_level >= current->fbLevel;
}

std::string Player::UserId() const {
    if (!userID.empty()) return userID;
    std::string social = ServerDataTransfer::UIDatServer();
    return social.empty() ? IMEI() : social;
}

std::string Player::IMEI() const {
    if (imei.empty()) imei = DeviceInfo::UniqueId();
    return imei;
}

// ---- New buildings ----

void Player::UpdateNewsList(int newLevel) {
    auto add = [this](const EntityData* row) {
        if (!IsNewBuilding(row->id)) NewBuildingList.push_back(row->id);
    };
    const EntityDatabase::NewsReport news = EntityDatabase::GetNews(newLevel);
    for (const auto& capacity : news.IncreasedCapacity) add(capacity.Entity);
    for (const EntityData* row : news.NewEntities) add(row);
    NewBuildingListUpdate();
}

void Player::RemoveFromNews(const std::vector<int>& shown) {
    std::erase_if(NewBuildingList, [&](int id) { return Extensions::Contains(shown, id); });
    NewBuildingListUpdate();
}

int Player::NewsInList(const std::vector<int>& tabContent) const {
    return int(std::ranges::count_if(tabContent, [this](int id) { return IsNewBuilding(id); }));
}

bool Player::IsNewBuilding(int id) const {
    return Extensions::Contains(NewBuildingList, id);
}

// ---- The copy on the game server ----

RoutineHandle Player::CheckUploadedProfile(std::function<void(const CloudInfo*)> onComplete) {
    return StartRoutine(this, CheckCloud(std::move(onComplete)));
}

Routine Player::CheckCloud(std::function<void(const CloudInfo*)> onComplete) {
    std::int64_t askedAt = Time::Unix();
    auto request = ServerDataTransfer::Ask(ServerModeName::CLOUD, UserId());
    while (!request->IsDone()) co_await NextFrame();
    std::optional<CloudInfo> copy;
    if (request->Error().empty()) copy = ReadCloudInfo(request->Reply(), askedAt);
    if (onComplete) onComplete(copy ? &*copy : nullptr);
}

// Another device may have played on: its newer town stays.
Routine Player::Upload(std::string user, ProfileDocument document) {
    std::int64_t askedAt = Time::Unix();
    auto request = ServerDataTransfer::Ask(ServerModeName::CLOUD, user);
    while (!request->IsDone()) co_await NextFrame();
    if (!request->Error().empty()) co_return;
    std::optional<CloudInfo> copy = ReadCloudInfo(request->Reply(), askedAt);
    if (copy && (IsNewProfile || double(copy->SaveTime) > LastSave)) co_return;
    // Friends who visit get this copy, too.
    document.erase("imei");
    co_await StartRoutine(this, ServerDataTransfer::SaveDataOnServer(user, std::move(document),
                                                                     {{StoreParamName::userID, user}}));
}

void Player::Print() const {
    Log::Info(fmt::format("Level:{}", Preferences::GetInteger("lvl", LevelDefault)));
    for (const Ref<PlayerStored>& part : Components) {
        if (!part) continue;
        std::string key = part->GetNameShort();
        if (Preferences::Has(key)) Log::Info(key + " : " + Preferences::GetText(key, "null"));
    }
}
