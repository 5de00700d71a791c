#include "sdk/Scripts/Plugins/VideoAdsWrapper.h"

void VideoAdsWrapper::Init(const AdPlacementData& placement) {
    data = placement;
    SetShowCount(0);
    Init();
}
