#include "sdk/InitStatics.h"

#include "sdk/Folders.h"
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

void InitSdkStatics() {
    Clocks::InitStatics();
    Delay::InitStatics();
    Delegates::InitStatics();
    LanguageReciever::InitStatics();
    Language::InitStatics();
    ServerDataTransfer::InitStatics();
    EntitiesController::InitStatics();
    PlayerItems::InitStatics();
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
