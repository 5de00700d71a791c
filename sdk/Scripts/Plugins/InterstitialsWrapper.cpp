#include "sdk/Scripts/Plugins/InterstitialsWrapper.h"

void InterstitialsWrapper::Init(const InterAdPlacementData& placement) {
    data = placement;
    SetShowCount(0);
    Init();
}
