#include "sdk/RegisterClasses.h"

#include "engine/content/DataAsset.h"
#include "engine/scene/Component.h"
#include "sdk/Scripts/Bank/VirtualGood.h"
#include "sdk/Scripts/Config/BankBundles.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Items/Storage.h"
#include "sdk/Scripts/Localization/LocalizationSettings.h"
#include "sdk/Scripts/User/PlayerExperience.h"

void RegisterSdkClasses() {
    // Localization
    Classes::Add<LocalizationSettings, DataAsset>("LocalizationSettings");

    // Items, levels and the bank
    Classes::Add<PlayerItems, PlayerStored>("PlayerItems").Text("NameShort", "it").Text("NameFull", "Items");
    Classes::Add<PlayerExperience, Component>("PlayerExperience");
    Classes::Add<Storage, Component>("Storage");
    Classes::Add<BankBundles, Component>("BankBundles");
    Classes::Add<VirtualGood, DataAsset>("VirtualGood");
}
