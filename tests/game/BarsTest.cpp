#include <doctest/doctest.h>

#include "engine/interface/Label.h"
#include "engine/interface/RectangleNode.h"
#include "game/Scripts/GUI/MainSlider.h"
#include "game/Scripts/GUI/ProgressSlider.h"
#include "game/Scripts/GUI/ResourceIndicator.h"
#include "game/Scripts/GUI/ScreenMessage.h"
#include "game/Scripts/GUI/SoaringText.h"
#include "game/Scripts/GUI/UIItemCountSlider.h"
#include "game/Scripts/GUI/UITimeSlider.h"
#include "game/Scripts/GUI/UIValueSlider.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/GUI/UIDialog.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/User/PlayerExperience.h"
#include "tests/game/TestTown.h"

namespace {

std::string TextOf(const std::string& path) {
    SceneObject* object = Scenes::Find("Interface/HUD/" + path);
    return object && object->IsActiveInScene() ? object->GetComponent<Label>()->text : "none";
}

}  // namespace

TEST_CASE("the top bar follows the player") {
    TestTown town;
    auto experience = Scenes::Find("Interface/HUD/Left/Experience")->GetComponent<UIItemCountSlider>();
    int levelsSeen = 0;
    PlayerExperience::LevelUpEvent.Add(experience.Get(), [&] { ++levelsSeen; });
    int announced = 0;
    Player::OnLevelUpAnimation.Add(experience.Get(), [&](Player*) { ++announced; });
    CHECK(TextOf("Left/Experience/Amount") == "0/20");

    // 20 points lead to the second level at once; the bar only jumps when the stars have arrived.
    town.Items().AddItem(town.Items().Experience()->id(), 25, nullptr, StatisticTag::DEBUG);
    CHECK(Player::Current()->level() == 2);
    town.Frames(30);
    CHECK(TextOf("Left/Experience/Icon/Level") == "1");
    CHECK(levelsSeen == 0);
    town.Frames(150);
    CHECK(TextOf("Left/Experience/Icon/Level") == "2");
    CHECK(TextOf("Left/Experience/Amount") == "5/60");
    CHECK(levelsSeen == 1);
    CHECK(announced == 1);
    town.Picture("level_2");

    // The level's reward flies, too.
    town.Frames(120);
    int coins = town.Items().Coins()->Count;
    town.Items().AddItem(town.Items().Coins()->id(), 50, nullptr, StatisticTag::DEBUG);
    town.Frames(120);
    CHECK(TextOf("Right/Coins/Amount") == std::to_string(coins + 50));
    std::string people = TextOf("Left/People/Amount");
    EntityBase::Create(EntityDatabase::instance()->Item("house_1"), {3, 0, 20});
    CHECK(TextOf("Left/People/Amount") == std::to_string(std::stoi(people) + 5));
    town.Items().AddItem(ItemDatabase::instance()->Item("bread")->id, 4, nullptr, StatisticTag::DEBUG);
    // They hop over the ground first.
    town.Frames(330);
    CHECK(TextOf("Storages/storage_counter(Clone)/Amount") == "22/60");
}

TEST_CASE("at the last level the bar shows that it is full, also after a restart") {
    TestTown town;
    Player::Current()->SetLevel(int(PlayerExperience::instance()->levels.size()));
    town.Restart(60);
    CHECK(TextOf("Left/Experience/Amount") == "none");
    CHECK(TextOf("Left/Experience/Full") != "none");
}

TEST_CASE("messages float over the map, one at a time, in the player's language") {
    TestTown town;
    SoaringText& message = *SoaringText::instance();
    for (auto [language, text] :
         {std::pair{LanguageCode::EN, "You need level 7"}, {LanguageCode::RU, "Нужен уровень 7"}}) {
        Language::SwitchLanguage(language);
        message.Init(7, 0.5f);
        message.Init("ignored");
        town.Frames(10);
        CHECK(message.text->text == text);
        CHECK(message.IsActive());
        town.Frames(180);
        CHECK_FALSE(message.IsActive());
    }
    for (int i = 0; i < 12; ++i) ScreenMessage::Instance()->ShowMessage("line " + std::to_string(i));
    message.Init(7, 0.5f);
    town.Frames(5);
    CHECK(ScreenMessage::Instance()->GetObject()->ChildCount() == 10);
    town.Picture("messages");
    UIDialog::Show("title", {});
    CHECK_FALSE(message.IsActive());
    town.Frames(250);
    CHECK(ScreenMessage::Instance()->GetObject()->ChildCount() == 0);
    GUIManager::CloseAllWindows(true);
    town.Frames(30);
    // The tap that brings the next message doesn't end it.
    const Vector2 ground = town.OnScreen({14.5f, 0, 7.5f});
    town.Press(ground);
    town.Frames(2);
    message.Init(7, 1);
    town.Release(ground);
    town.Frames(90);
    CHECK(message.IsActive());
}

TEST_CASE("a number walks to its target in the steps that were announced") {
    TestTown town;
    auto counter = Scenes::Find("Interface/HUD/Right/Coins")->GetComponent<ResourceIndicator>();
    struct Walk {
        int from, to, steps;
        const char* shown;
    };
    for (Walk walk :
         {Walk{0, 100, 4, "25 50 75 100 "}, {10, 7, 2, "8 7 "}, {5, 9, 1, "9 "}, {5, 9, 0, "9 "}}) {
        counter->SetValue(walk.from);
        counter->SetTargetValue(walk.to, walk.steps);
        std::string shown;
        for (int i = 0; i < std::max(walk.steps, 1); ++i) {
            counter->ValueTweenProgress();
            shown += counter->label->text + " ";
        }
        CHECK(shown == walk.shown);
    }
}

TEST_CASE("bars show their value as a share, a number or a time") {
    TestTown town;
    SceneObject* object = Scenes::Active()->AddObject("bar");
    auto* fill = object->AddComponent<MainSlider>();
    auto* text = object->AddComponent<Label>();
    auto check = [&](UIValueSlider* bar, int value, int max, float share, const char* shown) {
        bar->slider = fill;
        bar->countText = text;
        bar->SetWithoutAnimation(value, max);
        CHECK(fill->value() == doctest::Approx(share));
        CHECK(text->text == shown);
    };
    auto* bar = object->AddComponent<UIValueSlider>();
    check(bar, 40, 160, 0.25f, "40/160");
    check(bar, 7, 0, 1, "7");
    bar->minWidth = 0.05f;
    check(bar, 0, 100, 0.05f, "0/100");
    bar->showAsPercentage = true;
    check(bar, 1, 3, 1 / 3.0f, "33%");
    auto* time = object->AddComponent<UITimeSlider>();
    check(time, 15, 60, 0.75f, Clocks::SecToTime(15).c_str());
}

TEST_CASE("the copy of a bar that is half full knows how long a full one is") {
    TestTown town;
    auto* bar = Create<SceneObject>("bar");
    bar->SetParent(Scenes::Find("Interface/HUD"), Keep::Local);
    auto* track = bar->AddComponent<RectangleNode>();
    track->ownSize = {100, 20};
    auto* object = Create<SceneObject>("fill");
    object->SetParent(bar, Keep::Local);
    auto* fill = object->AddComponent<RectangleNode>();
    fill->anchorLow = {0, 0};
    fill->anchorHigh = {1, 1};
    fill->ownSize = {0, 0};
    auto* slider = bar->AddComponent<MainSlider>();
    slider->Image = fill;
    for (float value : {0.5f, 0.2f}) {
        town.Frames(4);
        slider->SetValue(value);
        CHECK(slider->Image->Size().x == doctest::Approx(100 * value));
        SceneObject* copy = bar->Copy();
        copy->SetParent(bar->GetParent(), Keep::Local);
        slider = copy->GetComponent<MainSlider>();
    }
}

TEST_CASE("a creeping fill always arrives") {
    TestTown town;
    SceneObject* object = Scenes::Active()->AddObject("fill");
    auto* slider = object->AddComponent<ProgressSlider>();
    slider->fillRect = object;
    for (auto [current, capacity, end] :
         {std::tuple{5.0f, 10.0f, 0.5f}, {0.0f, 10.0f, 0.0f}, {30.0f, 10.0f, 1.0f}, {1.0f, 0.0f, 1.0f}}) {
        RoutineHandle routine = StartRoutine(slider, slider->CalcCorotuineProgress(current, capacity));
        town.Frames(250);
        CHECK_FALSE(routine.IsRunning());
        CHECK(slider->value() == doctest::Approx(end).epsilon(0.03));
    }
}
