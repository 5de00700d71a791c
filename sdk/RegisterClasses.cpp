#include "sdk/RegisterClasses.h"

#include "engine/content/DataAsset.h"
#include "engine/scene/Component.h"
#include "sdk/Scripts/Localization/LocalizationSettings.h"

void RegisterSdkClasses() {
    // Localization
    Classes::Add<LocalizationSettings, DataAsset>("LocalizationSettings");
}
