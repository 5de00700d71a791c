#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>

#include "engine/base/Object.h"
#include "sdk/Scripts/Tools/ISerializable.h"

class Picture;
class Texture;

enum class FileType : std::uint8_t { NONE, TEXT, PICTURE, SETTINGS, ICON };

// What is known of a file. The numbers are the keys of stored lists.
enum class FileParam : std::uint8_t { NONE, WEIGHT, WIDTH, HEIGHT, FILETYPE, CHECK, URL, LINK, DESCR, TIME };

// A picture or text from a server, and its copy on this device.
class LoadedFile : public Object, public ISerializable<JsonObject> {
public:
    std::string name;
    // Still named by the server's latest list.
    bool fileActual = true;

    // In a folder of the data folder.
    static LoadedFile* Create(const std::string& name, const std::string& folder, FileType type);

    // Empty when it isn't known.
    std::string GetValue(FileParam param) const;
    // 0 when it isn't a number.
    int GetIntValue(FileParam param) const;
    void SetValue(FileParam param, const std::string& value);
    void SetValue(FileParam param, int value) { SetValue(param, std::to_string(value)); }

    FileType type() const { return FileType(GetIntValue(FileParam::FILETYPE)); }
    bool IsPicture() const { return type() == FileType::PICTURE || type() == FileType::ICON; }
    // Which version of the file this is.
    std::string check() const { return GetValue(FileParam::CHECK); }
    std::string link() const { return GetValue(FileParam::LINK); }
    std::string url() const { return GetValue(FileParam::URL); }
    int width() const { return GetIntValue(FileParam::WIDTH); }
    int height() const { return GetIntValue(FileParam::HEIGHT); }

    std::string fileName() const;
    // Each address has a folder of its own, for many a file is called "icon".
    std::string fullPath() const;
    // Whether it is on the device.
    bool loaded() const;

    // Read for those who show it, and gone when nobody does any more. None while it isn't on the device.
    std::shared_ptr<Texture> asTexture();
    // Of a picture that has just been stored.
    void SetSize(const Picture& picture);
    const std::string& asString();
    // An empty text changes nothing on the device.
    void SetText(const std::string& newText);
    // Deletes the copy. The address must still be that of the copy.
    void Clear();

    JsonObject Serialize() override;
    void Deserialize(const JsonObject& entry) override;

private:
    std::string basePath;
    std::map<FileParam, std::string> params;
    std::string text;
    std::weak_ptr<Texture> texture;
};
