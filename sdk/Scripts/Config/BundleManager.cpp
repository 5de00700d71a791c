#include "sdk/Scripts/Config/BundleManager.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/scene/Scene.h"

namespace {
Ref<BundleManager> first;
}

void BundleManager::BundleDataSpecs::Fields(FieldVisitor& fields) {
    fields("bundle", bundle)("platform", platform)("MarketAppID", MarketAppID)("TermsOfServiceUrl", TermsOfServiceUrl);
    fields("GoogleAdsID", GoogleAdsID)("GoogleAdUnitId", GoogleAdUnitId)("GoogleInterstitialId", GoogleInterstitialId);
    fields("AdsKeywords", AdsKeywords)("TapJoySDKKey", TapJoySDKKey)("ProfileFolder", ProfileFolder);
    fields("RotatingBundles", RotatingBundles);
}

void BundleManager::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("bundleList", bundleList)("helpEmail", helpEmail)("policyUrl", policyUrl);
    fields("facebookLink", facebookLink)("facebookAppIcon", facebookAppIcon)("facebookID", facebookID);
}

void BundleManager::Awake() {
    if (!first) first = this;
}

BundleManager* BundleManager::instance() {
    if (!first) first = Scenes::FindComponent<BundleManager>(true);
    return first;
}

PlatformType BundleManager::platform() {
    if (instance()) return CurrentBundle::platform();
    Log::Error("Possible wrong platform");
    return PlatformType::ANDROID;
}

const BundleManager::BundleDataSpecs* BundleManager::currentBundle() {
    BundleManager* manager = instance();
    if (!manager) return nullptr;
    std::string identifier = CurrentBundle::identifier();
    PlatformType store = platform();
    auto found = std::find_if(manager->bundleList.begin(), manager->bundleList.end(), [&](const BundleDataSpecs& bundle) {
        return bundle.bundle == identifier && bundle.platform == store;
    });
    return found == manager->bundleList.end() ? nullptr : &*found;
}

bool BundleManager::isAmazon() {
    const BundleDataSpecs* bundle = currentBundle();
    return bundle && bundle->platform == PlatformType::AMAZON;
}

std::string BundleManager::AppLink() {
    return (isAmazon() ? "amzn://apps/android?p=" : "market://details?id=") + CurrentBundle::identifier();
}

std::vector<std::string> BundleManager::AdsKeywords() {
    const BundleDataSpecs* bundle = currentBundle();
    return bundle ? Text::Split(bundle->AdsKeywords, ' ') : std::vector<std::string>();
}

bool BundleManager::CanCheckApp(const std::string& identifier) {
    if (platform() != PlatformType::IOS) return true;
    const BundleDataSpecs* bundle = currentBundle();
    return bundle && std::count(bundle->RotatingBundles.begin(), bundle->RotatingBundles.end(), identifier) > 0;
}
