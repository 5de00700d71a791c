#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Static.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "sdk/Scripts/BannerRouter/BannerTable.h"
#include "sdk/Scripts/BannerRouter/RouterEvent.h"
#include "sdk/Scripts/Networking/FileLoader.h"

class Player;
class WebRequest;

// Shows banners of the maker's other games, and pays once for each of those games that the player installs.
// The server says which games there are; without its address nothing is asked or told.
class BannerRouter : public Component {
public:
    // How far a game has come. Stored as numbers.
    enum class InstallState {
        Absent,
        // Its banner was tapped.
        Tapped,
        // The reward waits.
        Installed,
        // Also when the game was there before its banner.
        Rewarded
    };

    inline static Instance<BannerRouter> instance;
    // When banners or icons have come.
    inline static Static<Event<bool>> Updated;

    int InstallRewardRubies = 0;

    // Tells the server. Most events wait a little for others; NONE sends what waits.
    static void SetEvent(RouterEvent event, const std::string& value = {});
    static std::shared_ptr<WebRequest> SendRemoteConfigSettings(const std::string& group,
                                                                const std::string& settings);

    // What can be shown.
    static std::vector<LoadedFile*> banners() { return Ready(FileType::PICTURE); }
    static std::vector<LoadedFile*> icons() { return Ready(FileType::ICON); }
    // By their weights. The one with the excluded checksum comes only when there is no other; none when there
    // is nothing at all.
    static LoadedFile* GetRandomBanner(const std::string& exclude = {}) {
        return GetRandom(FileType::PICTURE, exclude);
    }
    static LoadedFile* GetRandomIcon(const std::string& exclude = {}) {
        return GetRandom(FileType::ICON, exclude);
    }
    // Any other when it isn't there.
    static LoadedFile* FindBanner(const std::string& checksum);
    static void ClickBanner(LoadedFile* file);
    static void ClickIcon(LoadedFile* file);

    // A window with a banner comes in five minutes, unless one is on its way already.
    static void ResetTimer();
    static void HoldTimer();
    static void DisableTimer();

    // Offers the reward for games that were installed.
    void CheckInstalledGames();

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void Start() override;
    void Update() override;
    void OnPause(bool paused) override;
    void OnFocus(bool focused) override;
    void OnDisabled() override;

private:
    static std::vector<LoadedFile*> Ready(FileType type);
    static LoadedFile* GetRandom(FileType type, const std::string& exclude);

    // ---- The server ----
    std::shared_ptr<WebRequest> Report();
    Routine ReportSoon();
    void AskForTable();
    Routine WaitForTable();
    void Take(const std::vector<BannerTable::Row>& table);
    void Register(FileType type, const std::string& url, const BannerTable::Row& row);

    // ---- What the device has ----
    void ReadState();
    // False when all of it was stored before.
    bool WriteState() const;
    void CheckChangesWhenLoaded();
    int CountRewards() const;
    void OfferReward();
    void CollectReward();

    void OnLoaded(Player* player, bool first);
    void ShowPromotion();

    std::unique_ptr<FileLoader> files;
    // Pictures that are on the device.
    std::vector<Ref<LoadedFile>> ready;
    // By the games' links.
    OrderedMap<std::string, InstallState> installState;
    // What the server hasn't been told.
    OrderedMap<RouterEvent, std::string> events;
    // Seconds until a window with a banner comes.
    float timer = 0;
    bool isFirstLoad = false;
    RoutineHandle reporting;
    RoutineHandle asking;
};
