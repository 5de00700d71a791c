#include "sdk/Scripts/Networking/ServerDataTransfer.h"

#include <memory>

#include "engine/base/Log.h"
#include "engine/device/Application.h"
#include "engine/device/Digest.h"
#include "engine/device/Preferences.h"
#include "engine/device/WebRequest.h"
#include "engine/scene/Scene.h"
#include "sdk/Scripts/Config/ServerConfig.h"
#include "sdk/Scripts/Social/SocialManager.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/User/Player.h"
#include "sdk/Scripts/User/zipLoader.h"

namespace {

// Part of every signature, too.
const std::string hostName = "ServerDataTransfers";

struct TransferHost : Component {};

// Transfers go on when the scene or the object that asked for them goes.
Component* Host() {
    static Ref<TransferHost> host;
    if (!host) {
        SceneObject* object = Scenes::Active()->AddObject(hostName);
        Scenes::KeepForever(object);
        host = object->AddComponent<TransferHost>();
    }
    return host.Get();
}

// Who uploaded last, and when that was done.
struct Upload {
    std::string user;
    double end = 0;
};
Static<Upload> lastUpload;

void Forget() {
    ServerDataTransfer::lastUID.clear();
    ServerDataTransfer::lastLoadedData.clear();
}

}  // namespace

WebForm ServerDataTransfer::makeRequest(ServerModeName mode, MessageArgs& params) {
    if (!params.contains(StoreParamName::Level)) {
        Player* player = Player::Current();
        params[StoreParamName::Level] = std::to_string(player ? player->level() : 1);
    }
    std::string modeName(NameOf(mode));
    std::string text = modeName;
    for (const EnumMember& member : enumMembers<StoreParamName>) {
        auto value = params.find(StoreParamName(member.value));
        if (value != params.end()) text += value->second;
    }
    WebForm form;
    for (const auto& [name, value] : params) form.fields.emplace_back(NameOf(name), value);
    form.fields.emplace_back("mode", modeName);
    form.fields.emplace_back("code", Digest::Md5(text + hostName + ServerConfig::Sole()));
    return form;
}

std::shared_ptr<WebRequest> ServerDataTransfer::Ask(ServerModeName mode, const std::string& userId) {
    MessageArgs params{{StoreParamName::userID, userId}};
    return WebRequest::Post(ServerConfig::profileURL(), makeRequest(mode, params));
}

Routine ServerDataTransfer::getDataFromServer(std::string userId) {
    auto codec = std::make_shared<zipLoader>();
    if (!ServerConfig::uServer().empty()) {
        co_await StartRoutine(Host(), codec->Load(ServerConfig::profileURL(), userId));
    }
    if (codec->doneNorm && !codec->loaded.empty()) {
        lastLoadedData = std::move(codec->loaded);
        lastUID = userId;
    } else {
        Forget();
    }
}

Routine ServerDataTransfer::SaveDataOnServer(std::string userId, TextMap profileData, MessageArgs params) {
    if (ServerConfig::uServer().empty()) co_return;
    auto codec = std::make_shared<zipLoader>();
    co_await StartRoutine(Host(),
                          codec->save(ServerConfig::profileURL(), userId, std::move(profileData), params));
    if (codec->doneNorm) lastUpload = {userId, Clocks::Now()};
}

bool ServerDataTransfer::IsOwnUpload(const std::string& userId, std::int64_t saveTime) {
    // The server counts whole seconds.
    return lastUpload.user == userId && double(saveTime) <= lastUpload.end + 1;
}

Routine ServerDataTransfer::askProfileURI(std::string userId) {
    auto request = Ask(ServerModeName::PROFILE, userId);
    while (!request->IsDone()) co_await NextFrame();
    profileURI = request->Error().empty() ? request->Reply() : "";
}

Routine ServerDataTransfer::Drop(std::string userId) {
    Preferences::DeleteForGood();
    auto request = Ask(ServerModeName::DROP, userId);
    while (!request->IsDone()) co_await NextFrame();
    Application::Quit();
}

bool ServerDataTransfer::getDataFromPref(const std::string& userId, const std::string& key) {
    zipLoader codec;
    try {
        codec.loadFromPref(userId, key);
    } catch (const std::exception& error) {
        Log::Error(std::string("not loaded ") + error.what());
        return false;
    }
    if (!codec.doneNorm) {
        Forget();
        return false;
    }
    lastLoadedData = std::move(codec.loaded);
    lastUID = userId;
    return true;
}

void ServerDataTransfer::SaveDataOnPref(const std::string& userID, const TextMap& profileData,
                                        const std::string& key) {
    zipLoader().saveToPref(userID, profileData, key);
}

std::string ServerDataTransfer::getCachedString(const std::string& userID, const std::string& key) {
    const TextMap* profile = GetCachedString(userID);
    if (!profile) return {};
    auto text = profile->find(key);
    return text == profile->end() ? std::string() : text->second;
}

const TextMap* ServerDataTransfer::GetCachedString(const std::string& userID) {
    return userID == lastUID && !userID.empty() ? &lastLoadedData : nullptr;
}

std::string ServerDataTransfer::UIDatServer() {
    return SocialManager::id();
}
