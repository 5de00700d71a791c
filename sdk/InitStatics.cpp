#include "sdk/InitStatics.h"

#include "sdk/Folders.h"
#include "sdk/FontSwapper/LanguageFontSwapperSettings.h"
#include "sdk/Scripts/Bank/GamePricing.h"
#include "sdk/Scripts/Config/CurrentBundle.h"
#include "sdk/Scripts/Drawing/Materials.h"
#include "sdk/Scripts/Entities/Components/ComponentJobQueueData.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/GUI/FontSizeSettings.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/GUIVignette.h"
#include "sdk/Scripts/GUI/TabItem.h"
#include "sdk/Scripts/GUI/WindowBackground.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Localization/LanguageReciever.h"
#include "sdk/Scripts/Networking/ServerDataTransfer.h"
#include "sdk/Scripts/ScreenTransitions/BlackoutScreenTransition.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/Tools/Delay.h"
#include "sdk/Scripts/Tools/Delegates.h"
#include "sdk/Scripts/User/Player.h"
#include "sdk/Scripts/User/PlayerData.h"
#include "sdk/Scripts/User/PlayerExperience.h"
#include "sdk/Scripts/User/Players.h"

void InitSdkStatics() {
    Clocks::InitStatics();
    Delay::InitStatics();
    Delegates::InitStatics();
    CurrentBundle::InitStatics();
    Materials::InitStatics();
    LanguageReciever::InitStatics();
    Language::InitStatics();
    LanguageFontSwapperSettings::InitStatics();
    FontSizeSettings::InitStatics();
    ServerDataTransfer::InitStatics();
    EntitiesController::InitStatics();
    ComponentJobQueueData::InitStatics();
    Player::InitStatics();
    PlayerData::InitStatics();
    Players::InitStatics();
    PlayerItems::InitStatics();
    PlayerExperience::LevelUpEvent.Clear();
    GamePricing::InitStatics();
    GUIManager::InitStatics();
    GUIVignette::InitStatics();
    TabItem::onClick.Clear();
    WindowBackground::InitStatics();
    BlackoutScreenTransition::InitStatics();
    InitCameraStatics();
    InitMapStatics();
    InitZonesStatics();
    InitHighlightingStatics();
    InitBubbleStatics();
    InitClickerStatics();
    InitRoadStatics();
    InitUnitStatics();
    InitBehaviourStatics();
    InitTutorialStatics();
    InitQuestStatics();
    InitPluginStatics();
    InitSocialStatics();
    InitBannerRouterStatics();
}
