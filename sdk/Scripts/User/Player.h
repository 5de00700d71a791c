#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Static.h"
#include "engine/scene/Routine.h"
#include "sdk/Scripts/Tools/GameVersion.h"
#include "sdk/Scripts/User/PlayerStored.h"

class AchievementManager;
class ClickerSavedata;
class EntitiesController;
class PlayerItems;
class PlayerValue;
class Population;
class Tasks;
class ZQQuestManager;

// The profile document: a text for each section and header key.
using ProfileDocument = TextMap;

// One profile: the player's own town, or a friend's that is being visited.
class Player : public Component {
public:
    enum class LoadPhase {
        NotLoaded,
        BeforeLoad,
        BeforeDeserialize,
        Deserialize,
        Load,
        AfterLoad,
        Success,
        Failed
    };

    // What the game server says of the uploaded copy. SaveTime is in local seconds since year 1.
    struct CloudInfo {
        int Level = 0;
        std::int64_t SaveTime = 0;
    };

    static constexpr double AutosaveInterval = 180;
    static constexpr int DateChangeHour = 5;
    static constexpr int SavesCount = 3;

    // A handler forbids saving by clearing the flag.
    inline static Static<Event<bool&>> CanSave;
    inline static Static<Event<Player*>> OnActiveChanged;
    // The flag is true for the first load of the own profile in a run.
    inline static Static<Event<Player*, bool>> OnBeforeLoad;
    inline static Static<Event<Player*, bool>> OnLoaded;
    inline static Static<Event<Player*, bool>> OnAfterLoaded;
    inline static Static<Event<Player*, const GameVersion&>> OnVersionChanged;
    inline static Static<Event<Player*>> OnSaved;
    inline static Static<Event<Player*>> OnLevelUp;
    // When the experience bar has shown the new level.
    inline static Static<Event<Player*>> OnLevelUpAnimation;
    inline static Static<Event<>> NewBuildingListUpdate;

    // The player whose town is the user's own: the first to wake.
    static Ref<Player> Current();
    // The player whose town is shown.
    static Ref<Player> Active();
    // The document of the own profile. It lives for the whole run and keeps sections that nobody writes any
    // more.
    static ProfileDocument& param();

    LoadPhase LoadingPhase = LoadPhase::NotLoaded;
    GameVersion VersionLoaded;
    bool IsDateChanged = false;
    bool IsDaily = false;
    bool IsNewProfile = false;
    // Local seconds since year 1, as Clocks::time.
    double LastSave = 0;
    double LastSaveUpdated = 0;

    Ref<EntitiesController> Entities;
    Ref<PlayerItems> Items;
    Ref<::Tasks> Tasks;
    Ref<AchievementManager> Achievements;
    Ref<::Population> Population;
    Ref<ClickerSavedata> Clickers;
    Ref<ZQQuestManager> Quests;
    Ref<PlayerValue> LifeTimeValue;
    std::vector<Ref<PlayerStored>> Components;
    std::vector<int> NewBuildingList;
    int LevelDefault = 1;
    int fbLevel = 5;
    int sessionNumber = 0;
    Ref<SceneObject> PlayerTemplate;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void OnPause(bool paused) override;
    void OnQuit() override;

    bool IsCurrent() const { return Current() == this; }
    bool Loaded() const { return LoadingPhase == LoadPhase::Success; }
    static GameVersion VersionCurrent();
    bool IsVersionChanged() const;

    int level() const { return _level; }
    // Raises OnLevelUp when it is higher than before.
    void SetLevel(int value);
    static int FBLevel();
    static bool FBAvailible();

    // Not a friend's town and not a copy from the server.
    bool IsOwnProfile() const { return userID.empty(); }
    // The copy that is shown becomes the own profile.
    void TakeOver() { userID.clear(); }
    std::string UserId() const;
    std::string IMEI() const;
    bool IsDateChangedNow() const { return IsTimeReachedNow(DateChangeHour); }
    bool IsTimeReachedNow(int hour) const;
    bool IsTimeReachedOffline(int hour) const;

    // The shop marks what the level brings.
    void UpdateNewsList(int newLevel);
    void RemoveFromNews(const std::vector<int>& shown);
    int NewsInList(const std::vector<int>& tabContent) const;
    bool IsNewBuilding(int id) const;

    static Player* Create();
    // Without a user id it loads the own profile.
    RoutineHandle Load(const std::string& userID = {}, bool loadDefaultOnError = false);
    void Save(bool forced = false);
    void AutosaveBegin();
    void AutosaveStop();
    static bool HaveSaves();
    static void ShowReportDialog(const std::string& message, bool useBackup);
    static void TryFix(bool useBackup);
    void Delete();
    static void DeleteFull();
    void Print() const;
    std::string ToByte(const std::string& userID) const;
    // The callback gets none when the server knows no copy.
    RoutineHandle CheckUploadedProfile(std::function<void(const CloudInfo*)> onComplete);

    // ---- Stored parts ----
    // The part of exactly this class, made when missing; none for a class that can't be made.
    PlayerStored* AddComponent(const ClassInfo& type);
    template <class T>
    T* AddComponent() {
        return static_cast<T*>(AddComponent(ClassInfo::Of<T>()));
    }
    PlayerStored* GetComponent(const ClassInfo& exactType) const;
    // Also of a derived class.
    template <class T>
    Ref<T> GetComponent() const {
        for (const Ref<PlayerStored>& part : Components) {
            if (T* found = dynamic_cast<T*>(part.Get())) return found;
        }
        CheckHas(ClassInfo::Of<T>());
        return nullptr;
    }
    void RemoveComponent(const ClassInfo& type);
    void CheckComponents();
    // Throws when two kinds of parts would read each other's data.
    static void CheckRegistered();
    // Enables or disables all parts.
    void SetPartsEnabled(bool isEnabled);
    SceneObject* GetFolder(const std::string& name);
    void RemoveFolder(const std::string& name);

private:
    // Throws when no player has parts of this class.
    static void CheckHas(const ClassInfo& type);

    int _level = 1;
    std::string userID;
    mutable std::string imei;
    std::int64_t pauseTime = 0;
    // The own profile has been loaded in this run.
    bool wasLoaded = false;
    std::map<std::string, Ref<SceneObject>, std::less<>> folders;
    // How often the player asked for a repair since the own town was last loaded.
    int repairs = 0;
    // The next repair begins a new town, for no slot is left to try.
    bool isLastResort = false;
    // That the disk takes no saves.
    bool isLossTold = false;
    // The last save while the town was shown succeeded.
    bool isTownSaved = false;

    static void SetActivePlayer(Player* player);
    void ShowBackupDialog() const;
    void SetUpParts();
    // The same however the parts were made.
    std::vector<Ref<PlayerStored>> PartsInReadingOrder() const;
    Routine LoadRoutine(std::string user, bool loadDefaultOnError);
    // Its steps. Each text is what went wrong, for the player's report; empty when all went well.
    std::string Activate();
    std::string EnterPhase(LoadPhase phase, const char* name, const Event<Player*, bool>& event,
                           bool firstLoad);
    // There is none for a new player.
    std::string ReadProfile(std::optional<ProfileDocument> profile, bool firstLoad);
    std::string ReadHeader(const ProfileDocument& document, bool firstLoad);
    std::string ReadParts(const ProfileDocument& document);
    // The slot is the one that was read; below 0 none could be.
    void OfferRepair(const std::string& errors, int slot);
    void BackUp(int slot);
    bool WriteParts();
    void WriteHeader();
    // For saves that nobody has asked for: they may come while a town is on its way in.
    void SaveIfLoaded();
    Routine AutosaveRoutine();
    Routine CheckCloud(std::function<void(const CloudInfo*)> onComplete);
    Routine Upload(std::string user, ProfileDocument document);
    void WaitForLvlUp(int itemId);
};
