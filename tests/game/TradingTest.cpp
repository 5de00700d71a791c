#include <doctest/doctest.h>

#include <algorithm>

#include "engine/interface/Image.h"
#include "engine/interface/Label.h"
#include "engine/motion/Animator.h"
#include "game/Scripts/GUI/SoaringText.h"
#include "game/Scripts/GUI/Windows/Orders/UIOrdersInterface.h"
#include "game/Scripts/GUI/Windows/Orders/UIQuestProgressBar.h"
#include "game/Scripts/GUI/Windows/Production/UIProgressInterface.h"
#include "game/Scripts/GUI/Windows/Progress/UIBank.h"
#include "game/Scripts/GUI/Windows/Storage/StorageItem.h"
#include "game/Scripts/GUI/Windows/Storage/UILoadGoods.h"
#include "game/Scripts/GUI/Windows/Trader/FestivalBoxItem.h"
#include "game/Scripts/GUI/Windows/Trader/FestivalSellBoxItem.h"
#include "game/Scripts/GUI/Windows/Trader/UINewFestivalInterface.h"
#include "game/Scripts/Town/Vehicles/Airplane.h"
#include "sdk/Examples/Database/ItemCraftData.h"
#include "sdk/Examples/Database/Quests/QuestDatabase.h"
#include "sdk/Scripts/Entities/Behaviours/Board/EntityBoard.h"
#include "sdk/Scripts/Entities/Behaviours/Characters/EntityCutsceneMermaid.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/GUI/GUIList.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/TabItem.h"
#include "sdk/Scripts/GUI/UIDialog.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Networking/ServerDataTransfer.h"
#include "sdk/Scripts/Quests/Tasks.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/User/Players.h"
#include "tests/game/TestTown.h"

namespace {

struct RuinedTown : TestTown {
    Ref<EntityTrader> trader;
    Ref<EntityBoard> griffins;
    Ref<EntityBoard> neighbours;

    RuinedTown() {
        OpenLand(8);
        Find();
    }
    void Find() {
        EntitiesController& town = *Player::Current()->Entities;
        trader = town.GetEntity<EntityTrader>();
        griffins = static_cast<EntityBoard*>(town.GetEntity("griffin_board").Get());
        neighbours = static_cast<EntityBoard*>(town.GetEntity("notice_board").Get());
    }
    void ComeBack(int seconds) {
        Restart(seconds);
        CloseWindows();
        Find();
    }
    // Windows that greet who comes back, or show what the player has just got, open one after the other.
    void CloseWindows() {
        for (int window = 0; window < 5; ++window) {
            Frames(60);
            GUIManager::CloseAllWindows(true);
        }
    }
    void Wait(int seconds) { Frames(seconds * 4, 0.25f); }
    void Look(const EntityBase* entity, const std::string& picture) {
        GameCamera::instance()->ShowInstant(entity->ViewObjectWorldPosition() + Vector3(-2, 0, -2));
        Frames(1);
        Picture(picture);
    }
    void TapOn(const EntityBase* entity) {
        Frames(60);
        GUIManager::CloseAllWindows(true);
        GameCamera::instance()->ShowInstant(entity->ViewObjectWorldPosition());
        Frames(30);
        TapAt(OnScreen(entity->ViewObjectWorldPosition() + Vector3(0, 0.5f, 0)));
        Frames(60);
    }
};

struct TradingTown : RuinedTown {
    TradingTown() {
        trader->SetIsRepaired(true);
        griffins->Station()->SetIsRepaired(true);
        griffins->Station()->OnFinalClick();
        Wait(30);
        REQUIRE(trader->IsAvailable());
        REQUIRE(griffins->IsAvailable());
    }
};

}  // namespace

TEST_CASE_FIXTURE(TradingTown, "A tap on the trader or on a board opens its window") {
    TapOn(trader);
    CHECK(UINewFestivalInterface::Instance()->IsOpened());
    Picture("trader_buy");
    // The counters answer above every window.
    CHECK(Tap("HUD/Right/Coins/Icon"));
    CHECK(Tap("HUD/Right/Coins/Add"));
    CHECK(GUIManager::GetOpened<UIBank>());
    CHECK(Tap("Bank/Close"));
    Frames(30);
    CHECK(Tap("Trader/Close"));
    TapOn(griffins);
    CHECK(UIOrdersInterface::Instance()->IsOpened());
    CHECK(UIOrdersInterface::questManager() == griffins);
    Picture("orders");
}

TEST_CASE_FIXTURE(RuinedTown, "The griffin moves in when its tower is repaired") {
    CHECK_FALSE(griffins->IsUnlocked());
    CHECK(griffins->Tasks.empty());
    auto isSeen = [this] { return griffins->ViewGameObject()->FindDescendant("Facing")->IsActive(); };
    CHECK_FALSE(isSeen());
    Give(griffins->Station()->RepairInfo->Components);
    CloseWindows();
    // The board leads to what it needs.
    TapOn(griffins);
    CHECK_FALSE(UIOrdersInterface::Instance()->IsOpened());
    Picture("tower_repair");
    REQUIRE(GUIManager::GetOpened<UIDialog>());
    REQUIRE(griffins->Station()->TryRepair(false));
    Wait(griffins->Station()->RepairInfo->Time + 5);
    CHECK(griffins->Tasks.empty());
    TapOn(griffins->Station());
    Wait(20);
    CHECK(int(griffins->Tasks.size()) == griffins->TaskCount());
    CHECK(griffins->IsAvailable());
    CHECK(isSeen());
    CloseWindows();
    Look(griffins, "tower_repaired");
    TapOn(griffins->Station());
    CHECK(UIOrdersInterface::Instance()->IsOpened());
}

TEST_CASE_FIXTURE(TradingTown, "Who has no gems can't hurry the trader") {
    Items().RemoveItem(Items().Gems()->Clone(), nullptr, StatisticTag::NONE);
    Items().AddItem(Stack("bread", 4), nullptr, StatisticTag::NONE);
    REQUIRE(trader->Sell({Stack("bread", 2)}));
    TapOn(trader);
    REQUIRE(GUIManager::GetOpened<UIProgressInterface>());
    CHECK(Tap("Progress/Finish"));
    Frames(60);
    CHECK(GUIManager::GetOpened<UIBank>());
    CHECK_FALSE(GUIManager::GetOpened<UIProgressInterface>());
    CHECK_FALSE(trader->IsAvailable());

    // Coins that wait take the first places.
    trader->SpeedUp();
    Wait(60);
    UINewFestivalInterface& window = *UINewFestivalInterface::Instance();
    REQUIRE(window.Open(trader));
    TabItem::onClick(1);
    Frames(30);
    auto looks = [&] {
        std::string modes;
        for (GUIItem* cell : window.itemList->ActiveItems())
            modes += std::to_string(int(static_cast<FestivalBoxItem*>(cell)->CurrentMode()));
        return modes;
    };
    CHECK(looks() == "10004");
    auto* coins = static_cast<FestivalBoxItem*>(window.itemList->Item(0));
    CHECK(coins->priceText->text == coins->countText->text);
    coins->OnTap();
    CHECK(looks() == "00004");
}

TEST_CASE_FIXTURE(TradingTown, "One tap buys a place at the trader's, the second of two quick ones nothing") {
    Items().AddItem(Stack("gem", 900), nullptr, StatisticTag::NONE);
    UINewFestivalInterface& window = *UINewFestivalInterface::Instance();
    REQUIRE(window.Open(trader));
    Frames(45);
    std::size_t places = window.itemList->ActiveItems().size();
    auto* locked = static_cast<FestivalBoxItem*>(window.itemList->ActiveItems().back());
    REQUIRE(locked->CurrentMode() == FestivalBoxItem::Mode::Slot);
    Vector2 place = MiddleOf(locked->GetObject());
    int gems = Items().Gems()->Count, price = trader->GetBuySlotPrice()->Count;
    for (int i = 0; i < 2; ++i) {
        Press(place);
        Frames(1);
        Release(place);
        Frames(2);
    }
    CHECK(Items().Gems()->Count == gems - price);
    CHECK(window.itemList->ActiveItems().size() == places + 1);
}

TEST_CASE_FIXTURE(TradingTown, "Who has only coins can't make more of them at the trader's") {
    for (int id = 1; id <= ItemDatabase::instance()->maxID(); ++id) {
        const ItemData* row = ItemDatabase::instance()->Item(id);
        if (!row || trader->GetMaxBuyCount(row) == 0) continue;
        CAPTURE(row->name);
        ItemFlagged offer(id, 10);
        offer.PriceKoef = trader->buyKoef.Left;
        CHECK(EntityTrader::GetBuyPrice(offer)->Count >= trader->GetSellPrice(offer)->Count);
        const ItemCraftData& recipe = *row->Recipe();
        bool isPaidOnly = recipe.Components.size() == 1 && recipe.Components[0]->id() == Item::CoinID();
        if (isPaidOnly) CHECK(recipe.Components[0]->Count >= trader->GetSellPrice(*recipe.Product)->Count);
    }
}

TEST_CASE_FIXTURE(TradingTown, "The trader also takes goods from the second storage") {
    UINewFestivalInterface& window = *UINewFestivalInterface::Instance();
    REQUIRE(window.Open(trader));
    TabItem::onClick(1);
    Frames(30);
    auto choose = [&] {
        static_cast<FestivalBoxItem*>(window.itemList->Item(0))->OnTap();
        Frames(30);
    };
    choose();
    CHECK(Tap("Storage/Right"));
    Frames(60);
    TapAt(MiddleOf(GUIManager::GetWindow<UINewStorage>()->items->Item(0)->GetObject()));
    CHECK(Tap("Storage/Load/Up"));
    Picture("trader_second_storage");
    CHECK(Tap("Storage/Load/Send"));
    Frames(30);
    ItemList goods = window.exportItemList();
    REQUIRE(goods.size() == 1);
    CHECK(goods[0]->Category() == ItemCategory::Tool);
    CHECK(goods[0]->Count == 2);
    // Who looks into the bank meanwhile comes back to the trader.
    choose();
    CHECK(Tap("HUD/Right/Coins/Add"));
    CHECK(Tap("Bank/Close"));
    Frames(30);
    CHECK(window.IsOpened());
    // Who opens a storage by its counter only looks into it.
    choose();
    CHECK(Tap("HUD/Storages/storage_counter"));
    CHECK_FALSE(UILoadGoods::IsSelecting());
}

TEST_CASE_FIXTURE(TradingTown, "Goods are put into the trader's places, sent off, and come back as coins") {
    const ItemData* apple = ItemDatabase::instance()->Item("apple");
    Items().AddItem(apple->id, 12, nullptr, StatisticTag::NONE);
    trader->MaxCountByCategory.assign(6, 10);
    UINewFestivalInterface& window = *UINewFestivalInterface::Instance();
    auto pick = [&](int place, int count) {
        static_cast<FestivalBoxItem*>(window.itemList->Item(place))->OnTap();
        Frames(30);
        UILoadGoods& goods = *UILoadGoods::Instance();
        REQUIRE(UILoadGoods::IsSelecting());
        goods.SelectItem(apple);
        for (int i = 0; i < count; ++i) Tap("Storage/Load/Up");
        std::string shown = goods.itemLoadProgressText->text;
        Picture("trader_pick");
        CHECK(Tap("Storage/Load/Send"));
        Frames(30);
        REQUIRE(window.IsOpened());
        return shown;
    };
    TapOn(trader);
    TabItem::onClick(1);
    Frames(30);
    CHECK(pick(0, 8) == "9/10");
    CHECK(pick(1, 5) == "3/3");
    CHECK(pick(0, 1) == "9/9");
    // The storage counts only the others.
    UINewStorage::Show(Items().GetStorage(apple->id));
    Frames(30);
    std::string others;
    for (const StorageItem* cell : Scenes::FindComponents<StorageItem>()) {
        if (cell->MyItem() && cell->MyItem()->Data() == apple) others = cell->countText->text;
    }
    CHECK(others == "0");
    // Some are used before they are sold.
    GUIManager::CloseAllWindows(true);
    Items().RemoveItem(Stack("apple", 5), nullptr, StatisticTag::NONE);
    REQUIRE(window.Open(trader));
    CHECK(Items().CanRemoveItems(window.exportItemList()));
    Items().AddItem(Stack("apple", 5), nullptr, StatisticTag::NONE);
    // One is taken out again.
    static_cast<FestivalBoxItem*>(window.itemList->Item(1))->DoUnload();
    CHECK(pick(0, 10) == "10/10");
    Picture("trader_sell");
    CHECK(Tap("Trader/Action"));
    Frames(60);
    CHECK_FALSE(window.IsOpened());
    CHECK(Items().ItemCount(apple->id) == 2);
    CHECK(window.exportItemList().empty());

    // While he is away a tap shows how long.
    TapOn(trader);
    CHECK_FALSE(window.IsOpened());
    CHECK(GUIManager::GetWindow<UIProgressInterface>()->IsOpened());
    Picture("trader_away");
    int seconds = trader->NextAvailableDuration();
    SUBCASE("in the same run") {}
    SUBCASE("also over a restart") {
        ComeBack(60);
        CHECK(trader->IsPendingReward());
    }
    GUIManager::CloseAllWindows(true);
    Wait(seconds + 60);
    REQUIRE(trader->IsAvailable());
    Look(trader, "trader_back");
    int coins = Items().Coins()->Count, worth = trader->Reward[0]->Count;
    TapOn(trader);
    CHECK_FALSE(UINewFestivalInterface::Instance()->IsOpened());
    CHECK(Items().Coins()->Count == coins + worth);
}

TEST_CASE_FIXTURE(TradingTown, "The griffin takes an order away and brings the reward") {
    SharedQuest order = griffins->Tasks[0];
    order->rewards = {std::make_shared<QuestReward>(ItemDatabase::instance()->Item("log")->id, 5)};
    for (const SharedTask& task : order->tasks)
        Items().AddItem(task->itemID, task->itemCount, nullptr, StatisticTag::NONE, ProcessMethod::NoCheck);
    int logs = Items().ItemCount("log");
    TapOn(griffins);
    UIOrdersInterface::Instance()->SelectOrder(order);
    CHECK(Tap("Orders/Detail/Send"));
    Frames(30);
    CHECK_FALSE(UIOrdersInterface::Instance()->IsOpened());
    CHECK(Items().ItemCount("log") == logs);
    Frames(150);
    Look(griffins, "griffin_loads");
    Frames(150);
    Look(griffins, "griffin_leaves");
    CHECK_FALSE(griffins->IsAvailable());
    // Meanwhile the board takes no other order.
    TapOn(griffins);
    CHECK(UIOrdersInterface::Instance()->IsOpened());
    CHECK(Tap("Orders/Detail/Send"));
    CHECK(SoaringText::instance()->text->text == Language::Get("flyingship_busy"));
    // Which is read above the window.
    CHECK(SoaringText::instance()->GetObject()->SiblingIndex() >
          UIOrdersInterface::Instance()->GetObject()->SiblingIndex());
    Picture("orders_busy");
    GUIManager::CloseAllWindows(true);
    Frames(60);
    SUBCASE("in a while") {
        Wait(60);
    }
    SUBCASE("also over a restart") {
        ComeBack(10);
        Wait(60);
    }
    REQUIRE(griffins->IsAvailable());
    Look(griffins, "griffin_back");
    // It waits for room.
    Items().AddItem(Stack("log", 100), nullptr, StatisticTag::NONE, ProcessMethod::NoCheck);
    TapOn(griffins);
    CHECK_FALSE(UIOrdersInterface::Instance()->IsOpened());
    Picture("griffin_full");
    CHECK(GUIManager::GetOpened<UIDialog>());
    CHECK(griffins->Rewards.size() == 1);
    GUIManager::CloseAllWindows(true);
    Items().RemoveItem(Stack("log", 100), nullptr, StatisticTag::NONE);
    TapOn(griffins);
    CHECK_FALSE(UIOrdersInterface::Instance()->IsOpened());
    CHECK(Items().ItemCount("log") == logs + 5);
    Wait(3);
    Look(griffins, "griffin_gave");
}

TEST_CASE_FIXTURE(TradingTown, "A board's window begins with an order that can be fulfilled") {
    Player::Current()->SetLevel(10);
    Frames(60);
    UIOrdersInterface& window = *UIOrdersInterface::Instance();
    std::vector<SharedQuest>& orders = neighbours->Tasks;
    REQUIRE(orders.size() == 3);
    auto ask = [](const SharedQuest& order, const char* item, int count) {
        order->tasks = {std::make_shared<QuestTask>(ItemDatabase::instance()->Item(item)->id, count)};
    };
    ask(orders[0], "cake", 5);
    ask(orders[1], "cake", 5);
    ask(orders[2], "wheat", 3);
    auto chosen = [&] {
        TapOn(neighbours);
        REQUIRE(window.IsOpened());
        return window.Selected();
    };
    CHECK(chosen() == 2);
    CHECK(Tap("Orders/Detail/Reject"));
    Frames(60);
    CHECK(window.timerPanel->GetObject()->IsActive());
    Picture("orders_waiting");
    CHECK(chosen() == 0);
    orders[1]->IsSkipable = false;
    window.SelectOrder(1);
    // It is still chosen when the player doesn't buy what is missing.
    CHECK(Tap("Orders/Detail/Send"));
    REQUIRE(GUIManager::GetOpened<UIDialog>());
    GUIManager::GetOpened<UIDialog>()->Close();
    Frames(60);
    REQUIRE(window.IsOpened());
    CHECK(window.Selected() == 1);
    CHECK(Tap("Orders/Detail/Reject"));
    CHECK(SoaringText::instance()->text->text == Language::Get("questCantSkip"));
    CHECK(neighbours->TryRejectQuest(orders[0]));
    ask(orders[1], "wheat", 12);
    CHECK(chosen() == 1);
    // A second finger pays nothing.
    SharedQuest order = orders[1];
    int coins = Items().Coins()->Count;
    order->rewards = {std::make_shared<QuestReward>(Items().Coins()->id(), 7)};
    CHECK(Tap("Orders/Detail/Send"));
    neighbours->TryCompleteQuest(order);
    Frames(60);
    CHECK_FALSE(window.IsOpened());
    CHECK(Items().Coins()->Count == coins + 7);
    CHECK(Items().ItemCount("wheat") == 0);
}

TEST_CASE_FIXTURE(TradingTown, "The trader's window shows the stock of now") {
    trader->RestockHours = {Clocks::GetClosestHour(
        {0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 17, 18, 19, 20, 21, 22, 23})};
    Player::Current()->Save();
    TapOn(trader);
    EntityTrader::SharedOffer offer = trader->Items()[0];
    GUIItem* cell = UINewFestivalInterface::Instance()->itemList->Item(0);
    offer->Count = 1;
    int coins = Items().Coins()->Count, price = EntityTrader::GetBuyPrice(*offer)->Count;
    static_cast<FestivalBoxItem*>(cell)->OnTap();
    static_cast<FestivalBoxItem*>(cell)->OnTap();
    CHECK(Items().Coins()->Count == coins - price);
    Frames(60);
    Picture("trader_sold");
    Time::SetUnix(Time::UnixExact() + 3600);
    Frames(180);
    CHECK(trader->Items()[0] == offer);
    Player::Current()->Save();
    Frames(60);
    CHECK(trader->Items()[0] != offer);
    REQUIRE(UINewFestivalInterface::Instance()->IsOpened());
    CHECK(static_cast<FestivalBoxItem*>(cell)->CurrentMode() == FestivalBoxItem::Mode::Buy);

    // Gems pay for missing coins.
    Items().RemoveItem(Items().Coins()->Clone(), nullptr, StatisticTag::NONE);
    Give({Stack("gem", 500)});
    static_cast<FestivalBoxItem*>(cell)->OnTap();
    CHECK(Tap("Dialog/Buttons/dialog_button_default"));
    REQUIRE(UINewFestivalInterface::Instance()->IsOpened());
    CHECK(static_cast<FestivalBoxItem*>(cell)->CurrentMode() == FestivalBoxItem::Mode::Sold);

    // Gems for more than the player has open the bank, and nothing else.
    Items().RemoveItem(Items().Gems()->Clone(), nullptr, StatisticTag::NONE);
    int places = trader->BuyItems();
    trader->BuyStockSlot();
    Frames(60);
    CHECK(trader->BuyItems() == places);
}

TEST_CASE_FIXTURE(TradingTown, "A small cell sells its offer once") {
    REQUIRE(Content::Read(R"(
template small_offer
    object Price
        object Coins
            component Label
    object Count
        component Label
    object Icon
        component Image
    object Ok
        component Image
    component FestivalSellBoxItem
        priceText Price/Coins
        itemCountText Count
        itemIcon Icon
        okIcon Ok
)",
                          "small_offer"));
    auto cell =
        Scenes::Active()->Add(Content::Template("small_offer")->Copy())->GetComponent<FestivalSellBoxItem>();
    cell->Owner = UINewFestivalInterface::Instance();
    cell->Owner->Trader = trader;
    EntityTrader::SharedOffer offer = trader->Items()[0];
    offer->Count = 1;
    int coins = Items().Coins()->Count - EntityTrader::GetBuyPrice(*offer)->Count;
    cell->ShowItem(offer);
    CHECK_FALSE(cell->okIcon->IsEnabled());
    PointerEvent tap;
    cell->OnPointerClick(tap);
    cell->OnPointerClick(tap);
    CHECK(Items().Coins()->Count == coins);
    CHECK(cell->okIcon->IsEnabled());
}

TEST_CASE_FIXTURE(TradingTown, "Trade goes on after a visit to a friend") {
    TextMap theirTown = Player::param();
    ServerDataTransfer::SaveDataOnPref("42", theirTown, "42");
    Items().AddItem(Stack("bread", 2), nullptr, StatisticTag::NONE);
    CHECK(trader->Sell({Stack("bread", 2)}));
    int seconds = trader->NextAvailableDuration();
    SharedQuest order = neighbours->Tasks[0];
    // She would only ask once the player is back.
    Player::Current()->Entities->GetEntity<EntityCutsceneMermaid>()->TakeQuest();
    int orders = int(Player::Current()->Tasks->ActiveQuests.size());
    Player::Current()->Save();
    Players::LoadFriend("42");
    Frames(120);
    REQUIRE(Player::Active() != Player::Current());
    Wait(seconds + 60);
    Picture("trade_visit");
    Players::ReturnHome();
    Frames(120);
    Find();
    Wait(60);
    CHECK(trader->IsAvailable());
    CHECK(trader->Reward.size() == 1);
    CHECK(neighbours->Tasks[0]->tasks[0]->itemID == order->tasks[0]->itemID);
    CHECK(int(Player::Current()->Tasks->ActiveQuests.size()) == orders);
}

TEST_CASE_FIXTURE(TradingTown, "The airplane stays away as long as the trader whose town is shown") {
    Player::Current()->Save();
    ServerDataTransfer::SaveDataOnPref("42", Player::param(), "42");
    Give({Stack("bread", 40)});
    CHECK(trader->Sell({Stack("bread", 40)}));
    Player::Current()->Save();
    Wait(60);
    CHECK_FALSE(Airplane::instance()->available);
    Players::LoadFriend("42");
    Wait(60);
    CHECK(Airplane::instance()->available);
    Players::ReturnHome();
    Wait(60);
    CHECK_FALSE(Airplane::instance()->available);
}

TEST_CASE_FIXTURE(RuinedTown, "The griffin's story shows how its board is used") {
    const QuestData* quest = QuestDatabase::instance()->Item("griffin_home");
    ZQQuestManager& quests = *Player::Current()->Quests;
    for (ZQQuestManager::QuestList* list : quests.AllQuests()) {
        if (!list->IsComplete(quest)) continue;
        list->EraseProgress();
        for (const QuestData* other : list->Quests()) {
            if (other != quest) list->ForceCompleteQuest(other);
        }
    }
    quests.Begin(true);
    Give(griffins->Station()->RepairInfo->Components);
    REQUIRE(griffins->Station()->TryRepair(false));
    Wait(griffins->Station()->RepairInfo->Time + 5);
    CloseWindows();
    TapOn(griffins->Station());
    Wait(20);
    CHECK(Tap("LevelUp/Take"));
    Wait(30);
    REQUIRE(UITutorialInterface::IsOpen());
    Picture("griffin_lesson");
    CHECK(Tap("Tutorial/Panel/Next"));
    Wait(3);
    // The lesson has brought what was missing.
    auto order = std::ranges::find_if(griffins->Tasks, &QuestInfo::ready);
    REQUIRE(order != griffins->Tasks.end());
    griffins->TryCompleteQuest(*order);
    Wait(10);
    CHECK(quests.GetReward(quests.GetActive(quest)));
    Wait(10);
    CHECK(quests.IsComplete(quest));
}

TEST_CASE_FIXTURE(RuinedTown, "The trader comes to who repairs his post") {
    Give(trader->RepairInfo->Components);
    TapOn(trader);
    REQUIRE(GUIManager::GetOpened<UIDialog>());
    Picture("trader_repair");
    CHECK(Tap("Dialog/Buttons/dialog_button_confirm"));
    CHECK(trader->IsRepairing());
    CHECK(Items().ItemCount("plank") == 0);
    CloseWindows();
    Wait(trader->RepairInfo->Time + 5);
    TapOn(trader);
    CHECK_FALSE(trader->IsRepairing());
    Wait(40);
    CloseWindows();
    Look(trader, "trader_repaired");
    TapOn(trader);
    CHECK(UINewFestivalInterface::Instance()->IsOpened());
}

TEST_CASE_FIXTURE(TradingTown, "A lesson points at an order and waits for its reward") {
    REQUIRE(Content::Read(R"(
template board_lesson
    component TutorialBase
        Stages
            - TutorialActionChangeActiveWizard
            - TutorialActionSetTarget
                Data 622
            - TutorialActionTargetUIOrders
                SendButton yes
            - TutorialConditionOrderReady
)",
                          "board_lesson"));
    auto lesson =
        Scenes::Active()->Add(Content::Template("board_lesson")->Copy())->GetComponent<TutorialBase>();
    lesson->Begin();
    CHECK(lesson->UITargets().size() == 1);
    CHECK(lesson->IsPlaying());
    Frames(5);
    CHECK(trader->GetViewComponent<Animator>()->StateName() == "idle");
    SharedQuest order = griffins->Tasks[0];
    for (const SharedTask& task : order->tasks)
        Items().AddItem(task->itemID, task->itemCount, nullptr, StatisticTag::NONE, ProcessMethod::NoCheck);
    griffins->TryCompleteQuest(order);
    Wait(4);
    CHECK(lesson->IsPlaying());
    Wait(40);
    CHECK_FALSE(lesson->IsPlaying());
}
