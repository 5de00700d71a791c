#include "engine/base/ClassInfo.h"
#include "sdk/Folders.h"
#include "sdk/Scripts/Plugins/AdsZelmik.h"
#include "sdk/Scripts/Plugins/InitMediation.h"
#include "sdk/Scripts/Plugins/InterstitialsZelmik.h"
#include "sdk/Scripts/Plugins/MediationInterstitialsZelmik.h"
#include "sdk/Scripts/Plugins/MediationVideosZelmik.h"
#include "sdk/Scripts/Plugins/Plugin.h"
#include "sdk/Scripts/Plugins/PluginManager.h"
#include "sdk/Scripts/Plugins/PushNotifications.h"
#include "sdk/Scripts/Plugins/Statistics.h"
#include "sdk/Scripts/WakeOrder.h"

void RegisterPluginClasses() {
    Classes::Add<PluginManager, Component>().WakeOrder(WakeOrder::Plugins);
    Classes::Add<Plugin, Component>().WakeOrder(WakeOrder::Plugins);
    Classes::Add<AdsZelmik, Component>();
    Classes::Add<InterstitialsZelmik, Component>();
    Classes::Add<PushNotifications, Component>();
    Classes::Add<Statistics, Component>();
    Classes::Add<InitMediation, Component>();
    Classes::Add<AdBase, Component>();
    Classes::Add<VideoAdsWrapper, AdBase>();
    Classes::Add<MediationVideosZelmik, VideoAdsWrapper>();
    Classes::Add<InterstitialsWrapper, AdBase>();
    Classes::Add<MediationInterstitialsZelmik, InterstitialsWrapper>();
}

void InitPluginStatics() {
    PlatformReports::InitStatics();
    Log::SetFilter(LogType::Log);
}
