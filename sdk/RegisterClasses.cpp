#include "sdk/RegisterClasses.h"

#include "engine/RegisterClasses.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Examples/Database/IdPropertyExample.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Examples/Database/Quests/QuestDatabase.h"
#include "sdk/Examples/Database/TaskDatabase.h"
#include "sdk/Examples/Database/UnitDatabase.h"
#include "sdk/Examples/GUI/DropTargetSample.h"
#include "sdk/Examples/GUI/SampleWindow.h"
#include "sdk/Folders.h"
#include "sdk/FontSwapper/LanguageFontSwapper.h"
#include "sdk/FontSwapper/LanguageFontSwapperSettings.h"
#include "sdk/Scripts/Bank/GamePricing.h"
#include "sdk/Scripts/Bank/IAPStoreWrapper.h"
#include "sdk/Scripts/Bank/VirtualGood.h"
#include "sdk/Scripts/ClickerManager/ClickerSavedata.h"
#include "sdk/Scripts/Config/BankBundles.h"
#include "sdk/Scripts/Config/BundleManager.h"
#include "sdk/Scripts/Database/ComponentFilter.h"
#include "sdk/Scripts/Database/DataManager.h"
#include "sdk/Scripts/Database/FilterByBehaviour.h"
#include "sdk/Scripts/Database/FilterClass.h"
#include "sdk/Scripts/Database/FilterDatabase.h"
#include "sdk/Scripts/Database/FilterQuest.h"
#include "sdk/Scripts/Database/FilterValues.h"
#include "sdk/Scripts/Drawing/AnimatableSortingOrder.h"
#include "sdk/Scripts/Drawing/Billboard.h"
#include "sdk/Scripts/Drawing/BillboardRealtime.h"
#include "sdk/Scripts/Drawing/DepthOffset.h"
#include "sdk/Scripts/Drawing/Materials.h"
#include "sdk/Scripts/Drawing/PlayAnimState.h"
#include "sdk/Scripts/Drawing/RandomOffset.h"
#include "sdk/Scripts/Drawing/SortingGroupSorter.h"
#include "sdk/Scripts/Drawing/SpriteSorter.h"
#include "sdk/Scripts/Drawing/TargetLineRenderer.h"
#include "sdk/Scripts/Drawing/TightImage.h"
#include "sdk/Scripts/Entities/Components/ComponentAnimator.h"
#include "sdk/Scripts/Entities/Components/ComponentEntityId.h"
#include "sdk/Scripts/Entities/Components/ComponentJobQueue.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Entities/EntityDefault.h"
#include "sdk/Scripts/Entities/EntityView.h"
#include "sdk/Scripts/GUI/FontPrecache.h"
#include "sdk/Scripts/GUI/FontSizeSettings.h"
#include "sdk/Scripts/GUI/GUIList.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/GUIPreloader.h"
#include "sdk/Scripts/GUI/GUIVignette.h"
#include "sdk/Scripts/GUI/GroupLayoutPool.h"
#include "sdk/Scripts/GUI/MobPicture.h"
#include "sdk/Scripts/GUI/PooledScrollPanel.h"
#include "sdk/Scripts/GUI/TabItem.h"
#include "sdk/Scripts/GUI/TextExtended.h"
#include "sdk/Scripts/GUI/UIConfirmAction.h"
#include "sdk/Scripts/GUI/UIDialog.h"
#include "sdk/Scripts/GUI/UIDialogButton.h"
#include "sdk/Scripts/GUI/UIDialogInput.h"
#include "sdk/Scripts/GUI/UIDialogItems.h"
#include "sdk/Scripts/GUI/UIDialogPart.h"
#include "sdk/Scripts/GUI/UIDialogProgressbar.h"
#include "sdk/Scripts/GUI/UIDialogText.h"
#include "sdk/Scripts/GUI/UIDialogVideo.h"
#include "sdk/Scripts/GUI/WindowBackground.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Items/Storage.h"
#include "sdk/Scripts/Localization/LocalizationSettings.h"
#include "sdk/Scripts/Localization/TextMeshLocale.h"
#include "sdk/Scripts/Localization/UILocale.h"
#include "sdk/Scripts/Quests/AchievementManager.h"
#include "sdk/Scripts/Quests/Tasks.h"
#include "sdk/Scripts/Quests/ZQQuestManager.h"
#include "sdk/Scripts/ScreenTransitions/BlackoutScreenTransition.h"
#include "sdk/Scripts/Social/SocialManager.h"
#include "sdk/Scripts/Tools/CharacterPrefabs.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/Tools/Delay.h"
#include "sdk/Scripts/Tools/FloatLinearTweener.h"
#include "sdk/Scripts/Tools/TempObject.h"
#include "sdk/Scripts/Tutorial/Tutorials.h"
#include "sdk/Scripts/User/Player.h"
#include "sdk/Scripts/User/PlayerData.h"
#include "sdk/Scripts/User/PlayerExperience.h"
#include "sdk/Scripts/User/PlayerValue.h"
#include "sdk/Scripts/User/Players.h"
#include "sdk/Scripts/User/Preloader.h"
#include "sdk/Scripts/User/ProfileLoader.h"
#include "sdk/Scripts/VersionControl/VCReactor.h"
#include "sdk/Scripts/WakeOrder.h"
#include "sdk/Scripts/Zones/AreaSavedata.h"

namespace {

template <class T, class Base = PlayerStored>
void AddStored(std::string_view name, std::string_view section, std::string_view fullName) {
    Classes::Add<T, Base>(name).Text("NameShort", section).Text("NameFull", fullName);
}

void RegisterDatabase() {
    Classes::Add<Database, DataAsset>("Database");
    Classes::Add<EntityDatabase, Database>("EntityDatabase");
    Classes::Add<ItemDatabase, Database>("ItemDatabase");
    Classes::Add<QuestDatabase, Database>("QuestDatabase");
    Classes::Add<TaskDatabase, Database>("TaskDatabase");
    Classes::Add<UnitDatabase, Database>("UnitDatabase");
    Classes::Add<DatabaseEntry, DataAsset>("DatabaseEntry");
    Classes::Add<EntityData, DatabaseEntry>("EntityData");
    Classes::Add<ItemData, DatabaseEntry>("ItemData");
    Classes::Add<QuestData, DatabaseEntry>("QuestData");
    Classes::Add<TaskData, DatabaseEntry>("TaskData");
    Classes::Add<UnitData, DatabaseEntry>("UnitData");
    Classes::Add<IdPropertyExample, Component>("IdPropertyExample");
    Classes::Add<DataManager, Component>("DataManager").WakeOrder(WakeOrder::DataManager);

    Classes::Add<FilterData, DataAsset>("FilterData");
    Classes::Add<FilterGlobalData, FilterData>("FilterGlobalData");
    Classes::Add<FilterLocalData, FilterData>("FilterLocalData");
    Classes::Add<FilterValuesGlobalData, FilterGlobalData>("FilterValuesGlobalData");
    Classes::Add<FilterValuesLocalData, FilterLocalData>("FilterValuesLocalData");
    Classes::Add<FilterDatabaseGlobalData, FilterGlobalData>("FilterDatabaseGlobalData");
    Classes::Add<FilterDatabaseLocalData, FilterLocalData>("FilterDatabaseLocalData");
    Classes::Add<FilterClassLocalData, FilterLocalData>("FilterClassLocalData");
    Classes::Add<FilterSerializedGlobalData, FilterGlobalData>("FilterSerializedGlobalData");
    Classes::Add<FilterQuestLocalData, FilterLocalData>("FilterQuestLocalData");
    Classes::Add<FilterBase, DataAsset>("FilterBase");
    Classes::Add<FilterValues, FilterBase>("FilterValues");
    Classes::Add<FilterDatabase, FilterBase>("FilterDatabase");
    Classes::Add<FilterByBehaviour, FilterBase>("FilterByBehaviour");
    Classes::Add<FilterQuest, FilterBase>("FilterQuest");
}

void RegisterEntities() {
    Classes::Add<iComponent, DataAsset>("iComponent");
    Classes::Add<ComponentAnimator, iComponent>("ComponentAnimator");
    Classes::Add<ComponentEntityId, iComponent>("ComponentEntityId");
    Classes::Add<ComponentFilter, iComponent>("ComponentFilter");
    Classes::Add<ComponentJobQueue, iComponent>("ComponentJobQueue");
    Classes::Add<ComponentSettingsBase, DataAsset>("ComponentSettingsBase");
    Classes::Add<ComponentAnimatorSettings, ComponentSettingsBase>("ComponentAnimatorSettings");
    Classes::Add<ComponentEntityIdSettings, ComponentSettingsBase>("ComponentEntityIdSettings");
    Classes::Add<ComponentFilterSettings, ComponentSettingsBase>("ComponentFilterSettings");
    Classes::Add<ComponentJobQueueSettings, ComponentSettingsBase>("ComponentJobQueueSettings");
    Classes::Add<EntityBase, Object>("EntityBase");
    Classes::Add<EntityDefault, EntityBase>("EntityDefault");
    Classes::Add<EntityView, Component>("EntityView");
}

void RegisterPlayer() {
    Classes::Add<Player, Component>("Player").WakeOrder(WakeOrder::Player);
    Classes::Add<Players, Component>("Players");
    Classes::Add<ProfileLoader, Component>("ProfileLoader");
    Classes::Add<VCReactor, Component>("VCReactor");
    Classes::Add<Preloader, Component>("Preloader");
    Classes::Add<PlayerExperience, Component>("PlayerExperience").WakeOrder(WakeOrder::Economy);
    Classes::Add<BundleManager, Component>("BundleManager").WakeOrder(WakeOrder::BundleManager);
    Classes::Add<BankBundles, Component>("BankBundles").WakeOrder(WakeOrder::Economy);
    Classes::Add<GamePricing, Component>("GamePricing").WakeOrder(WakeOrder::Economy);
    Classes::Add<VirtualGood, DataAsset>("VirtualGood");
    Classes::Add<IAPWrapper, Component>("IAPWrapper");
    Classes::Add<IAPStoreWrapper, IAPWrapper>("IAPStoreWrapper");
    Classes::Add<Storage, Component>("Storage");

    Classes::Add<PlayerStored, Component>("PlayerStored")
        .Text("NameShort", "NameShort")
        .Text("NameFull", "NameFull");
    Classes::Add<PlayerStoredOptional, PlayerStored>("PlayerStoredOptional");
    Classes::Add<TaskManagerBasic, PlayerStoredOptional>("TaskManagerBasic");
    AddStored<AchievementManager>("AchievementManager", "ac", "Achievements");
    AddStored<AreaSavedata>("AreaSavedata", "zn", "Zones");
    AddStored<ZQQuestManager>("ZQQuestManager", "qm", "Quests");
    AddStored<ClickerSavedata>("ClickerSavedata", "cms", "Clickers");
    AddStored<EntitiesController>("EntitiesController", "en", "Entities");
    AddStored<PlayerData>("PlayerData", "cdt", "Custom Data");
    AddStored<PlayerItems>("PlayerItems", "it", "Items");
    AddStored<Tasks, TaskManagerBasic>("Tasks", "cq", "Tasks");
    AddStored<PlayerValue>("PlayerValue", "ltv", "Life Time Value");
    AddStored<SocialManager>("SocialManager", "sm", "SocialManager");
    AddStored<Tutorials>("Tutorials", "tut", "Tutorials");
}

void RegisterInterface() {
    Classes::Add<GUIManager, Component>("GUIManager");
    Classes::Add<GUIVignette, Component>("GUIVignette");
    Classes::Add<WindowBackground, Component>("WindowBackground");
    Classes::Add<WindowBase, Component>("WindowBase");
    Classes::Add<UIConfirmAction, WindowBase>("UIConfirmAction");
    Classes::Add<UIDialog, WindowBase>("UIDialog");
    Classes::Add<UIDialogPart, Component>("UIDialogPart");
    Classes::Add<UIDialogButton, UIDialogPart>("UIDialogButton");
    Classes::Add<UIDialogInput, UIDialogPart>("UIDialogInput");
    Classes::Add<UIDialogItems, UIDialogPart>("UIDialogItems");
    Classes::Add<UIDialogProgressbar, UIDialogPart>("UIDialogProgressbar");
    Classes::Add<UIDialogText, UIDialogPart>("UIDialogText");
    Classes::Add<UIDialogVideo, UIDialogPart>("UIDialogVideo");
    Classes::Add<MobPicture, ModelPicture>("MobPicture");
    Classes::Add<GUIItem, Component>("GUIItem");
    Classes::Add<GUIList, Component>("GUIList");
    Classes::Add<GroupLayoutPool, Component>("GroupLayoutPool");
    Classes::Add<PooledScrollPanel, Component>("PooledScrollPanel");
    Classes::Add<PooledScrollPanelItem, Component>("PooledScrollPanelItem");
    Classes::Add<TabItem, Component>("TabItem");
    Classes::Add<GUIPreloader, Component>("GUIPreloader");
    Classes::Add<BlackoutScreenTransition, Component>("BlackoutScreenTransition");
    Classes::Add<SampleWindow, WindowBase>("SampleWindow");
    Classes::Add<DropTargetSample, Component>("DropTargetSample");
    Classes::Add<TextExtended, Label>("TextExtended");
    Classes::Add<FontSizeSettings, Component>("FontSizeSettings");
    Classes::Add<FontPrecache, Component>("FontPrecache");
    Classes::Add<LanguageFontSwapperSettings, Component>("LanguageFontSwapperSettings");
    Classes::Add<LanguageFontSwapper, Component>("LanguageFontSwapper");
    Classes::Add<LocalizationSettings, DataAsset>("LocalizationSettings");
    Classes::Add<UILocale, Component>("UILocale");
    Classes::Add<TextMeshLocale, Component>("TextMeshLocale");
}

void RegisterDrawing() {
    Classes::Add<Materials, Component>("Materials").WakeOrder(WakeOrder::Materials);
    Classes::Add<Billboard, Component>("Billboard");
    Classes::Add<BillboardRealtime, Component>("BillboardRealtime");
    Classes::Add<AnimatableSortingOrder, Component>("AnimatableSortingOrder");
    Classes::Add<SpriteSorter, Component>("SpriteSorter");
    Classes::Add<SortingGroupSorter, Component>("SortingGroupSorter");
    Classes::Add<PlayAnimState, Component>("PlayAnimState");
    Classes::Add<RandomOffset, Component>("RandomOffset");
    Classes::Add<DepthOffset, Component>("DepthOffset");
    Classes::Add<TargetLineRenderer, Component>("TargetLineRenderer");
    Classes::Add<TightImage, Component>("TightImage");
}

}  // namespace

void RegisterSdkClasses() {
    RegisterEngineClasses();
    Classes::Add<Clocks, Component>("Clocks").WakeOrder(WakeOrder::Clocks);
    Classes::Add<Delay, Component>("Delay").WakeOrder(WakeOrder::Delay);
    Classes::Add<FloatLinearTweener, Component>("FloatLinearTweener");
    Classes::Add<TempObject, Component>("TempObject");
    Classes::Add<CharacterPrefabs, Component>("CharacterPrefabs");
    RegisterDatabase();
    RegisterEntities();
    RegisterPlayer();
    RegisterInterface();
    RegisterDrawing();
    RegisterCameraClasses();
    RegisterMapClasses();
    RegisterZonesClasses();
    RegisterHighlightingClasses();
    RegisterBubbleClasses();
    RegisterClickerClasses();
    RegisterRoadClasses();
    RegisterUnitClasses();
    RegisterBehaviourClasses();
    RegisterTutorialClasses();
    RegisterQuestClasses();
    RegisterPluginClasses();
    RegisterSocialClasses();
    RegisterBannerRouterClasses();
    RegisterSceneScriptClasses();
    RegisterAuthoringClasses();
}
