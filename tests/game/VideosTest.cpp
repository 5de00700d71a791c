#include <doctest/doctest.h>

#include <limits>
#include <set>
#include <thread>

#include "game/Scripts/GUI/SoaringText.h"
#include "game/Scripts/GUI/Windows/Achievements/UIAchievementInterface.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/UIDialog.h"
#include "sdk/Scripts/Plugins/AdService.h"
#include "sdk/Scripts/Plugins/AdsZelmik.h"
#include "sdk/Scripts/User/PlayerData.h"
#include "tests/game/TestTown.h"

namespace {

// Loads at once, and reports from another thread.
struct ScriptedAds : AdService {
    ScriptedAds() { Use(this); }
    ~ScriptedAds() override { Use(nullptr); }

    void Initialise() override {}
    std::string Version() const override { return "1"; }
    bool IsReady(AdKind kind, const std::string& unit) const override {
        return loaded.contains({kind, unit});
    }
    void Load(AdKind kind, const std::string& unit) override {
        ++loads;
        loaded.insert({kind, unit});
        Tell(kind, unit, {AdReport::Event::Loaded});
    }
    void Show(AdKind kind, const std::string& unit, const std::string& name) override {
        loaded.erase({kind, unit});
        shown = {kind, unit};
        placement = name;
    }
    // What happens to the one that is shown, all between two frames.
    void Finish(const std::vector<AdReport::Event>& events) { Tell(shown.first, shown.second, events); }

    int loads = 0;
    std::string placement;
    std::string network = "Test";

private:
    using Unit = std::pair<AdKind, std::string>;

    void Tell(AdKind kind, const std::string& unit, const std::vector<AdReport::Event>& events) {
        std::thread([&] {
            for (AdReport::Event event : events)
                Report(
                    {.kind = kind, .event = event, .unit = unit, .placement = placement, .network = network});
        }).join();
    }

    std::set<Unit> loaded;
    Unit shown;
};

// The service is there before the town.
struct Cinema : ScriptedAds, TestTown {
    Cinema() {
        Player::Current()->SetLevel(5);
        Frames(60);
    }
    // Both reports come between two frames.
    void Watch(const AdTag& tag) {
        AdsZelmik::ShowRewardVideo([this](bool isWatched) { answers += isWatched ? "yes " : "no "; },
                                   tag.Value);
        ExpectError("Probably double event call");
        Finish({AdReport::Event::Displayed, AdReport::Event::Rewarded, AdReport::Event::Hidden});
        Frames(100, 0.1f);
    }
    std::string answers;
};

const AdTag free("main_menu_ruby");

}  // namespace

TEST_CASE_FIXTURE(Cinema, "A video pays once, and its pool refills step by step") {
    auto videos = Scenes::FindComponent<AdsZelmik>();
    REQUIRE(videos);
    videos->settings.cooldownTimeExp = Expression("600");
    videos->settings.poolSizeExp = Expression("5");
    auto wait = [this](double until) {
        Time::SetUnix(until);
        Frames(1, 0);
    };
    const double start = 1'750'000'000;
    wait(start);
    videos->SetCurrentPoolSize(5);
    wait(start + 1000);
    Watch(free);
    CHECK(answers == "yes ");
    for (auto [second, left] : {std::pair(1010, 4), {1199, 4}, {1200, 5}, {9000, 5}, {5400, 5}}) {
        CAPTURE(second);
        wait(start + second);
        CHECK(AdsZelmik::GetLeftCount(free) == left);
    }
    // There was time enough to fill a larger one, too.
    videos->settings.poolSizeExp = Expression("6");
    CHECK(AdsZelmik::GetLeftCount(free) == 6);
    // A damaged record leaves it full, not empty for ever.
    PlayerData::Get()->Deserialize(
        {{"ads", JsonObject{{"last", std::numeric_limits<std::int64_t>::min()}, {"pool", 1}}}});
    CHECK(AdsZelmik::GetLeftCount(free) == 6);
}

TEST_CASE_FIXTURE(Cinema, "The videos of a day are counted over a restart, and come back at five") {
    for (int i = 0; i < 2; ++i) Watch(AdTag::speedup);
    CHECK(AdsZelmik::GetLeftCount(AdTag::speedup) == 1);
    Restart(60);
    Frames(60);
    CHECK(AdsZelmik::GetLeftCount(AdTag::speedup) == 1);
    CHECK(AdsZelmik::RewardVideoReady(AdTag::speedup));
    Watch(AdTag::speedup);
    CHECK_FALSE(AdsZelmik::RewardVideoReady(AdTag::speedup));
    Restart(86'400);
    Frames(60);
    CHECK(AdsZelmik::GetLeftCount(AdTag::speedup) == 3);
}

TEST_CASE_FIXTURE(Cinema,
                  "A video that is closed early pays, but for the networks that say whether it was seen") {
    for (const char* from : {"Test", "Google AdMob"}) {
        network = from;
        // The next one is loaded from this network.
        Watch(free);
        answers.clear();
        AdsZelmik::ShowRewardVideo([this](bool isWatched) { answers += isWatched ? "yes " : "no "; },
                                   free.Value);
        Finish({AdReport::Event::Displayed, AdReport::Event::Hidden});
        Frames(100, 0.1f);
        CHECK(answers == (network == "Test" ? "yes " : ""));
    }
}

TEST_CASE_FIXTURE(Cinema, "Free gems are offered while there is a video for them") {
    Frames(30);
    Picture("free_gems");
    int gems = Items().Gems()->Count;
    for (int left = AdsZelmik::GetLeftCount(free); left > 0; --left) {
        REQUIRE(Tap("Main/Bar/Left/Gems"));
        Tap("Main/Bar/Left/Gems");
        Finish({AdReport::Event::Rewarded});
        Frames(100, 0.1f);
        gems += 3;
        CHECK(Items().Gems()->Count == gems);
    }
    CHECK_FALSE(Tap("Main/Bar/Left/Gems"));
}

TEST_CASE_FIXTURE(Cinema, "A missing thing is given for a video, or the player hears why not") {
    int logs = Items().ItemCount("log");
    for (bool isSeen : {true, false}) {
        int declined = 0;
        UIDialog::Show("title", {UIDialog::VideoButton(Stack("log", 2))}, [&] { ++declined; });
        Frames(30);
        Picture("dialog_video");
        CHECK(Tap("Dialog/Elements/dialog_video(Clone)/Panel/Watch"));
        Finish({isSeen ? AdReport::Event::Rewarded : AdReport::Event::DisplayFailed});
        Frames(10, 0.1f);
        Picture(isSeen ? "video_seen" : "video_failed");
        CHECK(SoaringText::instance()->IsActive() == !isSeen);
        Frames(90, 0.1f);
        CHECK(Items().ItemCount("log") == logs + 2);
        CHECK(declined == 1);
    }
}

TEST_CASE_FIXTURE(Cinema, "Advertisements between windows keep their distance") {
    struct Case {
        const char* when;
        int seconds;
        bool isShown;
    };
    for (const Case& c :
         {Case{"the town was just opened", 60, false}, Case{"half an hour later", 1800, true},
          Case{"an hour after the last", 3600, false}, Case{"two hours after it", 3700, true}}) {
        CAPTURE(c.when);
        Time::SetUnix(Time::UnixExact() + c.seconds);
        placement.clear();
        Frames(2);
        GUIManager::OpenWindow<UIAchievementInterface>();
        Frames(30);
        GUIManager::CloseAllWindows(true);
        Frames(2);
        CHECK(placement.empty() != c.isShown);
        if (c.isShown) Finish({AdReport::Event::Hidden});
        Frames(100, 0.1f);
    }
}

TEST_CASE_FIXTURE(TestTown, "Without the service nothing offers a video") {
    Player::Current()->SetLevel(5);
    Frames(100, 0.1f);
    Picture("no_videos");
    CHECK_FALSE(AdsZelmik::RewardVideoReady(AdTag::speedup));
    CHECK_FALSE(Tap("Main/Bar/Left/Gems"));
}
