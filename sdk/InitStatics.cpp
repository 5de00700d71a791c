#include "sdk/InitStatics.h"

#include "sdk/Folders.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/Tools/Delay.h"

void InitSdkStatics() {
    Clocks::InitStatics();
    Delay::InitStatics();
    InitMapStatics();
    InitZonesStatics();
    InitBubbleStatics();
    InitClickerStatics();
    InitBehaviourStatics();
    InitTutorialStatics();
    InitQuestStatics();
    InitPluginStatics();
}
