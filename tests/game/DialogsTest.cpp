#include <doctest/doctest.h>

#include "engine/interface/Image.h"
#include "engine/interface/Label.h"
#include "game/Scripts/GUI/Windows/UIItemHInt.h"
#include "game/Scripts/Payment.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/UIDialog.h"
#include "sdk/Scripts/Items/PlayerItemsStorage.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "tests/game/TestTown.h"

TEST_CASE("every part of the dialog can be seen and used, in both languages and sizes") {
    struct Look {
        const char* name;
        LanguageCode language;
        Vector2 size;
    };
    for (Look look :
         {Look{"en", LanguageCode::EN, {1280, 720}}, Look{"ru", LanguageCode::RU, {1920, 1080}}}) {
        TestTown town(look.size);
        Language::SwitchLanguage(look.language);
        std::string typed;
        UIDialog::Show(
            Language::Get("paypopup_title"),
            {UIDialog::Label(Language::Get("loaderror")),
             UIDialog::ItemList("", {Stack("coin", 20), Stack("bread", 3)}),
             UIDialog::TextInput(Language::Get("game_title"), [&](const std::string& text) { typed = text; }),
             UIDialog::TimerProgressbar(Clocks::time + 90, 120, {}, [] {}),
             UIDialog::Button(UIDialog::Kind::ButtonRed, Language::Get("make_report"), {}),
             UIDialog::ButtonDefault(Language::Get("paypopup_button"), {}, Stack("gem", 4))});
        // The time that is left, from the first moment.
        auto* time = Scenes::Find("Interface/Dialog/Elements/dialog_timer(Clone)/Bar/Amount");
        CHECK(time->GetComponent<Label>()->text == Clocks::SecToTime(90));
        town.Frames(30);
        town.Picture(std::string("dialog_") + look.name);

        ItemList goods;
        for (const char* name : {"coin", "bread", "wheat", "plank", "nail", "egg", "milk"})
            goods.push_back(Stack(name, 12));
        UIDialog::Show(Language::Get("loaderrorlast"),
                       {UIDialog::ItemList(Language::Get("saveerror"), goods),
                        UIDialog::Button(UIDialog::Kind::ButtonRed, Language::Get("begin_anew"), {}),
                        UIDialog::ButtonDefault(Language::Get("paypopup_button"), {}, Stack("gem", 1234)),
                        UIDialog::Button(UIDialog::Kind::ButtonBlue, Language::Get("game_title"), {})});
        town.Frames(30);
        town.Picture(std::string("dialog_full_") + look.name);
    }
}

TEST_CASE("a window may leave the town in sight, in the middle of a dark edge") {
    TestTown town;
    auto edge = Scenes::Find("Interface/Vignette")->GetComponent<Image>();
    auto* dialog = GUIManager::GetWindow<UIDialog>();
    dialog->settings = WindowSettings::UseVignetteBack;
    UIDialog::Show("title", {UIDialog::Label("text")});
    town.Frames(70);
    CHECK(edge->color.a == 1);
    town.Picture("vignette");
    // Closed and opened at once, it goes on from where it was.
    dialog->Close();
    town.Frames(30);
    CHECK(edge->color.a == doctest::Approx(0.5f).epsilon(0.1));
    dialog->Open();
    town.Frames(5);
    CHECK(edge->color.a > 0.5f);
    town.Frames(60);
    CHECK(edge->IsEnabled());
    dialog->Close();
    town.Frames(70);
    CHECK_FALSE(edge->IsEnabled());
}

TEST_CASE("a price with a shortage is offered for gems, and paid by a tap") {
    TestTown town;
    int gems = town.Items().Gems()->Count;
    std::string answer;
    auto pay = [&] {
        answer.clear();
        Payment::Pay(
            {Stack("log", 8), Stack("saw", 1)}, StatisticTag::BUILD, [&] { answer += "paid"; },
            [&] { answer += "declined"; });
        town.Frames(20);
    };
    // The player has 6 logs and 2 saws.
    pay();
    town.Picture("payment");
    CHECK(answer == "");
    CHECK(town.Items().ItemCount("log") == 6);
    CHECK(town.Tap("Dialog/Close"));
    CHECK(answer == "declined");
    CHECK(town.Items().Gems()->Count == gems);

    pay();
    REQUIRE(town.Tap("Dialog/Buttons/dialog_button_default"));
    CHECK(answer == "paid");
    CHECK(town.Items().ItemCount("log") == 0);
    CHECK(town.Items().ItemCount("saw") == 1);
    CHECK(town.Items().Gems()->Count == gems - 2);
    CHECK_FALSE(GUIManager::IsWindowOpened<UIDialog>());

    // Enough of everything: no question is asked.
    answer.clear();
    Payment::Pay({Stack("saw", 1)}, StatisticTag::BUILD, [&] { answer += "paid"; });
    CHECK(answer == "paid");
}

TEST_CASE("the price of a work tells what is missing, explains it, and sells it") {
    TestTown town;
    bool isBegun = false;
    UIDialog::ShowWork(*EntityDatabase::instance()->Item("mill"), {Stack("plank", 3)},
                       [&] { isBegun = true; });
    town.Frames(20);
    const std::string cell = "Dialog/Elements/dialog_items_buy(Clone)/Items/item_cell_buy(Clone)";
    auto shown = [&] { return Scenes::Find("Interface/" + cell + "/Count")->GetComponent<Label>()->text; };
    CHECK(shown() == "0/3");
    REQUIRE(town.Tap(cell + "/Buy"));
    CHECK(town.Tap("Dialog/Elements/dialog_items(Clone)/Items/dialog_item_cell"));
    CHECK(GUIManager::IsWindowOpened<UIItemHInt>());
    REQUIRE(town.Tap("Dialog/Buttons/dialog_button_default"));
    CHECK(shown() == "3/3");
    CHECK(town.Tap("Dialog/Buttons/dialog_button_confirm"));
    CHECK(isBegun);
}

TEST_CASE("a storage that overflows offers to grow, sells what is missing and grows") {
    TestTown town;
    PlayerItems::Storage& goods = *town.Items().GetStorage("store_goods");
    int size = goods.Size();
    CHECK_FALSE(
        town.Items().AddItem(ItemDatabase::instance()->Item("wheat")->id, 60, nullptr, StatisticTag::DEBUG));
    town.Frames(20);
    town.Picture("extension");
    // Planks and nails are missing: the first tap leads to the shop for gems, the second one upgrades.
    REQUIRE(town.Tap("Dialog/Buttons/dialog_button_confirm"));
    town.Frames(20);
    town.Picture("extension_shortage");
    REQUIRE(town.Tap("Dialog/Buttons/dialog_button_default"));
    REQUIRE(town.Tap("Dialog/Buttons/dialog_button_confirm"));
    CHECK(goods.Size() == size + 20);
}

TEST_CASE("the actions of a dialog run once, by the way it closes") {
    TestTown town;
    std::string done;
    auto note = [&done](const char* what) { return [&done, what] { done += what; }; };
    auto show = [&] {
        UIDialog::Show("title",
                       {UIDialog::Button(UIDialog::Kind::ButtonBlue, "one", note("one "), true),
                        UIDialog::Button(UIDialog::Kind::ButtonBlue, "two", note("two "))},
                       note("cancel "));
        town.Frames(20);
    };
    show();
    CHECK(town.Tap("Dialog/Close"));
    CHECK(std::exchange(done, "") == "cancel one ");
    show();
    CHECK(town.Tap("Dialog/Buttons/dialog_button_blue"));
    CHECK(std::exchange(done, "") == "one ");
    // Both buttons were used again.
    CHECK(Scenes::Find("Interface/Dialog/Buttons")->ChildCount() == 2);

    // The time is over already; another one is speeded up, and its action puts a new dialog in its place.
    UIDialog::Show("title",
                   {UIDialog::TimerProgressbar(Clocks::time - 1, 10, note("reached "), note("never "))});
    CHECK(std::exchange(done, "") == "reached ");
    std::string kept = "speeded up, and still there after the other dialog ";
    UIDialog::Show("title",
                   {UIDialog::TimerProgressbar(Clocks::time + 60, 100, {},
                                               [&done, kept] {
                                                   UIDialog::Show("other", {UIDialog::Label("text")});
                                                   done += kept;
                                               })},
                   note("cancel "));
    town.Frames(20);
    CHECK(town.Tap("Dialog/Elements/dialog_timer(Clone)/SpeedUp"));
    CHECK(done == "cancel " + kept);
    CHECK(GUIManager::IsWindowOpened<UIDialog>());
}

TEST_CASE_FIXTURE(TestTown, "Who gets an earlier save than the last one hears of it once") {
    for (int save = 0; save < 2; ++save) {
        Items().AddItem(Stack("coin", 1), nullptr, StatisticTag::DEBUG);
        Player::Current()->Save();
    }
    // Nothing is written as the town closes.
    Player::CanSave.Add(Player::Current().Get(), [](bool& isAllowed) { isAllowed = false; });
    std::filesystem::path newest;
    for (const auto& file : std::filesystem::directory_iterator(folder)) {
        if (file.path().filename().string().starts_with("preferences"))
            newest = std::max(newest, file.path());
    }
    std::filesystem::resize_file(newest, 1000);
    ExpectError("Damaged store");
    for (bool isTold : {true, false}) {
        Restart(60);
        Frames(60);
        CHECK(bool(GUIManager::GetOpened<UIDialog>()) == isTold);
    }
}
