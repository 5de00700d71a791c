#pragma once

#include <string>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Static.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "sdk/Scripts/Config/AdPlacementData.h"
#include "sdk/Scripts/Plugins/AdSources.h"
#include "sdk/Scripts/Tools/JsonObject.h"
#include "sdk/Scripts/Tools/TypeSerialized.h"

class InterstitialsWrapper;
class Player;
class WindowBase;

// Advertisements that fill the screen when certain windows close, a good while apart.
class InterstitialsZelmik : public Component {
public:
    using InterAdPlacementData = ::InterAdPlacementData;

    struct FilteredAdSettings : AdAudience {
        bool disabled = false;
        int cooldownTime = 7200;

        void Fields(FieldVisitor& fields);
    };

    // Whether it was shown, the window's class, who showed it.
    inline static Static<Event<bool, const std::string&, const std::string&>> OnInterShown;
    inline static Static<Event<>> OnInterReady;

    std::vector<TypeSerialized> trackedWindows;
    int minLevel = 0;
    bool disabled = false;
    // Seconds from one to the next, and from a load to the first: without a stored time, and with one that
    // has passed.
    int cooldownTime = 7200;
    int initialCooldown = 1800;
    int onLoadCooldown = 180;
    // The first that applies takes the place of the settings.
    std::vector<FilteredAdSettings> filteredSettings;
    std::vector<Ref<InterstitialsWrapper>> interstitialSources;

    // Whether one may be shown now; a provider may still have none.
    static bool IsInterstitialAdReady();
    static void ShowInterstitial(const std::string& windowName);

    int CoolDownTime() const;
    bool Disabled() const;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void Start() override;

private:
    void OnWindowClosed(WindowBase* window);
    void Loaded(bool isOK, const InterAdPlacementData& placement);
    void Shown(bool isOK, const InterAdPlacementData& placement);
    void LoadAds();
    Routine ReloadLater();
    JsonObject Serialize(Player* player) const;
    void Deserialize(Player* player, const JsonObject& data);

    inline static Instance<InterstitialsZelmik> instance;
    inline static Static<std::int64_t> nextShow;
    // Whose closing brought the one that is shown.
    inline static Static<std::string> lastWindow;

    RoutineHandle waitAndLoad;
};
