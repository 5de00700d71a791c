/*
 * Picks the record that fits the running build from the manager's list and answers questions about
 * the build from it. The static getters go through OfBundle, which asks currentBundle for the
 * record, or through OfManager for values shared by all builds. Both rest on instance, which finds
 * the manager in the scene if none has woken yet. Missing data gives empty values, so callers
 * needn't check for a manager first.
 */
#include "sdk/Scripts/Config/BundleManager.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/base/Static.h"
#include "engine/base/Text.h"
#include "engine/scene/Scene.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"

namespace {

Instance<BundleManager> first;

// Takes a pointer to a member, so one function serves fields of every type. The value is returned
// as a copy, and an unlisted build gets the type's default: an empty text, an empty list or
// PlatformType::NONE.
template <class Value>
Value OfBundle(Value BundleManager::BundleDataSpecs::*field) {
    const BundleManager::BundleDataSpecs* bundle = BundleManager::currentBundle();
    return bundle ? bundle->*field : Value();
}

std::string OfManager(std::string BundleManager::*field) {
    BundleManager* manager = BundleManager::instance();
    return manager ? manager->*field : "";
}

}  // namespace

void BundleManager::BundleDataSpecs::Fields(FieldVisitor& fields) {
    fields("bundle", bundle)("platform", platform)("MarketAppID", MarketAppID)("TermsOfServiceUrl",
                                                                               TermsOfServiceUrl);
    fields("PlacementsData", PlacementsData)("InterstitialAdPlacements", InterstitialAdPlacements);
    fields("GoogleAdsID", GoogleAdsID)("GoogleAdUnitId", GoogleAdUnitId)("GoogleInterstitialId",
                                                                         GoogleInterstitialId);
    fields("AdsKeywords", AdsKeywords)("TapJoySDKKey", TapJoySDKKey)("ProfileFolder", ProfileFolder);
    fields("RotatingBundles", RotatingBundles);
}

void BundleManager::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("bundleList", bundleList)("helpEmail", helpEmail)("policyUrl", policyUrl);
    fields("facebookLink", facebookLink)("facebookAppIcon", facebookAppIcon)("facebookID", facebookID);
}

// A manager that wakes later doesn't replace the first.
void BundleManager::OnWake() {
    first.TakeIfNone(this);
}

// Covers calls that come before any manager has woken. The one found is kept, so the search isn't
// repeated while it exists.
Ref<BundleManager> BundleManager::instance() {
    if (!first) first.TakeIfNone(Scenes::FindComponent<BundleManager>(true));
    return first;
}

// Without a manager this logs an error and answers ANDROID, whatever store the build was made for.
PlatformType BundleManager::platform() {
    if (instance()) return CurrentBundle::platform();
    Log::Error("Possible wrong platform");
    return PlatformType::ANDROID;
}

// Identifier and store must both match, so one identifier can be listed once for each store with
// different data. If two records match, the first wins. The pointer leads into bundleList and
// doesn't survive a change to that list.
const BundleManager::BundleDataSpecs* BundleManager::currentBundle() {
    BundleManager* manager = instance();
    if (!manager) return nullptr;
    std::string identifier = CurrentBundle::identifier();
    PlatformType store = platform();
    auto found = std::find_if(manager->bundleList.begin(), manager->bundleList.end(),
                              [&](const BundleDataSpecs& bundle) {
                                  return bundle.bundle == identifier && bundle.platform == store;
                              });
    return found == manager->bundleList.end() ? nullptr : &*found;
}

bool BundleManager::isValidID(const std::string&) {
    return currentBundle() != nullptr;
}

// Needs no record for the identifier. An unlisted build isn't taken for Amazon's and so gets the
// market address.
std::string BundleManager::AppLink() {
    return (isAmazon() ? "amzn://apps/android?p=" : "market://details?id=") + CurrentBundle::identifier();
}

bool BundleManager::isAmazon() {
    return OfBundle(&BundleDataSpecs::platform) == PlatformType::AMAZON;
}
std::string BundleManager::MarketAppID() {
    return OfBundle(&BundleDataSpecs::MarketAppID);
}
std::string BundleManager::TermsOfServiceUrl() {
    return OfBundle(&BundleDataSpecs::TermsOfServiceUrl);
}
std::vector<AdPlacementData> BundleManager::adsFullInfo() {
    return OfBundle(&BundleDataSpecs::PlacementsData);
}
std::vector<InterAdPlacementData> BundleManager::InterstitialAdPlacements() {
    return OfBundle(&BundleDataSpecs::InterstitialAdPlacements);
}
std::string BundleManager::GoogleAdsID() {
    return OfBundle(&BundleDataSpecs::GoogleAdsID);
}
std::string BundleManager::GoogleInterstitialId() {
    return OfBundle(&BundleDataSpecs::GoogleInterstitialId);
}
std::string BundleManager::TapJoySDKKey() {
    return OfBundle(&BundleDataSpecs::TapJoySDKKey);
}
std::string BundleManager::ProfileFolder() {
    return OfBundle(&BundleDataSpecs::ProfileFolder);
}
std::vector<std::string> BundleManager::GetRotatingApps() {
    return OfBundle(&BundleDataSpecs::RotatingBundles);
}

// No keywords must give an empty list, so the empty text is caught before the split. "farm town"
// gives two entries.
std::vector<std::string> BundleManager::AdsKeywords() {
    std::string keywords = OfBundle(&BundleDataSpecs::AdsKeywords);
    return keywords.empty() ? std::vector<std::string>() : Text::Split(keywords, ' ');
}

// Outside iOS every identifier passes. On iOS it must be in the record's RotatingBundles, so an
// unlisted build may look for none.
bool BundleManager::CanCheckApp(const std::string& identifier) {
    return platform() != PlatformType::IOS || Extensions::Contains(GetRotatingApps(), identifier);
}

std::string BundleManager::HelpEmail() {
    return OfManager(&BundleManager::helpEmail);
}
std::string BundleManager::PolicyUrl() {
    return OfManager(&BundleManager::policyUrl);
}
std::string BundleManager::forumLink() {
    return OfManager(&BundleManager::facebookLink);
}
std::string BundleManager::imageLink() {
    return OfManager(&BundleManager::facebookAppIcon);
}
std::string BundleManager::forumLinkShort() {
    return OfManager(&BundleManager::facebookID);
}
