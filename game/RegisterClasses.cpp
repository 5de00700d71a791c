#include "game/RegisterClasses.h"

#include "game/Folders.h"
#include "game/Scripts/DebugHotkeys.h"
#include "game/Scripts/Drops/ToolsDropper.h"
#include "game/Scripts/GUI/BuyItemPrefab.h"
#include "game/Scripts/GUI/DeltaSizeSlider.h"
#include "game/Scripts/GUI/EnhancedButton.h"
#include "game/Scripts/GUI/ExpSlider.h"
#include "game/Scripts/GUI/HUD.h"
#include "game/Scripts/GUI/ItemPrefab.h"
#include "game/Scripts/GUI/MainSlider.h"
#include "game/Scripts/GUI/PeopleIndicator.h"
#include "game/Scripts/GUI/PeopleTween.h"
#include "game/Scripts/GUI/ProgressSlider.h"
#include "game/Scripts/GUI/Rotator.h"
#include "game/Scripts/GUI/Rotator3D.h"
#include "game/Scripts/GUI/ScreenMessage.h"
#include "game/Scripts/GUI/SoaringText.h"
#include "game/Scripts/GUI/SpriteToggle.h"
#include "game/Scripts/GUI/StorageIndicator.h"
#include "game/Scripts/GUI/TextToUpper.h"
#include "game/Scripts/GUI/TweenScaleDisney.h"
#include "game/Scripts/GUI/TweenScaleMulti.h"
#include "game/Scripts/GUI/UIItemCountSlider.h"
#include "game/Scripts/GUI/UITimeSlider.h"
#include "game/Scripts/GUI/UIValueSlider.h"
#include "game/Scripts/GUI/WaterConfig.h"
#include "game/Scripts/GUI/Windows/UIOrderRewardProgress.h"
#include "game/Scripts/GUI/WorkPeopleIndicator.h"
#include "game/Scripts/WebGLGateway.h"
#include "game/Temp/CameraFocusTest.h"
#include "game/Temp/ParticlesTest.h"
#include "game/Tovrana/FriendReward.h"
#include "game/Tovrana/Population.h"
#include "game/Tovrana/VCFreeArea.h"
#include "sdk/RegisterClasses.h"
#include "sdk/Scripts/User/Player.h"
#include "sdk/Scripts/WakeOrder.h"

void RegisterGameClasses() {
    RegisterSdkClasses();
    Classes::Add<FriendReward, PlayerStored>("FriendReward")
        .Text("NameShort", "frew")
        .Text("NameFull", "Friend Reward");
    Classes::Add<Population, PlayerStored>("Population")
        .Text("NameShort", "ppl")
        .Text("NameFull", "Population");
    Classes::Add<DebugHotkeys, Component>("DebugHotkeys");
    Classes::Add<ParticlesTest, Component>("ParticlesTest");
    Classes::Add<TestFloatingUI, Component>("TestFloatingUI");
    Classes::Add<CameraFocusTest, Component>("CameraFocusTest");
    Classes::Add<VCFreeArea, VCReactor>("VCFreeArea");
    Classes::Add<WebGLGateway, Component>("WebGLGateway");

    Classes::Add<ToolsDropper, Component>("ToolsDropper").WakeOrder(WakeOrder::Economy);

    // Interface
    Classes::Add<EnhancedButton, Component>("EnhancedButton");
    Classes::Add<ExpSlider, Component>("ExpSlider");
    Classes::Add<HUD, Component>("HUD");
    Classes::Add<ItemPrefab, GUIItem>("ItemPrefab");
    Classes::Add<BuyItemPrefab, ItemPrefab>("BuyItemPrefab");
    Classes::Add<MainSlider, Component>("MainSlider");
    Classes::Add<ProgressSlider, Component>("ProgressSlider");
    Classes::Add<UIOrderRewardProgress, Component>("UIOrderRewardProgress");
    Classes::Add<UIValueSlider, Component>("UIValueSlider");
    Classes::Add<UITimeSlider, UIValueSlider>("UITimeSlider");
    Classes::Add<UIItemCountSlider, UIValueSlider>("UIItemCountSlider");
    Classes::Add<ResourceIndicator, GUIItem>("ResourceIndicator");
    Classes::Add<PeopleIndicator, ResourceIndicator>("PeopleIndicator");
    Classes::Add<WorkPeopleIndicator, ResourceIndicator>("WorkPeopleIndicator");
    Classes::Add<StorageIndicator, ResourceIndicator>("StorageIndicator");
    Classes::Add<ScreenMessage, Component>("ScreenMessage");
    Classes::Add<SoaringText, Component>("SoaringText");
    Classes::Add<TweenScaleMulti, Tween>("TweenScaleMulti");
    Classes::Add<TweenScaleDisney, Tween>("TweenScaleDisney");
    Classes::Add<Rotator, Component>("Rotator");
    Classes::Add<Rotator3D, Component>("Rotator3D");
    Classes::Add<SpriteToggle, GUIItem>("SpriteToggle");
    Classes::Add<TextToUpper, Component>("TextToUpper");
    Classes::Add<PeopleTween, Component>("PeopleTween");
    Classes::Add<DeltaSizeSlider, Component>("DeltaSizeSlider");
    Classes::Add<WaterConfig, Component>("WaterConfig");
    RegisterTownClasses();
    RegisterWidgetClasses();
    RegisterWindowClasses();
    RegisterVehicleClasses();
    RegisterFenceClasses();
    RegisterFarmBarnClasses();
    RegisterMineClasses();
    RegisterSoundClasses();
    RegisterWaterClasses();
    RegisterParticleClasses();
    RegisterEffectClasses();
    RegisterModelClasses();
    RegisterChristmasClasses();
    Player::CheckRegistered();
}
