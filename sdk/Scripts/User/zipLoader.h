#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/base/OrderedMap.h"
#include "engine/base/Static.h"
#include "engine/scene/Routine.h"
#include "sdk/Scripts/Networking/MessageArgs.h"

// Packs a profile document into the locked archive in which it is stored and sent, and unpacks it again. The
// lock is made of a configured prefix, the user piece and a configured end, so an archive only opens for the
// user it was packed for. Make a new one for each use, and with std::make_shared for a transfer: it then
// lives as long as that.
class zipLoader : public std::enable_shared_from_this<zipLoader> {
public:
    // Seconds of game time for a download.
    static constexpr double LOADING_TIMEOUT = 10;

    // The configured beginning of every password; read from the build settings when first needed.
    inline static Static<std::string> bp;

    // What was unpacked last.
    TextMap loaded;
    // The last read or transfer ended normally.
    bool doneNorm = false;

    std::string getZip(const std::string& fbID, const TextMap& pData) const;
    // Answers true. Throws when the archive is damaged or locked for another user; `loaded` is empty then.
    bool LoadZip(std::string_view pData, const std::string& FBID);

    // Under a key of the preferences, which the caller flushes.
    void saveToPref(const std::string& fbID, const TextMap& pData, const std::string& _key) const;
    // Nothing stored gives an empty map and leaves `doneNorm` false; a damaged text throws as LoadZip does.
    const TextMap& loadFromPref(const std::string& fbID, const std::string& _key,
                                const std::string& pFileName = {});

    // The user's archive from the game server. A server that knows no profile ends normally with an empty
    // map; every failure leaves the map empty and `doneNorm` false.
    Routine Load(std::string pUrl, std::string FBID);
    Routine save(std::string baseURL, std::string pUserID, TextMap pData, MessageArgs pParams);
};
