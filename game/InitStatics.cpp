#include "game/InitStatics.h"

#include "engine/base/Static.h"
#include "game/Folders.h"
#include "game/Scripts/GUI/UIEventManager.h"
#include "game/Tovrana/Population.h"
#include "sdk/InitStatics.h"

void InitGameStatics() {
    // First, for the game listens to its events.
    Statics::Reset();
    InitSdkStatics();
    UIEventManager::InitStatics();
    Population::InitStatics();
    InitWindowStatics();
}
