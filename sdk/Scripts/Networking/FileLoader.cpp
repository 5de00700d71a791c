#include "sdk/Scripts/Networking/FileLoader.h"

#include <algorithm>
#include <chrono>

#include "engine/base/Log.h"
#include "engine/device/DataFolder.h"
#include "engine/device/WebRequest.h"
#include "engine/scene/Component.h"
#include "engine/view/ReceivedPicture.h"
#include "sdk/Scripts/Config/ServerConfig.h"
#include "sdk/Scripts/Tools/JsonArray.h"
#include "sdk/Scripts/Tools/JsonObject.h"
#include "sdk/Scripts/Tools/LooseValue.h"

namespace {
// In seconds, after an answer that was no use. It doubles each time.
constexpr float firstPause = 5;
constexpr float longestPause = 300;
}  // namespace

FileLoader::FileLoader(const std::string& folder, Component* owner, const std::string& serverURL)
    : basePath(DataFolder::Path() + baseFolder + folder), serverURL(serverURL), owner(owner) {}

FileLoader::~FileLoader() {
    queue.Stop();
    for (const Ref<LoadedFile>& file : files) DestroyNow(file);
}

LoadedFile* FileLoader::getFile(const std::string& name, FileType type) {
    for (const Ref<LoadedFile>& file : files) {
        if (file->type() == type && file->GetValue(FileParam::DESCR) == name) return file;
    }
    return files.emplace_back(LoadedFile::Create("", basePath, type));
}

void FileLoader::addFile(const JsonObject& entry) {
    files.emplace_back(LoadedFile::Create("", basePath, FileType::NONE))->Deserialize(entry);
}

// ---- Downloads ----

void FileLoader::UpdateFiles(std::function<void(bool)> callback) {
    if (callback) onUpdated = std::move(callback);
    needUpdate.clear();
    std::ranges::copy_if(files, std::back_inserter(needUpdate),
                         [](const Ref<LoadedFile>& file) { return !file->loaded(); });
    if (!needUpdate.empty() && !queue.IsRunning()) queue = StartRoutine(owner, WhenLoaded());
    if (onUpdated) onUpdated(needUpdate.empty());
}

Routine FileLoader::WhenLoaded() {
    float pause = firstPause;
    while (!needUpdate.empty()) {
        const Ref<LoadedFile> file = needUpdate.front();
        needUpdate.pop_front();
        if (file && !file->loaded()) co_await Download(file);
        if (file && !file->loaded()) {
            co_await Seconds(pause);
            pause = std::min(2 * pause, longestPause);
        }
        if (needUpdate.empty()) UpdateFiles();
    }
}

std::string FileLoader::AddressOf(const LoadedFile& file) const {
    const std::string url = file.url();
    if (url.empty()) return serverURL + file.fileName();
    return url.find("http") == std::string::npos ? serverURL + url : url;
}

Routine FileLoader::Download(Ref<LoadedFile> file) {
    const std::string address = AddressOf(*file), path = file->fullPath(), check = file->check();
    // The list may change while a file is on its way.
    auto isWanted = [&] { return file && file->fullPath() == path && file->check() == check; };

    auto request = WebRequest::Get(address, ServerConfig::LOADING_TIMEOUT);
    while (!request->IsDone()) co_await NextFrame();
    if (!request->Error().empty()) Log::Warning(request->Error() + " " + address);
    if (!request->Error().empty() || !isWanted()) co_return;
    if (!file->IsPicture()) {
        file->SetText(request->Reply());
        co_return;
    }
    auto kept = ReceivedPicture::Keep(request->Reply(), path);
    while (kept.wait_for(std::chrono::seconds(0)) != std::future_status::ready) co_await NextFrame();
    std::optional<Picture> picture = kept.get();
    if (!picture) {
        Log::Warning("Not a picture that can be used: " + address);
    } else if (isWanted()) {
        file->SetSize(*picture);
    } else {
        DataFolder::Remove(path);
    }
}

// ---- The list ----

void FileLoader::Actualize(bool isActual) {
    for (const Ref<LoadedFile>& file : files) file->fileActual = isActual;
}

int FileLoader::DelNonActual() {
    int named = 0;
    std::erase_if(files, [&](const Ref<LoadedFile>& file) {
        if (file->fileActual) return false;
        named += !file->name.empty();
        file->Clear();
        DestroyNow(file);
        return true;
    });
    return named;
}

std::string FileLoader::Serialize() const {
    JsonArray list;
    for (const Ref<LoadedFile>& file : files) list.Add(file->Serialize());
    return list.ToJson();
}

void FileLoader::Deserialize(const std::string& list) {
    if (list.empty()) return;
    for (const LooseValue& entry : JsonArray::FromJson(list)) {
        if (JsonObject record = entry.AsObject()) addFile(record);
    }
}
