#include <doctest/doctest.h>

#include "engine/interface/Button.h"
#include "engine/interface/Label.h"
#include "game/Scripts/GUI/SpecialOffers.h"
#include "game/Scripts/GUI/UIMainInterface.h"
#include "game/Scripts/GUI/Windows/Progress/BankItem.h"
#include "game/Scripts/GUI/Windows/Progress/UIBank.h"
#include "game/Scripts/GUI/Windows/Progress/UISuperOfferInterface.h"
#include "game/Scripts/Payment.h"
#include "sdk/Scripts/Bank/Bank.h"
#include "sdk/Scripts/Bank/StoreService.h"
#include "sdk/Scripts/Config/BankBundles.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/UIDialog.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/User/PlayerData.h"
#include "sdk/Scripts/User/PlayerValue.h"
#include "tests/game/TestTown.h"

namespace {

// Delivers what was paid for until it hears that it has arrived.
struct ScriptedStore : StoreService {
    ScriptedStore() { Use(this); }
    ~ScriptedStore() override { Use(nullptr); }

    void Initialize(const Assets& assets, const std::string&) override {
        if (!isReachable) return Report(OnInitializeFailed, Failure::PurchasingUnavailable);
        products.clear();
        for (const auto& [name, isConsumable] : assets) {
            const bool isOffer = name.find("offer") != std::string::npos;
            products.push_back({name, true, isOffer ? 5.0 : 10.0, isOffer ? "5 €" : "10 €", "EUR"});
        }
        Report(OnInitialized);
        for (const StorePurchase& purchase : unconfirmed) Report(OnPurchased, purchase);
    }
    std::vector<StoreProduct> Products() const override { return products; }
    void BeginPurchase(const std::string& product) override {
        ++offers;
        if (isUndecided) return;
        if (isDeclined) return Report(OnPurchaseFailed, product);
        unconfirmed.push_back({product, "order " + std::to_string(++orders)});
        Report(OnPurchased, unconfirmed.back());
    }
    void Confirm(const std::string& transaction) override {
        ++answers;
        if (isDeaf) return;
        std::erase_if(unconfirmed,
                      [&](const StorePurchase& sold) { return sold.transaction == transaction; });
    }
    std::optional<StoreSubscription> Subscription(const std::string&) const override { return {}; }

    bool isReachable = true;
    bool isDeaf = false;
    bool isDeclined = false;
    bool isUndecided = false;
    int offers = 0;
    int orders = 0;
    int answers = 0;
    std::vector<StorePurchase> unconfirmed;

private:
    std::vector<StoreProduct> products;
};

struct Buyer : ScriptedStore, TestTown {
    Buyer() {
        Frames(30);
        Player::Current()->Save();
    }
    int Gems() { return Items().Gems()->Count; }
    void BuyGems() {
        UIBank::ShowPage(Item::GemId(), StatisticTag::PURCHASE);
        Frames(60);
        auto bundle = GUIManager::GetOpened<UIBank>()->GetObject()->GetComponentInChildren<BankItem>();
        // Two quick taps buy once.
        for (int tap = 0; tap < 2; ++tap) bundle->OnClick();
        Frames(30);
    }
};

}  // namespace

TEST_CASE_FIXTURE(Buyer, "The bank sells at the store's prices") {
    const int gems = Gems();
    UIBank::ShowPage(Item::CoinID(), StatisticTag::PURCHASE);
    Frames(60);
    Picture("bank_coins");
    CHECK(Tap("Bank/Tabs/Gems"));
    Frames(20);
    Picture("bank_gems");
    auto* bank = GUIManager::GetOpened<UIBank>();
    REQUIRE(bank);
    CHECK(bank->GetObject()->GetComponentInChildren<BankItem>()->priceText->text == "10 €");
    isDeclined = true;
    BuyGems();
    CHECK(Gems() == gems);
    isDeclined = false;
    BuyGems();
    CHECK(Gems() == gems + 30);
    CHECK(unconfirmed.empty());
    CHECK_FALSE(GUIManager::GetOpened<UIBank>());
}

TEST_CASE_FIXTURE(Buyer, "Missing coins are sold by the bank, and without a store for gems") {
    const ItemList price{Stack("log", 99), Stack("coin", Items().Coins()->Count + 1)};
    for (bool hasStore : {true, false}) {
        StoreService::Use(hasStore ? this : nullptr);
        std::string answer;
        Payment::Pay(price, StatisticTag::BUILD, {}, [&] { answer = "declined"; });
        CHECK(bool(GUIManager::GetOpened<UIBank>()) == hasStore);
        CHECK(bool(GUIManager::GetOpened<UIDialog>()) != hasStore);
        CHECK(answer == (hasStore ? "declined" : ""));
        GUIManager::CloseAllWindows(true);
        Frames(60);
    }
}

TEST_CASE("Who taps before the store is ready buys as soon as it is") {
    ScriptedStore store;
    store.isReachable = false;
    TestTown town;
    const int gems = town.Items().Gems()->Count;
    store.isReachable = true;
    Bank::Buy(BankBundles::getByTag("gems_small"));
    town.Frames(30);
    CHECK(store.orders == 1);
    CHECK(town.Items().Gems()->Count > gems);
}

TEST_CASE_FIXTURE(Buyer, "While a parent thinks about a purchase, the store can be asked for it again") {
    isUndecided = true;
    BuyGems();
    CHECK(offers == 1);
    Frames(60, 0.1f);
    BuyGems();
    CHECK(offers == 2);
}

TEST_CASE_FIXTURE(Buyer, "A purchase is credited once, whenever the game was killed") {
    const int gems = Gems();
    SUBCASE("before anything could be saved") {
        Player::CanSave.Add(Player::Current().Get(), [](bool& isAllowed) { isAllowed = false; });
        BuyGems();
        CHECK(Gems() == gems + 30);
        CHECK(answers == 0);
    }
    SUBCASE("between the save and the answer") {
        isDeaf = true;
        BuyGems();
        CHECK(Gems() == gems + 30);
        CHECK(answers == 1);
    }
    SUBCASE("under a version that noted the store's number itself") {
        isDeaf = true;
        BuyGems();
        std::string& note = Player::Current()->LifeTimeValue->PurchaseList.back().transactionId;
        // Friends who visit get the town with its notes.
        CHECK(note.find("order") == std::string::npos);
        note = unconfirmed.back().transaction;
        Player::Current()->Save();
    }
    isDeaf = false;
    for (int i = 0; i < 2; ++i) {
        Restart(60);
        Frames(60);
        CHECK(Gems() == gems + 30);
        CHECK(unconfirmed.empty());
        CHECK(BankBundles::BuyCount() == 1);
    }
}

TEST_CASE_FIXTURE(Buyer, "A special offer counts down over the town until it is bought or over") {
    auto left = [] { return SpecialOffers::offertime - Clocks::time; };
    CHECK_FALSE(Tap("Main/Bar/Right/Offer"));
    Player::Current()->SetLevel(2);
    Items().levelRewards.clear();
    Frames(30);
    Picture("offer_button");
    CHECK(left() >= 3598);
    Restart(1800);
    Frames(60);
    CHECK(left() <= 1800);

    Language::SwitchLanguage(LanguageCode::RU);
    CHECK(Tap("Main/Bar/Right/Offer"));
    Frames(60);
    Picture("offer_ru");
    Language::SwitchLanguage(LanguageCode::EN);
    GUIManager::CloseAllWindows(true);
    Frames(30);
    CHECK(Tap("Main/Bar/Right/Offer"));
    Frames(60);
    Picture("offer_en");
    const int gems = Gems();
    CHECK(Tap("Offer/Buy"));
    Frames(30);
    CHECK(Gems() == gems + 200);
    CHECK_FALSE(Tap("Main/Bar/Right/Offer"));

    // Two pauses of half a day for this one; who has paid gets another one sooner.
    for (auto [hours, isOffered] : {std::pair(11, false), {2, false}, {6, true}}) {
        Time::SetUnix(Time::UnixExact() + hours * 3600);
        Frames(30, 0.1f);
        CHECK(Scenes::Find("Interface/Main/Bar/Right/Offer")->IsActive() == isOffered);
    }
    CHECK(Tap("Main/Bar/Right/Offer"));
    Frames(60);
    Picture("offer_coins");
    Time::SetUnix(Time::UnixExact() + 3600);
    Frames(60);
    CHECK_FALSE(GUIManager::GetOpened<UISuperOfferInterface>());
    CHECK_FALSE(Tap("Main/Bar/Right/Offer"));
}

TEST_CASE_FIXTURE(Buyer, "A player who came far enough is asked for a rating once a day") {
    auto isAsked = [] {
        return Extensions::Cast<bool>(PlayerData::Get<JsonObject>("vote", true).Item("vs"));
    };
    UIMainInterface::MainInterface->voteLevel = 6;
    Player::Current()->SetLevel(6);
    Items().AddItem(Stack("experience", 19), nullptr, StatisticTag::DEBUG);
    CHECK_FALSE(isAsked());
    Items().AddItem(Stack("experience", 1), nullptr, StatisticTag::DEBUG);
    CHECK(isAsked());
    Restart(60);
    CHECK(isAsked());
}

TEST_CASE_FIXTURE(TestTown, "Without a store nothing is offered, and the bank says why") {
    CHECK_FALSE(Tap("Main/Bar/Right/Offer"));
    UIBank::ShowPage(Item::GemId(), StatisticTag::PURCHASE);
    Frames(60);
    Picture("bank_closed");
    CHECK(Scenes::Find("Interface/Bank/NoStore")->IsActive());
    auto bundle = GUIManager::GetOpened<UIBank>()->GetObject()->GetComponentInChildren<BankItem>();
    CHECK_FALSE(bundle->button->IsUsable());
}
