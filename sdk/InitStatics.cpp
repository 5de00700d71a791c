#include "sdk/InitStatics.h"

#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Localization/LanguageReciever.h"
#include "sdk/Scripts/Networking/ServerDataTransfer.h"
#include "sdk/Scripts/User/PlayerExperience.h"

void InitSdkStatics() {
    LanguageReciever::InitStatics();
    Language::InitStatics();
    ServerDataTransfer::InitStatics();
    PlayerItems::InitStatics();
    PlayerExperience::LevelUpEvent.Clear();
}
