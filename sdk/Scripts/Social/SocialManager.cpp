#include "sdk/Scripts/Social/SocialManager.h"

#include <array>
#include <charconv>
#include <chrono>
#include <unordered_map>

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/device/DataFolder.h"
#include "engine/device/Digest.h"
#include "engine/device/Preferences.h"
#include "engine/device/WebRequest.h"
#include "engine/view/ReceivedPicture.h"
#include "engine/view/Texture.h"
#include "sdk/Scripts/Config/ServerConfig.h"
#include "sdk/Scripts/Networking/ServerDataTransfer.h"
#include "sdk/Scripts/Social/SocialNetwork.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/Tools/JsonArray.h"
#include "sdk/Scripts/Tools/JsonObject.h"
#include "sdk/Scripts/Tools/LooseValue.h"
#include "sdk/Scripts/Tools/_ISerializeableHelpers.h"
#include "sdk/Scripts/User/Player.h"

namespace {

constexpr std::int64_t day = 86400;
// Of `lastLoadTime`: the town is to be fetched when its turn comes.
constexpr std::int64_t marked = -1;
constexpr std::int64_t longestLoad = 15;
// Sharp on large screens. The photos of all friends are shown together.
constexpr int photoSide = 256;

// An id names a stored town and a photo, and must never be a key of the game's own, such as "data_0".
bool IsAcceptable(const std::string& id) {
    constexpr std::string_view letters = "-0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz";
    constexpr std::array<std::string_view, 5> ownKeys = {"SFX", "Music", "Language", "byed", "vrenn"};
    return id.find_first_not_of(letters) == std::string::npos && !Extensions::Contains(ownKeys, id);
}

// Under the key "id", which some answers of the network hold with a quotation mark too many, or "uid". Empty
// when there is none to go by.
std::string ReadId(const JsonObject& record) {
    for (const char* key : {"id", "\"id", "uid"}) {
        std::string id = JSONHelper::Get(record, key, "");
        if (!id.empty()) return IsAcceptable(id) ? id : "";
    }
    return {};
}

// "Cafu00e9" and "Caf\u00e9" become "Café".
std::string Unescaped(const std::string& name) {
    if (name.find("u0") == std::string::npos) return name;
    std::string text = Text::Replace(name, "\\", ""), result;
    for (std::size_t i = 0; i < text.size(); ++i) {
        unsigned code = 0;
        const char *digits = text.data() + i + 1, *end = digits + 4;
        bool isEscape = text.compare(i, 2, "u0") == 0 && i + 5 <= text.size() &&
                        std::from_chars(digits, end, code, 16).ptr == end;
        if (isEscape) {
            Text::AppendUtf8(result, code);
            i += 4;
        } else {
            result += text[i];
        }
    }
    return result;
}

std::string PhotoFile(const SocialManager::SocialData& person) {
    return "FBTextures/" + person.id + ".png";
}

}  // namespace

// ---- One person ----

SaveStatus SocialManager::SocialData::Status() const {
    if (profileLoading) return SaveStatus::WaitingForResponse;
    if (lastLoadTime > 0 && Clocks::time - lastLoadTime > day) return SaveStatus::Unavailable;
    return Preferences::Has(id) ? SaveStatus::Available : SaveStatus::Unavailable;
}

JsonObject SocialManager::SocialData::Serialize() {
    JsonObject record{{"id", id}, {"name", name}};
    if (lastLoadTime > 0 && Clocks::time - lastLoadTime < day && !profileLoading)
        record.Set("lt", std::to_string(lastLoadTime));
    if (level > 0) record.Set("level", level);
    return record;
}

void SocialManager::SocialData::Deserialize(const JsonObject& record) {
    id = ReadId(record);
    name = Unescaped(
        Text::Trim(JSONHelper::Get(record, "name", JSONHelper::Get(record, "first_name", "").c_str())));
    level = JSONHelper::Get(record, "level", level);
    lastLoadTime = JSONHelper::Get(record, "lt", lastLoadTime);
}

// ---- The player's section ----

void SocialManager::OnWake() {
    instance.TakeIfNone(this);
}

JsonObject SocialManager::Serialize() {
    JsonObject section{{"friends", _ISerializeableHelpers::Serialize(friends)}};
    if (player) section.Set("pl", player->Serialize());
    return section;
}

void SocialManager::Deserialize(const JsonObject& section) {
    if (!Player->IsCurrent()) return;
    friends.clear();
    std::unordered_map<std::string, SharedData> known;
    for (const LooseValue& element : JSONHelper::Get<JsonArray>(section, "friends")) {
        JsonObject record = element.AsObject();
        std::string id = ReadId(record);
        if (id.empty()) continue;
        SharedData& person = known[id];
        if (!person) person = friends.emplace_back(std::make_shared<SocialData>());
        person->Deserialize(record);
    }
    if (!section.ContainsKey("pl")) return;
    player = std::make_shared<SocialData>();
    player->Deserialize(JSONHelper::Get<JsonObject>(section, "pl"));
}

void SocialManager::OnFBLogin() {
    facebookLoggedIn = true;
    OnLogin(true);
}

void SocialManager::FacebookLogout() {
    if (SocialNetwork* network = SocialNetwork::Get()) network->LogOut();
    facebookLoggedIn = false;
    player = nullptr;
    OnLogin(false);
}

// ---- Photos ----

std::shared_ptr<Texture> SocialManager::LoadIcon(const SocialData& person) {
    std::optional<std::string> file = DataFolder::Read(PhotoFile(person));
    if (!file) return nullptr;
    auto* bytes = reinterpret_cast<const std::uint8_t*>(file->data());
    std::optional<Picture> photo = Picture::Decode({bytes, file->size()});
    // Grey copies are known by the name.
    return photo ? Texture::Make(std::move(*photo), Digest::Md5(*file)) : nullptr;
}

Routine SocialManager::DownloadPicture(std::string address, SharedData person) {
    co_await NextFrame();
    auto request = WebRequest::Get(address, ServerConfig::LOADING_TIMEOUT);
    while (!request->IsDone()) co_await NextFrame();
    std::string failure = request->Error();
    if (failure.empty()) {
        auto kept = ReceivedPicture::Keep(request->Reply(), PhotoFile(*person), photoSide);
        while (kept.wait_for(std::chrono::seconds(0)) != std::future_status::ready) co_await NextFrame();
        if (!kept.get()) failure = "Not a photo that can be used: " + address;
    }
    if (!failure.empty()) Log::Warning("<color=blue>FB:</clolr> " + failure);
}

Routine SocialManager::loadIcons() {
    std::vector<SharedData> people = friends;
    for (const SharedData& person : people) {
        std::string address = SocialNetwork::Get()->PhotoAddress(person->id);
        if (!address.empty() && !DataFolder::Has(PhotoFile(*person)))
            co_await DownloadPicture(address, person);
    }
    OnFriendsLoaded(friends);
}

// ---- Towns of friends ----

void SocialManager::DownLoadProfile(SocialData& record) {
    SaveStatus status = record.Status();
    if (status == SaveStatus::Unavailable) record.lastLoadTime = marked;
    if (status == SaveStatus::Available) Log::Error("Alredy loaded ");
    CheckLoad();
}

void SocialManager::CheckLoad() {
    SharedData next;
    for (const SharedData& record : friends) {
        if (record->profileLoading && Clocks::time - record->lastLoadTime < longestLoad) return;
        if (record->profileLoading || record->lastLoadTime == marked) next = record;
    }
    if (!next) return;
    loading.Stop();
    loading = StartRoutine(instance, LoadProfile(next));
}

Routine SocialManager::LoadProfile(SharedData record) {
    record->profileLoading = true;
    record->lastLoadTime = Clocks::time;
    co_await StartRoutine(instance, ServerDataTransfer::getDataFromServer(record->id));
    if (const TextMap* town = ServerDataTransfer::GetCachedString(record->id)) {
        ServerDataTransfer::SaveDataOnPref(record->id, *town, record->id);
    } else {
        record->lastLoadTime = 0;
    }
    record->profileLoading = false;
    record->OnServerResponse(record.get(), record->Status());
    loading = RoutineHandle();
    CheckLoad();
}
