#pragma once

#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "sdk/Scripts/Config/AdPlacementData.h"
#include "sdk/Scripts/Config/CurrentBundle.h"

// What differs between the builds of the game that are published in several stores.
class BundleManager : public Component {
public:
    struct BundleDataSpecs {
        // The application's identifier.
        std::string bundle;
        PlatformType platform = PlatformType::NONE;
        std::string MarketAppID;
        std::string TermsOfServiceUrl;
        std::vector<AdPlacementData> PlacementsData;
        std::vector<InterAdPlacementData> InterstitialAdPlacements;
        std::string GoogleAdsID;
        std::string GoogleAdUnitId;
        std::string GoogleInterstitialId;
        // Separated by blanks.
        std::string AdsKeywords;
        std::string TapJoySDKKey;
        std::string ProfileFolder;
        // Other games that may be looked for on the device.
        std::vector<std::string> RotatingBundles;

        void Fields(FieldVisitor& fields);
    };

    std::vector<BundleDataSpecs> bundleList;
    std::string helpEmail;
    std::string policyUrl;
    std::string facebookLink;
    std::string facebookAppIcon;
    std::string facebookID;

    // The first that woke.
    static Ref<BundleManager> instance();
    static PlatformType platform();
    // Of the running build; none when it isn't listed.
    static const BundleDataSpecs* currentBundle();
    // Where the store shows the game.
    static std::string AppLink();
    // Whether the running build is listed, whatever the identifier.
    static bool isValidID(const std::string& bundleID);

    // From the running build's record; empty when it isn't listed.
    static bool isAmazon();
    static std::string MarketAppID();
    static std::string TermsOfServiceUrl();
    static std::vector<AdPlacementData> adsFullInfo();
    static std::vector<InterAdPlacementData> InterstitialAdPlacements();
    static std::string GoogleAdsID();
    static std::string GoogleInterstitialId();
    static std::vector<std::string> AdsKeywords();
    static std::string TapJoySDKKey();
    static std::string ProfileFolder();
    static std::vector<std::string> GetRotatingApps();
    // Only one store restricts which other games may be looked for.
    static bool CanCheckApp(const std::string& identifier);

    // The same for all builds; empty without a manager.
    static std::string HelpEmail();
    static std::string PolicyUrl();
    static std::string forumLink();
    static std::string imageLink();
    static std::string forumLinkShort();

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
};
