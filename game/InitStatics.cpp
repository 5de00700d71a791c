#include "game/InitStatics.h"

#include "game/Scripts/GUI/UIEventManager.h"

void InitGameStatics() {
    UIEventManager::InitStatics();
}
