#pragma once

#include <deque>
#include <functional>
#include <string>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/scene/Routine.h"
#include "sdk/Scripts/Networking/LoadedFile.h"

// A set of files from a server. They are kept on the device until the server's list no longer names them; who
// has the set stores its list.
class FileLoader {
public:
    static constexpr const char* baseFolder = "/Loaded/";

    // The owner runs the downloads. Addresses without a server are looked up below `serverURL`.
    FileLoader(const std::string& folder, Component* owner, const std::string& serverURL);
    ~FileLoader();
    FileLoader(const FileLoader&) = delete;
    FileLoader& operator=(const FileLoader&) = delete;

    std::vector<Ref<LoadedFile>> files;

    // The file of that kind with that description, or a new one.
    LoadedFile* getFile(const std::string& name, FileType type);
    void addFile(const JsonObject& entry);

    // Fetches what is missing, one by one and until all is there. The callback stays: after each round it
    // hears whether nothing is left to fetch.
    void UpdateFiles(std::function<void(bool)> onUpdated = {});

    void Actualize(bool isActual);
    // Deletes what isn't actual; tells how many had a name.
    int DelNonActual();

    std::string Serialize() const;
    void Deserialize(const std::string& list);

private:
    std::string AddressOf(const LoadedFile& file) const;
    Routine WhenLoaded();
    Routine Download(Ref<LoadedFile> file);

    std::string basePath;
    std::string serverURL;
    Ref<Component> owner;
    std::deque<Ref<LoadedFile>> needUpdate;
    std::function<void(bool)> onUpdated;
    RoutineHandle queue;
};
