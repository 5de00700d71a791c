#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "engine/base/OrderedMap.h"
#include "engine/base/Static.h"
#include "engine/scene/Routine.h"
#include "sdk/Scripts/Networking/MessageArgs.h"

class WebRequest;
struct WebForm;

// Moves profiles between the game server, the stored preferences and the game. The last profile that was
// read, from either side, stays here for its reader; who needs a certain one names its user.
class ServerDataTransfer {
public:
    // Whom the cached profile belongs to; empty when there is none.
    inline static Static<std::string> lastUID;
    inline static Static<TextMap> lastLoadedData;
    // The answer to the last question where a profile is stored.
    inline static Static<std::string> profileURI;

    // The signed form of a request. Adds the player's level to the parameters when it is missing.
    static WebForm makeRequest(ServerModeName mode, MessageArgs& params);
    // Sends one that needs nothing but the user.
    static std::shared_ptr<WebRequest> Ask(ServerModeName mode, const std::string& userId);

    // Whether this run uploaded the user's copy that the server says was saved then, in local seconds.
    static bool IsOwnUpload(const std::string& userId, std::int64_t saveTime);

    // The routines run on an object of the caller's.
    static Routine getDataFromServer(std::string userId);
    static Routine SaveDataOnServer(std::string userId, TextMap profileData, MessageArgs params);
    static Routine askProfileURI(std::string userId);
    // Deletes the profile here and on the server, then ends the game without saving it again.
    static Routine Drop(std::string userId);

    // False when nothing is stored under the key, which empties the cache, or when it can't be read, which
    // leaves it.
    static bool getDataFromPref(const std::string& userId, const std::string& key);
    // The caller flushes the preferences.
    static void SaveDataOnPref(const std::string& userID, const TextMap& profileData, const std::string& key);

    // Empty when the cached profile is another user's or lacks the key.
    static std::string getCachedString(const std::string& userID, const std::string& key);
    // None when the cached profile is another user's.
    static const TextMap* GetCachedString(const std::string& userID);

    // The id under which the player's own profile lies on the server; empty while nobody is logged in.
    static std::string UIDatServer();
};
