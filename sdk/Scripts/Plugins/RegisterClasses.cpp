#include "engine/base/ClassInfo.h"
#include "sdk/Folders.h"
#include "sdk/Scripts/Plugins/AdLoadingQueue.h"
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
    Classes::Add<PluginManager, Component>("PluginManager").WakeOrder(WakeOrder::Plugins);
    Classes::Add<Plugin, Component>("Plugin").WakeOrder(WakeOrder::Plugins);
    Classes::Add<AdsZelmik, Component>("AdsZelmik");
    Classes::Add<InterstitialsZelmik, Component>("InterstitialsZelmik");
    Classes::Add<PushNotifications, Component>("PushNotifications");
    Classes::Add<Statistics, Component>("Statistics");
    Classes::Add<InitMediation, Component>("InitMediation");
    Classes::Add<AdBase, Component>("AdBase");
    Classes::Add<VideoAdsWrapper, AdBase>("VideoAdsWrapper");
    Classes::Add<MediationVideosZelmik, VideoAdsWrapper>("MediationVideosZelmik");
    Classes::Add<InterstitialsWrapper, AdBase>("InterstitialsWrapper");
    Classes::Add<MediationInterstitialsZelmik, InterstitialsWrapper>("MediationInterstitialsZelmik");
}

void InitPluginStatics() {
    PlatformReports::InitStatics();
    Log::SetFilter(LogType::Log);
}
