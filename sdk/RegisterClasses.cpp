#include "sdk/RegisterClasses.h"

#include "engine/content/DataAsset.h"
#include "engine/scene/Component.h"
#include "sdk/Scripts/ClickerManager/ClickerSavedata.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Localization/LocalizationSettings.h"
#include "sdk/Scripts/Quests/AchievementManager.h"
#include "sdk/Scripts/Quests/Tasks.h"
#include "sdk/Scripts/Quests/ZQQuestManager.h"
#include "sdk/Scripts/Social/SocialManager.h"
#include "sdk/Scripts/Tutorial/Tutorials.h"
#include "sdk/Scripts/User/Player.h"
#include "sdk/Scripts/User/PlayerData.h"
#include "sdk/Scripts/User/PlayerValue.h"
#include "sdk/Scripts/User/Players.h"
#include "sdk/Scripts/User/Preloader.h"
#include "sdk/Scripts/Zones/AreaSavedata.h"

namespace {

// A part of the player: the key of its section in saves, and the name of its object.
template <class T, class Base = PlayerStored>
void AddPart(std::string_view name, std::string_view section, std::string_view objectName) {
    Classes::Add<T, Base>(name).Text("NameShort", section).Text("NameFull", objectName);
}

}  // namespace

void RegisterSdkClasses() {
    // Localization
    Classes::Add<LocalizationSettings, DataAsset>("LocalizationSettings");

    // Player
    Classes::Add<PlayerStored, Component>("PlayerStored")
        .Text("NameShort", "NameShort")
        .Text("NameFull", "NameFull");
    Classes::Add<PlayerStoredOptional, PlayerStored>("PlayerStoredOptional");
    Classes::Add<TaskManagerBasic, PlayerStoredOptional>("TaskManagerBasic");
    AddPart<AchievementManager>("AchievementManager", "ac", "Achievements");
    AddPart<AreaSavedata>("AreaSavedata", "zn", "Zones");
    AddPart<ZQQuestManager>("ZQQuestManager", "qm", "Quests");
    AddPart<ClickerSavedata>("ClickerSavedata", "cms", "Clickers");
    AddPart<EntitiesController>("EntitiesController", "en", "Entities");
    AddPart<PlayerData>("PlayerData", "cdt", "Custom Data");
    AddPart<PlayerItems>("PlayerItems", "it", "Items");
    AddPart<Tasks, TaskManagerBasic>("Tasks", "cq", "Tasks");
    AddPart<PlayerValue>("PlayerValue", "ltv", "Life Time Value");
    AddPart<SocialManager>("SocialManager", "sm", "SocialManager");
    AddPart<Tutorials>("Tutorials", "tut", "Tutorials");
    Classes::Add<Player, Component>("Player");
    Classes::Add<Players, Component>("Players");
    Classes::Add<Preloader, Component>("Preloader");
}
