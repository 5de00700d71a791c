#include "game/InitStatics.h"

#include "game/Scripts/Drops/ToolsDropper.h"
#include "game/Scripts/GUI/HUD.h"
#include "game/Scripts/GUI/UIEventManager.h"
#include "game/Scripts/Payment.h"
#include "game/Tovrana/Population.h"

void InitGameStatics() {
    ToolsDropper::InitStatics();
    HUD::InitStatics();
    Payment::InitStatics();
    UIEventManager::InitStatics();
    Population::InitStatics();
}
