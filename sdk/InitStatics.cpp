#include "sdk/InitStatics.h"

#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Localization/LanguageReciever.h"
#include "sdk/Scripts/Networking/ServerDataTransfer.h"

void InitSdkStatics() {
    LanguageReciever::InitStatics();
    Language::InitStatics();
    ServerDataTransfer::InitStatics();
}
