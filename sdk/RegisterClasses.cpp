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
void AddStored(std::string_view section, std::string_view fullName) {
    Classes::Add<T, Base>().Text("NameShort", section).Text("NameFull", fullName);
}

void RegisterDatabase() {
    Classes::Add<Database, DataAsset>();
    Classes::Add<EntityDatabase, Database>();
    Classes::Add<ItemDatabase, Database>();
    Classes::Add<QuestDatabase, Database>();
    Classes::Add<TaskDatabase, Database>();
    Classes::Add<UnitDatabase, Database>();
    Classes::Add<DatabaseEntry, DataAsset>();
    Classes::Add<EntityData, DatabaseEntry>();
    Classes::Add<ItemData, DatabaseEntry>();
    Classes::Add<QuestData, DatabaseEntry>();
    Classes::Add<TaskData, DatabaseEntry>();
    Classes::Add<UnitData, DatabaseEntry>();
    Classes::Add<IdPropertyExample, Component>();
    Classes::Add<DataManager, Component>().WakeOrder(WakeOrder::DataManager);

    Classes::Add<FilterData, DataAsset>();
    Classes::Add<FilterGlobalData, FilterData>();
    Classes::Add<FilterLocalData, FilterData>();
    Classes::Add<FilterValuesGlobalData, FilterGlobalData>();
    Classes::Add<FilterValuesLocalData, FilterLocalData>();
    Classes::Add<FilterDatabaseGlobalData, FilterGlobalData>();
    Classes::Add<FilterDatabaseLocalData, FilterLocalData>();
    Classes::Add<FilterClassLocalData, FilterLocalData>();
    Classes::Add<FilterSerializedGlobalData, FilterGlobalData>();
    Classes::Add<FilterQuestLocalData, FilterLocalData>();
    Classes::Add<FilterBase, DataAsset>();
    Classes::Add<FilterValues, FilterBase>();
    Classes::Add<FilterDatabase, FilterBase>();
    Classes::Add<FilterByBehaviour, FilterBase>();
    Classes::Add<FilterQuest, FilterBase>();
}

void RegisterEntities() {
    Classes::Add<iComponent, DataAsset>();
    Classes::Add<ComponentAnimator, iComponent>();
    Classes::Add<ComponentEntityId, iComponent>();
    Classes::Add<ComponentFilter, iComponent>();
    Classes::Add<ComponentJobQueue, iComponent>();
    Classes::Add<ComponentJobQueueData, iComponentData>();
    Classes::Add<ComponentSettingsBase, DataAsset>();
    Classes::Add<ComponentAnimatorSettings, ComponentSettingsBase>();
    Classes::Add<ComponentEntityIdSettings, ComponentSettingsBase>();
    Classes::Add<ComponentFilterSettings, ComponentSettingsBase>();
    Classes::Add<ComponentJobQueueSettings, ComponentSettingsBase>();
    Classes::Add<EntityBase, Object>();
    Classes::Add<EntityDefault, EntityBase>();
    Classes::Add<EntityView, Component>();
}

void RegisterPlayer() {
    Classes::Add<Player, Component>().WakeOrder(WakeOrder::Player);
    Classes::Add<Players, Component>();
    Classes::Add<ProfileLoader, Component>();
    Classes::Add<VCReactor, Component>();
    Classes::Add<Preloader, Component>();
    Classes::Add<PlayerExperience, Component>().WakeOrder(WakeOrder::Economy);
    Classes::Add<BundleManager, Component>().WakeOrder(WakeOrder::BundleManager);
    Classes::Add<BankBundles, Component>().WakeOrder(WakeOrder::Economy);
    Classes::Add<GamePricing, Component>().WakeOrder(WakeOrder::Economy);
    Classes::Add<VirtualGood, DataAsset>();
    Classes::Add<IAPWrapper, Component>();
    Classes::Add<IAPStoreWrapper, IAPWrapper>();
    Classes::Add<Storage, Component>();

    Classes::Add<PlayerStored, Component>().Text("NameShort", "NameShort").Text("NameFull", "NameFull");
    Classes::Add<PlayerStoredOptional, PlayerStored>();
    Classes::Add<TaskManagerBasic, PlayerStoredOptional>();
    AddStored<AchievementManager>("ac", "Achievements");
    AddStored<AreaSavedata>("zn", "Zones");
    AddStored<ZQQuestManager>("qm", "Quests");
    AddStored<ClickerSavedata>("cms", "Clickers");
    AddStored<EntitiesController>("en", "Entities");
    AddStored<PlayerData>("cdt", "Custom Data");
    AddStored<PlayerItems>("it", "Items");
    AddStored<Tasks, TaskManagerBasic>("cq", "Tasks");
    AddStored<PlayerValue>("ltv", "Life Time Value");
    AddStored<SocialManager>("sm", "SocialManager");
    AddStored<Tutorials>("tut", "Tutorials");
}

void RegisterInterface() {
    Classes::Add<GUIManager, Component>();
    Classes::Add<GUIVignette, Component>();
    Classes::Add<WindowBackground, Component>();
    Classes::Add<WindowBase, Component>();
    Classes::Add<UIConfirmAction, WindowBase>();
    Classes::Add<UIDialog, WindowBase>();
    Classes::Add<UIDialogPart, Component>();
    Classes::Add<UIDialogButton, UIDialogPart>();
    Classes::Add<UIDialogInput, UIDialogPart>();
    Classes::Add<UIDialogItems, UIDialogPart>();
    Classes::Add<UIDialogProgressbar, UIDialogPart>();
    Classes::Add<UIDialogText, UIDialogPart>();
    Classes::Add<UIDialogVideo, UIDialogPart>();
    Classes::Add<MobPicture, ModelPicture>();
    Classes::Add<GUIItem, Component>();
    Classes::Add<GUIList, Component>();
    Classes::Add<GroupLayoutPool, Component>();
    Classes::Add<PooledScrollPanel, Component>();
    Classes::Add<PooledScrollPanelItem, Component>();
    Classes::Add<TabItem, Component>();
    Classes::Add<GUIPreloader, Component>();
    Classes::Add<BlackoutScreenTransition, Component>();
    Classes::Add<SampleWindow, WindowBase>();
    Classes::Add<DropTargetSample, Component>();
    Classes::Add<TextExtended, Label>();
    Classes::Add<FontSizeSettings, Component>();
    Classes::Add<FontPrecache, Component>();
    Classes::Add<LanguageFontSwapperSettings, Component>();
    Classes::Add<LanguageFontSwapper, Component>();
    Classes::Add<LocalizationSettings, DataAsset>();
    Classes::Add<UILocale, Component>();
    Classes::Add<TextMeshLocale, Component>();
}

void RegisterDrawing() {
    Classes::Add<Materials, Component>().WakeOrder(WakeOrder::Materials);
    Classes::Add<Billboard, Component>();
    Classes::Add<BillboardRealtime, Component>();
    Classes::Add<AnimatableSortingOrder, Component>();
    Classes::Add<SpriteSorter, Component>();
    Classes::Add<SortingGroupSorter, Component>();
    Classes::Add<PlayAnimState, Component>();
    Classes::Add<RandomOffset, Component>();
    Classes::Add<DepthOffset, Component>();
    Classes::Add<TargetLineRenderer, Component>();
    Classes::Add<TightImage, Component>();
}

}  // namespace

void RegisterSdkClasses() {
    RegisterEngineClasses();
    Classes::Add<Clocks, Component>().WakeOrder(WakeOrder::Clocks);
    Classes::Add<Delay, Component>().WakeOrder(WakeOrder::Delay);
    Classes::Add<FloatLinearTweener, Component>();
    Classes::Add<TempObject, Component>();
    Classes::Add<CharacterPrefabs, Component>();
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
    RegisterBannerRouterClasses();
    RegisterSceneScriptClasses();
    RegisterAuthoringClasses();
}
