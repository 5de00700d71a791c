#include <doctest/doctest.h>

#include <set>

#include "engine/content/Content.h"
#include "engine/interface/Label.h"
#include "engine/interface/WidgetGroup.h"
#include "game/Scripts/GUI/Windows/UIOrderRewardProgress.h"
#include "sdk/Scripts/User/Preloader.h"
#include "tests/TestGame.h"
#include "tests/TestProfile.h"

TEST_CASE("The start-up screen changes its text until the player is loaded, then fades") {
    TestProfile profile;
    TestGame game;
    game.ExpectError("There is no scene \"nowhere\"");
    REQUIRE(Content::Read(R"(
template screen
    component WidgetGroup
    component Preloader
        RoomName nowhere
        LoadingText Text
        Progressbar Bar
        Background Text
        AlphaCanvas .
        LoadingMessages loading_1 loading_2 loading_3 loading_4 loading_5
        DefaultLoadMessage loading
    object Text
        component Label
    object Bar
        component UIOrderRewardProgress
            ProgressSlider Fill
        object Fill
            component RectangleNode
)",
                          "screen"));
    Ref<SceneObject> screen = Scenes::Active()->Add(Content::Template("screen")->Copy());
    Label* text = screen->GetComponentInChildren<Label>();
    WidgetGroup* group = screen->GetComponent<WidgetGroup>();
    std::vector<std::string> texts{text->text};
    for (int second = 0; second < 50; ++second) {
        Frame::Step(1);
        if (text->text != texts.back()) texts.push_back(text->text);
    }
    CHECK(texts.size() == 6);
    CHECK(std::set<std::string>(texts.begin(), texts.end()).size() == 6);
    CHECK(texts.back() == "Loading");
    CHECK(screen->GetComponentInChildren<UIOrderRewardProgress>()->Progress() == 1);

    game.MakePlayer();
    game.Frames(4);
    CHECK(group->alpha == 1);
    game.Frames(30);
    CHECK(group->alpha == doctest::Approx(0.5).epsilon(0.1));
    game.Frames(40);
    CHECK_FALSE(screen);
}
