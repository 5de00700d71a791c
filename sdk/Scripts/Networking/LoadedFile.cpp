#include "sdk/Scripts/Networking/LoadedFile.h"

#include <algorithm>

#include "engine/base/ClassInfo.h"
#include "engine/base/Numbers.h"
#include "engine/device/DataFolder.h"
#include "engine/device/Digest.h"
#include "engine/view/Texture.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/Tools/JsonObject.h"

namespace {

// In bytes. File systems take 255, and a file is written under a longer name first.
constexpr std::size_t longestName = 200;

}  // namespace

LoadedFile* LoadedFile::Create(const std::string& name, const std::string& folder, FileType type) {
    LoadedFile* file = ::Create<LoadedFile>();
    file->name = name;
    file->basePath = folder;
    file->SetValue(FileParam::FILETYPE, int(type));
    return file;
}

std::string LoadedFile::GetValue(FileParam param) const {
    auto value = params.find(param);
    return value == params.end() ? std::string() : value->second;
}

int LoadedFile::GetIntValue(FileParam param) const {
    return ParseInteger<int>(GetValue(param)).value_or(0);
}

void LoadedFile::SetValue(FileParam param, const std::string& value) {
    if (value.empty()) {
        params.erase(param);
    } else {
        params[param] = value;
    }
}

std::string LoadedFile::fileName() const {
    const std::string address = url();
    const std::string last = address.substr(address.rfind('/') + 1);
    return last.substr(0, std::min(last.find('.'), longestName)) + (IsPicture() ? ".png" : ".txt");
}

std::string LoadedFile::fullPath() const {
    return basePath + "/" + Digest::Md5(url()) + "/" + fileName();
}

bool LoadedFile::loaded() const {
    return DataFolder::Has(fullPath());
}

std::shared_ptr<Texture> LoadedFile::asTexture() {
    std::shared_ptr<Texture> shown = texture.lock();
    if (shown || !IsPicture() || !loaded()) return shown;
    if (auto picture = Picture::Load(fullPath()))
        texture = shown = Texture::Make(std::move(*picture), fullPath());
    return shown;
}

void LoadedFile::SetSize(const Picture& picture) {
    SetValue(FileParam::WIDTH, picture.Width());
    SetValue(FileParam::HEIGHT, picture.Height());
}

const std::string& LoadedFile::asString() {
    if (text.empty() && !IsPicture()) text = DataFolder::Read(fullPath()).value_or("");
    return text;
}

void LoadedFile::SetText(const std::string& newText) {
    text = newText;
    if (!text.empty()) DataFolder::Write(fullPath(), text);
}

void LoadedFile::Clear() {
    DataFolder::Remove(fullPath());
    text.clear();
    texture.reset();
    SetValue(FileParam::WIDTH, 0);
    SetValue(FileParam::HEIGHT, 0);
}

JsonObject LoadedFile::Serialize() {
    JsonObject entry;
    if (!name.empty()) entry.Set("n", name);
    for (const auto& [param, value] : params) entry.Set("p" + std::to_string(int(param)), value);
    return entry;
}

void LoadedFile::Deserialize(const JsonObject& entry) {
    name = JSONHelper::Get(entry, "n", "");
    // Lists of old versions have a letter for each; the newer keys win.
    constexpr std::tuple<FileParam, const char*, const char*> oldKeys[] = {
        {FileParam::FILETYPE, "t", ""}, {FileParam::WIDTH, "w", "0"}, {FileParam::HEIGHT, "h", "0"},
        {FileParam::LINK, "l", ""},     {FileParam::URL, "u", ""},    {FileParam::CHECK, "c", ""}};
    for (const auto& [param, key, missing] : oldKeys) SetValue(param, JSONHelper::Get(entry, key, missing));
    for (int param = 0; param <= int(FileParam::TIME); ++param) {
        const std::string key = "p" + std::to_string(param);
        if (entry.ContainsKey(key)) SetValue(FileParam(param), JSONHelper::Get(entry, key, ""));
    }
}
