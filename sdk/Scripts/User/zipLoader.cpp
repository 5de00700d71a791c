#include "sdk/Scripts/User/zipLoader.h"

#include <fmt/format.h>

#include <stdexcept>

#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/base/Time.h"
#include "engine/device/Archive.h"
#include "engine/device/BuildSettings.h"
#include "engine/device/Digest.h"
#include "engine/device/Preferences.h"
#include "engine/device/WebRequest.h"
#include "sdk/Scripts/Networking/ServerDataTransfer.h"

namespace {

// Always the last entry, so that a document that was unpacked and packed again gives the same archive.
const std::string endMarker = "_fix";

std::string Password(const std::string& user) {
    if (zipLoader::bp.empty()) zipLoader::bp = BuildSettings::Get("archive.prefix");
    const std::string& end = BuildSettings::Get("archive.terminator");
    // A save locked without them could never be read again once they are back.
    if (zipLoader::bp.empty() || end.empty()) throw std::runtime_error("The archive settings are missing");
    return zipLoader::bp + user + end;
}

}  // namespace

std::string zipLoader::getZip(const std::string& fbID, const TextMap& pData) const {
    std::vector<Archive::Entry> entries;
    for (const auto& [key, text] : pData) {
        if (key != endMarker) entries.push_back({key, text});
    }
    entries.push_back({endMarker, "fix"});
    return Archive::Pack(entries, Password(fbID));
}

bool zipLoader::LoadZip(std::string_view pData, const std::string& FBID) {
    try {
        for (Archive::Entry& entry : Archive::Unpack(pData, Password(FBID))) {
            loaded[Text::Replace(entry.name, ".txt", "")] = std::move(entry.bytes);
        }
    } catch (...) {
        loaded.clear();
        throw;
    }
    if (loaded.empty()) throw std::runtime_error("The archive is empty");
    return true;
}

void zipLoader::saveToPref(const std::string& fbID, const TextMap& pData, const std::string& _key) const {
    Preferences::SetText(_key, Digest::ToBase64(getZip(fbID, pData)));
}

const TextMap& zipLoader::loadFromPref(const std::string& fbID, const std::string& _key, const std::string&) {
    doneNorm = false;
    std::string text = Preferences::GetText(_key);
    // A deleted profile leaves an empty text behind.
    if (text.empty()) {
        loaded.clear();
        return loaded;
    }
    std::optional<std::string> archive = Digest::FromBase64(text);
    if (!archive) {
        loaded.clear();
        throw std::runtime_error("The stored text \"" + _key + "\" is not Base64");
    }
    doneNorm = LoadZip(*archive, fbID);
    return loaded;
}

Routine zipLoader::Load(std::string pUrl, std::string FBID) {
    std::shared_ptr<zipLoader> self = shared_from_this();
    loaded.clear();
    MessageArgs params{{StoreParamName::userID, FBID}};
    WebForm form = ServerDataTransfer::makeRequest(ServerModeName::FILE, params);
    // A new address each time, so that no cache on the way answers.
    auto request = WebRequest::Post(fmt::format("{}?rid={}", pUrl, Random::Value()), form);
    for (double elapsed = 0; !request->IsDone();) {
        co_await EndOfFrame();
        elapsed += Time::Delta();
        if (elapsed >= LOADING_TIMEOUT) request->Cancel();
    }

    doneNorm = false;
    if (!request->Error().empty()) {
        Log::Warning("The profile of " + FBID + " was not downloaded: " + request->Error());
    } else if (request->Reply() == "-") {
        doneNorm = true;
    } else if (request->Reply() != "+") {
        try {
            doneNorm = LoadZip(request->Reply(), FBID);
        } catch (const std::exception& error) {
            Log::Error("The downloaded profile of " + FBID + " can't be read: " + error.what());
        }
    }
}

Routine zipLoader::save(std::string baseURL, std::string pUserID, TextMap pData, MessageArgs pParams) {
    std::shared_ptr<zipLoader> self = shared_from_this();
    doneNorm = false;
    std::string archive = getZip(pUserID, pData);
    WebForm form = ServerDataTransfer::makeRequest(ServerModeName::SAVE, pParams);
    form.binaryName = "file";
    form.binary = std::move(archive);
    auto request = WebRequest::Post(baseURL, form);
    while (!request->IsDone()) co_await NextFrame();
    doneNorm = request->Error().empty();
    if (!doneNorm) Log::Warning("The profile of " + pUserID + " was not uploaded: " + request->Error());
}
