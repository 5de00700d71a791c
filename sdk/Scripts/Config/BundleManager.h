#pragma once

#include <string>
#include <vector>

#include "engine/scene/Component.h"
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
    static BundleManager* instance();
    static PlatformType platform();
    // Of the running build; none when it isn't listed.
    static const BundleDataSpecs* currentBundle();
    // Where the store shows the game.
    static std::string AppLink();
    static bool isAmazon();
    static std::vector<std::string> AdsKeywords();
    static bool CanCheckApp(const std::string& identifier);

    void Fields(FieldVisitor& fields) override;
    void Awake() override;
};
