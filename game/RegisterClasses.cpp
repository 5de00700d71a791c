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
    Classes::Add<FriendReward, PlayerStored>().Text("NameShort", "frew").Text("NameFull", "Friend Reward");
    Classes::Add<Population, PlayerStored>().Text("NameShort", "ppl").Text("NameFull", "Population");
    Classes::Add<DebugHotkeys, Component>();
    Classes::Add<ParticlesTest, Component>();
    Classes::Add<TestFloatingUI, Component>();
    Classes::Add<CameraFocusTest, Component>();
    Classes::Add<VCFreeArea, VCReactor>();
    Classes::Add<WebGLGateway, Component>();

    Classes::Add<ToolsDropper, Component>().WakeOrder(WakeOrder::Economy);

    // Interface
    Classes::Add<EnhancedButton, Component>();
    Classes::Add<ExpSlider, Component>();
    Classes::Add<HUD, Component>();
    Classes::Add<ItemPrefab, GUIItem>();
    Classes::Add<BuyItemPrefab, ItemPrefab>();
    Classes::Add<MainSlider, Component>();
    Classes::Add<ProgressSlider, Component>();
    Classes::Add<UIOrderRewardProgress, Component>();
    Classes::Add<UIValueSlider, Component>();
    Classes::Add<UITimeSlider, UIValueSlider>();
    Classes::Add<UIItemCountSlider, UIValueSlider>();
    Classes::Add<ResourceIndicator, GUIItem>();
    Classes::Add<PeopleIndicator, ResourceIndicator>();
    Classes::Add<WorkPeopleIndicator, ResourceIndicator>();
    Classes::Add<StorageIndicator, ResourceIndicator>();
    Classes::Add<ScreenMessage, Component>();
    Classes::Add<SoaringText, Component>();
    Classes::Add<TweenScaleMulti, Tween>();
    Classes::Add<TweenScaleDisney, Tween>();
    Classes::Add<Rotator, Component>();
    Classes::Add<Rotator3D, Component>();
    Classes::Add<SpriteToggle, GUIItem>();
    Classes::Add<TextToUpper, Component>();
    Classes::Add<PeopleTween, Component>();
    Classes::Add<DeltaSizeSlider, Component>();
    Classes::Add<WaterConfig, Component>();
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
