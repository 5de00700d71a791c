/*
 * Checks how taps on groups of clickers are counted, given back over time, restored from a save
 * and limited. The fixture first moves the clock to a whole minute, and the tests then step one
 * second at a time, so each expected moment is an exact offset from that start. Content, player
 * and clock are shared between fixture and test body.
 */
#include <doctest/doctest.h>

#include <cmath>

#include "sdk/Scripts/ClickerManager/ClickerManager.h"
#include "sdk/Scripts/ClickerManager/ClickerSavedata.h"
#include "sdk/Scripts/ClickerManager/PrefabGroup.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/Tools/JsonObject.h"
#include "tests/TestGame.h"
#include "tests/TestProfile.h"

namespace {

// A town with one group of clickers, whose taps come back every two minutes.
struct Meadow : TestProfile, TestGame {
    // The clock has to stand exactly on a whole minute, because taps return at whole minutes. At
    // 130 seconds, ceil(130 / 60 + 1) * 60 gives a start of 240. Taps stay disabled during the
    // jump, so that their first update comes with the last step, at the start itself.
    Meadow() {
        Content::Read("PrefabGroup finds\n    index 3\n", "clickers");
        group = Content::Find<PrefabGroup>("finds");
        Scenes::Active()->AddObject("Clickers")->AddComponent<ClickerManager>();
        taps = LoadPlayer()->Clickers;
        // The game seems to have begun just now: the taps were looked at in this very frame.
        start = std::ceil(Time::Now() / 60 + 1) * 60;
        taps->SetEnabled(false);
        while (Time::Now() != start - 1) Frame::Step(float(start - 1 - Time::Now()));
        taps->SetEnabled(true);
        Frame::Step(1);
    }

    // Only goes forward: a second that has passed already leaves the clock as it is.
    void Until(int second) {
        while (Time::Now() < start + second) Frame::Step(1);
    }

    PrefabGroup* group = nullptr;
    Ref<ClickerSavedata> taps;
    double start = 0;
};

}  // namespace

TEST_CASE_FIXTURE(Meadow, "Taps come back one by one, at whole minutes") {
    for (int second : {100, 115, 140}) {
        Until(second);
        taps->AddClick(group);
    }
    // The first tap at 100 is due two minutes later, at 220, which becomes the whole minute 240.
    // The others don't run beside it but follow at 360 and 480, so each return is checked one
    // second before and on time.
    CHECK(taps->GetNextTimeAppear(group) == start + 240);
    struct {
        int second;
        int left;
    } moments[] = {{239, 3}, {240, 2}, {359, 2}, {360, 1}, {479, 1}, {480, 0}};
    for (auto moment : moments) {
        Until(moment.second);
        CHECK_MESSAGE(taps->GetClicks(group) == moment.left, moment.second);
    }
    // With nothing left to return there is no next time, which is told by -1.
    CHECK(taps->GetNextTimeAppear(group) == -1);
}

TEST_CASE_FIXTURE(Meadow, "An absence gives taps back, and a new day all of them") {
    // Of the three entries only the first matches the group of the fixture. The others have a
    // different index or none, and loading must cope with them.
    JsonObject saved = JsonObject::FromJson(R"({"t":1,"c":[{"i":3,"c":7},{"i":8,"c":2},{"c":2}]})");
    Player* player = Player::Current();
    player->IsDateChanged = false;
    struct {
        int seconds;
        // One of the 7 taps returns for each full 120 seconds, and at least one in any case: 839
        // seconds give 6 and leave 1, and 840 give all 7. Even 30 seconds, or a save from the
        // future, give one.
        int left;
    } absences[] = {{30, 6}, {180, 6}, {839, 1}, {840, 0}, {-500, 6}};
    for (auto absence : absences) {
        player->LastSave = double(Clocks::time - absence.seconds);
        taps->Deserialize(saved);
        CHECK_MESSAGE(taps->GetClicks(group) == absence.left, absence.seconds);
    }
    player->IsDateChanged = true;
    taps->Deserialize(saved);
    CHECK(taps->GetClicks(group) == 0);

    // What is left waits its full time again.
    player->IsDateChanged = false;
    Until(3);
    taps->Deserialize(saved);
    // Loaded at 3, the next tap is due at 123, which becomes the whole minute 180.
    Until(179);
    CHECK(taps->GetClicks(group) == 6);
    Until(180);
    CHECK(taps->GetClicks(group) == 5);
}

TEST_CASE_FIXTURE(Meadow, "A group shows what the day's share and its own limit allow") {
    group->MaxCount = 10;
    for (int tap = 0; tap < 12; ++tap) taps->AddClick(group);
    group->Usages = 3;
    // The table gives 17 at its low end: less 12 taps and 3 usages, 2 are left. With 24 taps the
    // result stops at 0 instead of going negative. The 7 below is the group's own limit of 10 less
    // the 3 usages.
    CHECK(group->AvailableCount() == 2);
    for (int tap = 0; tap < 12; ++tap) taps->AddClick(group);
    CHECK(group->AvailableCount() == 0);
    Player::Current()->SetLevel(2);
    CHECK(group->AvailableCount() == 7);

    // Levels outside the table count as its ends.
    CHECK(group->CollectCount.ValueFor(-1) == 17);
    CHECK(group->CollectCount.ValueFor(90) == 23);
    // An expression that can't be read gives -1. In the next one, L is the first argument and U
    // the second: 2 * 10 + 3.
    CHECK(ExpressionCache("L +").Evaluate(1, 1) == -1);
    CHECK(ExpressionCache("L * 10 + U").Evaluate(2, 3) == 23);
}

TEST_CASE_FIXTURE(Meadow, "Groups need numbers of their own") {
    ExpectError("more:");
    CHECK_FALSE(Content::Read("EntityGroup first\n    index 3\n\nEntityGroup second\n", "more"));
    REQUIRE(Content::Faults().size() == 2);
    // Both kinds of group draw on the same indices, so an EntityGroup can't take the 3 of a
    // PrefabGroup.
    CHECK(Content::Faults()[0] == "more:1: the index is taken by finds");
    CHECK(Content::Faults()[1] == "more:4: a group of clickers needs an index above 0");
}
