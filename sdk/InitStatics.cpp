#include "sdk/InitStatics.h"

#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Localization/LanguageReciever.h"
#include "sdk/Scripts/Networking/ServerDataTransfer.h"
#include "sdk/Scripts/User/Player.h"
#include "sdk/Scripts/User/PlayerData.h"
#include "sdk/Scripts/User/Players.h"

void InitSdkStatics() {
    LanguageReciever::InitStatics();
    Language::InitStatics();
    ServerDataTransfer::InitStatics();
    Player::InitStatics();
    PlayerData::InitStatics();
    Players::InitStatics();
}
