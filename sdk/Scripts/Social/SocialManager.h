#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Static.h"
#include "engine/scene/Routine.h"
#include "sdk/Scripts/User/PlayerStored.h"

class Texture;

// Whether a friend's town can be shown.
enum class SaveStatus : std::uint8_t { Unavailable, WaitingForResponse, Available };

// The player and the friends as a social network knows them, and the towns of friends, which are fetched one
// by one. Without a network nobody logs in, and the friends are those that the profile holds.
class SocialManager : public PlayerStored {
public:
    class SocialData : public ISerializable<JsonObject> {
    public:
        // When a download of the town has ended, well or not.
        Event<SocialData*, SaveStatus> OnServerResponse;
        std::string id;
        std::string name;
        // 0 when unknown.
        int level = 0;
        // When the latest download of the town began; 0 when there was none or it failed.
        std::int64_t lastLoadTime = 0;
        bool profileLoading = false;

        SaveStatus Status() const;
        JsonObject Serialize() override;
        void Deserialize(const JsonObject& record) override;
    };
    using SharedData = std::shared_ptr<SocialData>;

    // None while nobody has logged in.
    inline static Static<SharedData> player;
    inline static Static<std::vector<SharedData>> friends;
    inline static Static<bool> facebookLoggedIn;
    // Told whether the player is logged in.
    inline static Static<Event<bool>> OnLogin;
    // Once the list of friends is complete.
    inline static Static<Event<const std::vector<SharedData>&>> OnFriendsLoaded;

    // Empty while nobody has logged in.
    static std::string id() { return player ? player->id : std::string(); }
    // Fetches the town of a friend, or waits until another one's has come.
    static void DownLoadProfile(SocialData& record);
    // For the network, once it knows the player.
    static void OnFBLogin();
    static void FacebookLogout();

    // None while there is no photo on this device.
    static std::shared_ptr<Texture> LoadIcon(const SocialData& person);
    static Routine DownloadPicture(std::string address, SharedData person);
    // For the network, once it knows the friends: fetches the photos that are missing, then tells of the
    // list.
    static Routine loadIcons();

    void OnWake() override;
    JsonObject Serialize() override;
    void Deserialize(const JsonObject& section) override;

private:
    static void CheckLoad();
    static Routine LoadProfile(SharedData record);

    inline static Instance<SocialManager> instance;
    inline static Static<RoutineHandle> loading;
};
