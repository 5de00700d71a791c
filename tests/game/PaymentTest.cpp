#include "game/Scripts/GUI/Windows/Production/UIFactory.h"
#include "game/Scripts/GUI/Windows/Progress/UIBank.h"
#include "game/Scripts/Payment.h"

#include <doctest/doctest.h>

#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/UIDialog.h"
#include "tests/game/TestTown.h"

namespace {

struct Buyer : TestTown {
    std::string answer;
    Payment::Action accept = [this] { answer += "paid "; };
    Payment::Action decline = [this] { answer += "declined "; };

    int Count(const char* name) { return Items().ItemCount(name); }
    void Set(const char* name, int count) {
        int id = ItemDatabase::instance()->Item(name)->id;
        if (int owned = Count(name)) Items().RemoveItem(id, owned, nullptr, StatisticTag::DEBUG);
        if (count > 0) Items().AddItem(id, count, nullptr, StatisticTag::DEBUG, ProcessMethod::NoCheck);
        REQUIRE(Count(name) == count);
    }
    void Accept() {
        Frames(25);
        REQUIRE(Tap("Dialog/Buttons/dialog_button_default"));
        Frames(5);
    }
};

}  // namespace

TEST_CASE_FIXTURE(Buyer, "an offer looks at the stock again when it is accepted") {
    struct Case {
        int gems, logsThen;
        const char* answer;
        int gemsLeft, logsLeft, sawsLeft;
    };
    // 5 logs and 1 saw are asked for, 2 logs and 1 saw are there: 3 gems are missing goods' worth.
    for (const Case& c : {Case{3, 2, "paid ", 0, 0, 0}, Case{2, 2, "declined ", 2, 2, 1},
                          Case{9, 7, "paid ", 6, 2, 0}, Case{9, 0, "paid ", 6, 0, 0}}) {
        CAPTURE(c.gems);
        CAPTURE(c.logsThen);
        Set("gem", c.gems);
        Set("log", 2);
        Set("saw", 1);
        answer.clear();
        Payment::Pay({Stack("log", 5), Stack("saw", 1)}, StatisticTag::BUILD, accept, decline);
        CHECK(answer == "");
        CHECK(Count("gem") == c.gems);
        Set("log", c.logsThen);
        Accept();
        CHECK(answer == c.answer);
        CHECK(Count("gem") == c.gemsLeft);
        CHECK(Count("log") == c.logsLeft);
        CHECK(Count("saw") == c.sawsLeft);
    }
}

TEST_CASE_FIXTURE(Buyer, "gems of a price are paid beside those for its missing goods") {
    struct Case {
        int gems, logs;
        bool isOffered;
        const char* answer;
        int gemsLeft, logsLeft;
    };
    // 4 gems and 5 logs are asked for.
    for (const Case& c : {Case{10, 0, true, "paid ", 1, 0}, Case{8, 0, true, "declined ", 8, 0},
                          Case{3, 5, false, "declined ", 3, 5}, Case{4, 5, false, "paid ", 0, 0}}) {
        CAPTURE(c.gems);
        Set("gem", c.gems);
        Set("log", c.logs);
        answer.clear();
        Payment::Pay({Stack("gem", 4), Stack("log", 5)}, StatisticTag::BUILD, accept, decline);
        CHECK((answer == "") == c.isOffered);
        if (c.isOffered) Accept();
        CHECK(answer == c.answer);
        CHECK(Count("gem") == c.gemsLeft);
        CHECK(Count("log") == c.logsLeft);
    }
}

TEST_CASE_FIXTURE(Buyer, "what is paid for comes, though somebody who hears of the payment fails") {
    Subscription broken = PlayerItems::OnGlobalItemsUpdate.Subscribe(
        [](int, int, SceneObject*, StatisticTag) { throw std::runtime_error("on purpose"); });
    ExpectError("on purpose");
    Payment::Pay({Stack("coin", 5)}, StatisticTag::BUILD, accept, decline);
    CHECK(answer == "paid ");
}

TEST_CASE_FIXTURE(Buyer, "what can't begin is paid back") {
    ExpectError("on purpose");
    Set("coin", 5);
    for (bool fails : {false, true}) {
        Payment::PayFor({Stack("coin", 5)}, StatisticTag::BUILD, [&] {
            CHECK(Count("coin") == 0);
            return fails ? throw std::runtime_error("on purpose") : false;
        });
        CHECK(Count("coin") == 5);
    }
}

TEST_CASE_FIXTURE(Buyer, "missing goods can be bought without paying the price") {
    Set("gem", 3);
    Set("log", 2);
    Payment::PurchaseShortage({Stack("log", 2)}, StatisticTag::BUILD, accept, decline);
    CHECK(std::exchange(answer, "") == "paid ");
    Payment::PurchaseShortage({Stack("log", 5)}, StatisticTag::BUILD, accept, decline);
    Accept();
    CHECK(std::exchange(answer, "") == "paid ");
    CHECK(Count("log") == 5);
    CHECK(Count("gem") == 0);
    Payment::PurchaseShortage({Stack("log", 6)}, StatisticTag::BUILD, accept, decline);
    Accept();
    CHECK(std::exchange(answer, "") == "declined ");
    CHECK(Count("log") == 5);
    // Gems aren't among them.
    Set("gem", 1);
    Payment::PurchaseShortage({Stack("gem", 30), Stack("log", 6)}, StatisticTag::BUILD, accept, decline);
    Accept();
    CHECK(answer == "paid ");
    CHECK(Count("log") == 6);
    CHECK(Count("gem") == 0);
}

TEST_CASE_FIXTURE(Buyer, "a payment in gems is remembered for half a second after the last one") {
    Set("gem", 2);
    Payment::Pay(Stack("gem", 1), StatisticTag::BUILD);
    Frames(20);
    Payment::Pay(Stack("gem", 1), StatisticTag::BUILD);
    Frames(20);
    CHECK(Payment::DidPaid());
    Frames(15);
    CHECK_FALSE(Payment::DidPaid());
}

TEST_CASE_FIXTURE(Buyer, "a price is paid whole or not at all, however it is listed") {
    struct Case {
        const char* item;
        std::vector<int> counts;
        int owned, left;
        const char* answer;
    };
    for (const Case& c : {Case{"coin", {400, 400}, 600, 600, "declined "},
                          Case{"coin", {400, 400}, 800, 0, "paid "}, Case{"log", {3, 3}, 6, 0, "paid "}}) {
        CAPTURE(c.owned);
        Set(c.item, c.owned);
        ItemList price{nullptr};
        for (int count : c.counts) price.push_back(Stack(c.item, count));
        Payment::Pay(price, StatisticTag::BUILD, accept, decline);
        // What is missing, coins too, is offered for gems.
        CHECK((answer == "") == (c.left > 0));
        if (answer == "") {
            Frames(20);
            REQUIRE(Tap("Dialog/Close"));
        }
        CHECK(std::exchange(answer, "") == c.answer);
        CHECK(Count(c.item) == c.left);
    }
}

TEST_CASE_FIXTURE(Buyer, "an offer is answered once: two quick taps pay once, another dialog declines") {
    Set("gem", 25);
    Set("log", 1);
    Payment::Pay(Stack("log", 5), StatisticTag::BUILD, accept, decline);
    Frames(20);
    REQUIRE(Tap("Dialog/Buttons/dialog_button_default"));
    Payment::Pay(Stack("log", 5), StatisticTag::BUILD, accept, decline);
    Frames(125);
    Vector2 button{640, 0};
    for (SceneObject* part : Scenes::Find("Interface/Dialog/Buttons")->Children()) {
        if (!part->IsActive()) continue;
        button = MiddleOf(part);
    }
    for (int tap = 0; tap < 2; ++tap) {
        Press(button);
        Frames(1);
        Release(button);
        Frames(2);
    }
    Frames(20);
    CHECK(std::exchange(answer, "") == "paid paid ");
    CHECK(Count("gem") == 25 - 4 - 5);

    Payment::Pay(Stack("log", 5), StatisticTag::BUILD, accept, decline);
    Frames(20);
    UIDialog::Show("title", {UIDialog::Label("text")});
    CHECK(answer == "declined ");
}

TEST_CASE_FIXTURE(Buyer, "the second of two quick taps accepts no offer that the first one has opened") {
    Set("gem", 900);
    Items().ExtendStorage(Items().GetStorage());
    Frames(65);
    const char* buy = "Interface/Dialog/Elements/dialog_items_buy(Clone)/Items/item_cell_buy(Clone)/Buy";
    REQUIRE(Scenes::Find(buy));
    Vector2 button = MiddleOf(Scenes::Find(buy));
    for (int tap = 0; tap < 2; ++tap) {
        Press(button);
        Frames(2);
        Release(button);
        Frames(2);
    }
    CHECK(Count("gem") == 900);
    Accept();
    CHECK(Count("gem") < 900);
}

TEST_CASE_FIXTURE(Buyer, "an offer that can't be shown is declined") {
    Subscription lesson = WindowBase::CanOpenGlobal.Subscribe([](WindowBase*) { return false; });
    Payment::Pay({Stack("log", 99)}, StatisticTag::BUILD, accept, decline);
    CHECK(std::exchange(answer, "") == "declined ");
    Payment::PurchaseShortage({Stack("log", 99)}, StatisticTag::BUILD, accept, decline);
    CHECK(answer == "declined ");
}

TEST_CASE_FIXTURE(Buyer, "who lacked something goes on in the workshop, unless all windows were closed") {
    Set("gem", 900);
    auto* workshop = GUIManager::GetWindow<UIFactory>();
    bool isBack = false;
    auto lack = [&] {
        REQUIRE(workshop->IsOpened());
        Payment::Pay(
            Stack("log", 99), StatisticTag::BUILD, [&] { isBack = workshop->IsOpened(); }, decline);
        Frames(20);
        CHECK_FALSE(workshop->IsOpened());
    };
    GUIManager::OpenEntityInterface(Player::Current()->Entities->GetEntity("bakery"));
    lack();
    Accept();
    CHECK(isBack);
    lack();
    GUIManager::GetWindow<UIDialog>()->Close();
    Frames(20);
    lack();
    GUIManager::CloseAllWindows(true);
    Frames(20);
    CHECK_FALSE(workshop->IsOpened());
}

TEST_CASE_FIXTURE(Buyer, "nobody is called back to a workshop that he closed, or while a lesson leads him") {
    auto* workshop = GUIManager::GetWindow<UIFactory>();
    auto open = [] { GUIManager::OpenEntityInterface(Player::Current()->Entities->GetEntity("bakery")); };
    {
        Subscription lesson = WindowBase::CanOpenGlobal.Subscribe(
            [](WindowBase* window) { return !dynamic_cast<UIBank*>(window); });
        open();
        UIBank::ShowPage(Item::GemId(), StatisticTag::NONE);
    }
    REQUIRE(workshop->IsOpened());
    workshop->CloseAll();
    Frames(20);
    CHECK_FALSE(workshop->IsOpened());
    open();
    UIBank::ShowPage(Item::GemId(), StatisticTag::NONE);
    REQUIRE_FALSE(workshop->IsOpened());
    GameCamera::Block(workshop, GameCamera::Restrictions::UI);
    GUIManager::GetWindow<UIBank>()->CloseAll();
    Frames(20);
    GameCamera::Unblock(workshop);
    Frames(20);
    CHECK_FALSE(workshop->IsOpened());
}
