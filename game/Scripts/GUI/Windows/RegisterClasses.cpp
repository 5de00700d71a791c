#include "engine/base/ClassInfo.h"
#include "game/Folders.h"
#include "game/Scripts/GUI/Cells/ColorDragItem.h"
#include "game/Scripts/GUI/Cells/DeliveryItemPrefab.h"
#include "game/Scripts/GUI/Cells/HintItemPrefab.h"
#include "game/Scripts/GUI/Cells/NewItemsPrefab.h"
#include "game/Scripts/GUI/Cells/ReceipeItem.h"
#include "game/Scripts/GUI/Cells/ShopItemDescriptionPrefab.h"
#include "game/Scripts/GUI/Cells/SowItemPrefab.h"
#include "game/Scripts/GUI/Cells/TrainItemPrefab.h"
#include "game/Scripts/GUI/Windows/Achievements/AchievementLine.h"
#include "game/Scripts/GUI/Windows/Achievements/UIAchievementInterface.h"
#include "game/Scripts/GUI/Windows/Customers/UIFeedMermaid.h"
#include "game/Scripts/GUI/Windows/Customers/UIMobsInterface.h"
#include "game/Scripts/GUI/Windows/Friends/FriendsIcon.h"
#include "game/Scripts/GUI/Windows/Friends/UIFriendsInterface.h"
#include "game/Scripts/GUI/Windows/Friends/UISuperFriendly.h"
#include "game/Scripts/GUI/Windows/Friends/UISuperFriendlyButton.h"
#include "game/Scripts/GUI/Windows/ItemDropInterface.h"
#include "game/Scripts/GUI/Windows/Orders/UIOrderDetailPanel.h"
#include "game/Scripts/GUI/Windows/Orders/UIOrderItem.h"
#include "game/Scripts/GUI/Windows/Orders/UIOrderTaskItem.h"
#include "game/Scripts/GUI/Windows/Orders/UIOrdersInterface.h"
#include "game/Scripts/GUI/Windows/Orders/UIQuestProgressBar.h"
#include "game/Scripts/GUI/Windows/Port/UIPortOrderItem.h"
#include "game/Scripts/GUI/Windows/Port/UIRepairBoatInterface.h"
#include "game/Scripts/GUI/Windows/Port/UISpeedUpPortInterface.h"
#include "game/Scripts/GUI/Windows/Production/DropPanel.h"
#include "game/Scripts/GUI/Windows/Production/TaskPanel.h"
#include "game/Scripts/GUI/Windows/Production/UIClearableObject.h"
#include "game/Scripts/GUI/Windows/Production/UIClickers.h"
#include "game/Scripts/GUI/Windows/Production/UIFactory.h"
#include "game/Scripts/GUI/Windows/Production/UIFeedAnimalInterface.h"
#include "game/Scripts/GUI/Windows/Production/UIGarbageInterface.h"
#include "game/Scripts/GUI/Windows/Production/UILastSeed.h"
#include "game/Scripts/GUI/Windows/Production/UIPlantsInterface.h"
#include "game/Scripts/GUI/Windows/Production/UIProgressInterface.h"
#include "game/Scripts/GUI/Windows/Production/UISpeedUpButton.h"
#include "game/Scripts/GUI/Windows/Progress/BillboardInterface.h"
#include "game/Scripts/GUI/Windows/Progress/LanguageToggleButton.h"
#include "game/Scripts/GUI/Windows/Progress/QuestLine.h"
#include "game/Scripts/GUI/Windows/Progress/QuestsInterface.h"
#include "game/Scripts/GUI/Windows/Progress/SnowSwipeAnimManager.h"
#include "game/Scripts/GUI/Windows/Progress/UIBank.h"
#include "game/Scripts/GUI/Windows/Progress/UIDailyBonus.h"
#include "game/Scripts/GUI/Windows/Progress/UILevelUpInterface.h"
#include "game/Scripts/GUI/Windows/Progress/UISettingsInterface.h"
#include "game/Scripts/GUI/Windows/Progress/UISuperOfferInterface.h"
#include "game/Scripts/GUI/Windows/Progress/UISystemInfo.h"
#include "game/Scripts/GUI/Windows/Progress/UITraningAnimation.h"
#include "game/Scripts/GUI/Windows/Roulette/ColorChanger.h"
#include "game/Scripts/GUI/Windows/Roulette/LookDown.h"
#include "game/Scripts/GUI/Windows/Roulette/UIRoulette.h"
#include "game/Scripts/GUI/Windows/Roulette/UIRouletteSector.h"
#include "game/Scripts/GUI/Windows/Shop/ShopButton.h"
#include "game/Scripts/GUI/Windows/Shop/ShopHint.h"
#include "game/Scripts/GUI/Windows/Shop/ShopItem.h"
#include "game/Scripts/GUI/Windows/Shop/ShopSubCategoryItem.h"
#include "game/Scripts/GUI/Windows/Shop/ShopWindow.h"
#include "game/Scripts/GUI/Windows/Shop/UIConfirmBuyEntity.h"
#include "game/Scripts/GUI/Windows/Storage/InStorageButton.h"
#include "game/Scripts/GUI/Windows/Storage/StorageItem.h"
#include "game/Scripts/GUI/Windows/Storage/StorageProgressBar.h"
#include "game/Scripts/GUI/Windows/Storage/UILoadGoods.h"
#include "game/Scripts/GUI/Windows/Storage/UISaleBuilding.h"
#include "game/Scripts/GUI/Windows/Storage/UISaleItem.h"
#include "game/Scripts/GUI/Windows/TouristZone/HotelWindows.h"
#include "game/Scripts/GUI/Windows/TouristZone/UIShopInTouristZoneInterface.h"
#include "game/Scripts/GUI/Windows/Trader/FestivalBoxItem.h"
#include "game/Scripts/GUI/Windows/Trader/FestivalFireworks.h"
#include "game/Scripts/GUI/Windows/Trader/FestivalSellBoxItem.h"
#include "game/Scripts/GUI/Windows/Trader/UINewFestivalInterface.h"
#include "game/Scripts/GUI/Windows/UIHintInterface.h"
#include "game/Scripts/GUI/Windows/UIItemHInt.h"
#include "game/Scripts/GUI/Windows/UIReceipeHint.h"
#include "game/Scripts/GUI/Windows/UIVoteInterface.h"

void RegisterWindowClasses() {
    // Cells
    Classes::Add<ClickableItemPrefab, ItemPrefab>("ClickableItemPrefab");
    Classes::Add<LoadItemPrefab, BuyItemPrefab>("LoadItemPrefab");
    Classes::Add<TrainItemPrefab, LoadItemPrefab>("TrainItemPrefab");
    Classes::Add<DeliveryItemPrefab, ItemPrefab>("DeliveryItemPrefab");
    Classes::Add<HintItemPrefab, GUIItem>("HintItemPrefab");
    Classes::Add<ShopItemDescriptionPrefab, ItemPrefab>("ShopItemDescriptionPrefab");

    Classes::Add<DragItemPrefab, ClickableItemPrefab>("DragItemPrefab");
    Classes::Add<ReceipeItem, DragItemPrefab>("ReceipeItem");
    Classes::Add<ColorDragItem, DragItemPrefab>("ColorDragItem");
    Classes::Add<SowItemPrefab, ReceipeItem>("SowItemPrefab");

    // Production
    Classes::Add<UIFeedBase, WindowBase>("UIFeedBase");
    Classes::Add<UIProduceInterface, UIFeedBase>("UIProduceInterface");
    Classes::Add<UIFarm, UIProduceInterface>("UIFarm");
    Classes::Add<UIFactory, UIFarm>("UIFactory");
    Classes::Add<UIClickers, UIProduceInterface>("UIClickers");
    Classes::Add<SowOrHarwestInterface, UIFeedBase>("SowOrHarwestInterface");
    Classes::Add<UIFeedAnimalInterface, SowOrHarwestInterface>("UIFeedAnimalInterface");
    Classes::Add<UIPlantsInterface, UIFeedBase>("UIPlantsInterface");
    Classes::Add<UIGarbageInterface, UIFeedBase>("UIGarbageInterface");
    Classes::Add<UIClearableObject, UIFeedBase>("UIClearableObject");
    Classes::Add<TaskPanel, Component>("TaskPanel");
    Classes::Add<TaskItem, GUIItem>("TaskItem");
    Classes::Add<DropPanel, Component>("DropPanel");
    Classes::Add<DropPanelItem, ItemPrefab>("DropPanelItem");
    Classes::Add<UILastSeed, WindowBase>("UILastSeed");
    Classes::Add<UISpeedUpButton, Component>("UISpeedUpButton");
    Classes::Add<UISpeedUp, WindowBase>("UISpeedUp");
    Classes::Add<UIProgressInterface, WindowBase>("UIProgressInterface");

    // Shop
    Classes::Add<ShopWindow, WindowBase>("ShopWindow");
    Classes::Add<ShopItem, PooledScrollPanelItem>("ShopItem");
    Classes::Add<ShopHint, Component>("ShopHint");
    Classes::Add<ShopSubCategoryItem, Component>("ShopSubCategoryItem");
    Classes::Add<UIConfirmBuyEntity, WindowBase>("UIConfirmBuyEntity");
    Classes::Add<ShopButton, Component>("ShopButton");

    // Storage
    Classes::Add<UINewStorage, WindowBase>("UINewStorage");
    Classes::Add<StorageItem, ClickableItemPrefab>("StorageItem");
    Classes::Add<StorageProgressBar, Component>("StorageProgressBar");
    Classes::Add<StorageButton, Component>("StorageButton");
    Classes::Add<UILoadGoods, Component>("UILoadGoods");
    Classes::Add<UISaleItem, WindowBase>("UISaleItem");
    Classes::Add<UIMoveBuildingsInStorage, WindowBase>("UIMoveBuildingsInStorage");
    Classes::Add<UISaleBuilding, UIMoveBuildingsInStorage>("UISaleBuilding");
    Classes::Add<InStorageButton, Component>("InStorageButton");

    // Progress and settings
    Classes::Add<NewItemsPrefab, ClickableItemPrefab>("NewItemsPrefab");
    Classes::Add<DayItemPrefab, ItemPrefab>("DayItemPrefab");
    Classes::Add<UIDailyBonus, WindowBase>("UIDailyBonus");
    Classes::Add<UIRepairBoatInterface, WindowBase>("UIRepairBoatInterface");
    Classes::Add<UISpeedUpPortInterface, WindowBase>("UISpeedUpPortInterface");
    Classes::Add<UIPortOrderItem, GUIItem>("UIPortOrderItem");
    Classes::Add<UILevelUpInterface, WindowBase>("UILevelUpInterface");
    Classes::Add<QuestsInterface, WindowBase>("QuestsInterface");
    Classes::Add<QuestLine, GUIItem>("QuestLine");
    Classes::Add<UISettingsInterface, WindowBase>("UISettingsInterface");
    Classes::Add<LanguageToggleButton, Component>("LanguageToggleButton");
    Classes::Add<UIRoulette, WindowBase>("UIRoulette");
    Classes::Add<UIRouletteSector, Component>("UIRouletteSector");
    Classes::Add<LookDown, Component>("LookDown");
    Classes::Add<ColorChanger, Component>("ColorChanger");
    Classes::Add<UIAchievementInterface, WindowBase>("UIAchievementInterface");
    Classes::Add<AchievementLine, PooledScrollPanelItem>("AchievementLine");
    Classes::Add<UIRequestWindow, WindowBase>("UIRequestWindow");
    Classes::Add<UICustomerWindow, UIRequestWindow>("UICustomerWindow");
    Classes::Add<UIMobsInterface, UICustomerWindow>("UIMobsInterface");
    Classes::Add<UIFeedMermaid, UIRequestWindow>("UIFeedMermaid");
    Classes::Add<BillboardInterface, WindowBase>("BillboardInterface");
    Classes::Add<UISystemInfo, WindowBase>("UISystemInfo");
    Classes::Add<UITraningAnimation, WindowBase>("UITraningAnimation");
    Classes::Add<SnowSwipeAnimManager, Component>("SnowSwipeAnimManager");
    Classes::Add<UIBank, WindowBase>("UIBank");
    Classes::Add<UISuperOfferInterface, WindowBase>("UISuperOfferInterface");
    Classes::Add<BankItem, GUIItem>("BankItem");

    // Friends
    Classes::Add<UIFriendsInterface, WindowBase>("UIFriendsInterface");
    Classes::Add<FriendsIcon, GUIItem>("FriendsIcon");
    Classes::Add<UISuperFriendly, BannerRouterWindow>("UISuperFriendly");
    Classes::Add<UISuperFriendlyButton, Component>("UISuperFriendlyButton");

    // Trade
    Classes::Add<UINewFestivalInterface, WindowBase>("UINewFestivalInterface");
    Classes::Add<FestivalBoxItem, GUIItem>("FestivalBoxItem");
    Classes::Add<FestivalSellBoxItem, GUIItem>("FestivalSellBoxItem");
    Classes::Add<FestivalFireworks, Component>("FestivalFireworks");
    Classes::Add<UIOrdersInterface, WindowBase>("UIOrdersInterface");
    Classes::Add<UIOrderItem, GUIItem>("UIOrderItem");
    Classes::Add<UIOrderTaskItem, ClickableItemPrefab>("UIOrderTaskItem");
    Classes::Add<UIOrderDetailPanel, Component>("UIOrderDetailPanel");
    Classes::Add<UIQuestProgressBar, Component>("UIQuestProgressBar");
    // The tourists' quarter
    Classes::Add<UIShopInTouristZoneInterface, UICustomerWindow>("UIShopInTouristZoneInterface");
    Classes::Add<UIHotelInterface, WindowBase>("UIHotelInterface");
    Classes::Add<UIUpgradeHotelInterface, UIHotelInterface>("UIUpgradeHotelInterface");
    Classes::Add<UITouristInShopInterface, WindowBase>("UITouristInShopInterface");
    Classes::Add<UIUpgradeTouristShopInterface, WindowBase>("UIUpgradeTouristShopInterface");
    Classes::Add<TouristLine, Component>("TouristLine");

    // Hints and notices
    Classes::Add<HintBase, WindowBase>("HintBase");
    Classes::Add<UIHintInterface, WindowBase>("UIHintInterface");
    Classes::Add<UIItemHInt, HintBase>("UIItemHInt");
    Classes::Add<UIReceipeHint, HintBase>("UIReceipeHint");
    Classes::Add<ItemDropInterface, WindowBase>("ItemDropInterface");
    Classes::Add<UIVoteInterface, WindowBase>("UIVoteInterface");
}

void InitWindowStatics() {
    ShopItem::InitStatics();
    FestivalFireworks::InitStatics();
}
