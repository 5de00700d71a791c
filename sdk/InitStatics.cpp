#include "sdk/InitStatics.h"

#include "sdk/Folders.h"
#include "sdk/Scripts/Bank/GamePricing.h"
#include "sdk/Scripts/Config/CurrentBundle.h"
#include "sdk/Scripts/Entities/Components/iComponent.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Localization/LanguageReciever.h"
#include "sdk/Scripts/Networking/ServerDataTransfer.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/Tools/Delay.h"
#include "sdk/Scripts/Tools/Delegates.h"
#include "sdk/Scripts/User/Player.h"
#include "sdk/Scripts/User/PlayerData.h"
#include "sdk/Scripts/User/Players.h"

void InitSdkStatics() {
    Clocks::InitStatics();
    Delay::InitStatics();
    Delegates::InitStatics();
    CurrentBundle::InitStatics();
    LanguageReciever::InitStatics();
    Language::InitStatics();
    ServerDataTransfer::InitStatics();
    EntitiesController::InitStatics();
    Player::InitStatics();
    PlayerData::InitStatics();
    Players::InitStatics();
    PlayerItems::InitStatics();
    GamePricing::InitStatics();
    GUIManager::InitStatics();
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
