/*
 * Plays tutorials made of tiny stages and compares the story they tell. The fixture listens to the
 * global events and writes stage names, step numbers, stops and ends into one string, so a single
 * comparison checks both what happened and in which order. Stages are added to a controller's
 * object, linked, and then run by Begin; some complete at once, others wait until the test
 * completes them. Later cases cover saving, loading, failures and stopping in the midst of a run.
 */
#include "sdk/Scripts/Tools/JsonObject.h"
#include "sdk/Scripts/Tutorial/Tutorial.h"

#include <doctest/doctest.h>

#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionMove.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionSaveAllow.h"
#include "sdk/Scripts/Tutorial/Stages/Complex/TutorialActionConditionsEnd.h"
#include "sdk/Scripts/Tutorial/Stages/Complex/TutorialParallel.h"
#include "sdk/Scripts/Tutorial/Stages/Misc/TutorialActionPause.h"
#include "sdk/Scripts/Tutorial/Tutorials.h"
#include "sdk/Scripts/Units/Unit.h"
#include "tests/TestGame.h"
#include "tests/TestProfile.h"

namespace {

// Completes while it is still beginning, so a row of these plays through within a single call of
// Begin.
struct Done : TutorialAction {
    void Begin() override { Complete(); }
};

struct Broken : TutorialAction {
    void Begin() override { throw std::runtime_error("no"); }
};

// Builds a stage as it begins.
struct Group : TutorialPrefab {
    void OnBegin() override { AddStage<Done>()->SetName("R"); }
};

// Is met before it plays its stages.
struct Met : TutorialPrefab {
    void OnBegin() override { Complete(); }
};

struct Lessons : TestProfile, TestGame {
    Lessons() {
        TutorialStage::OnStageBegin.Add(player,
                                        [this](TutorialStage* stage) { told += stage->name() + " "; });
        TutorialBase::OnGlobalContinueEvent.Add(
            player, [this](TutorialBase*, int index) { told += std::to_string(index) + " "; });
        TutorialBase::OnGlobalStopEvent.Add(player, [this](TutorialBase*) { told += "stop "; });
        Tutorials::OnEnd.Add(player,
                             [this](Tutorial*, int count) { told += "end" + std::to_string(count) + " "; });
    }

    template <class T>
    T* Make(const std::string& name) {
        T* controller = Scenes::Active()->AddObject(name)->AddComponent<T>();
        return controller;
    }
    template <class T>
    T* Add(TutorialBase* controller, const std::string& name) {
        T* stage = controller->GetObject()->AddComponent<T>();
        stage->SetName(name);
        controller->Stages.push_back(stage);
        // The links have to be renewed after each added stage, as the list was changed directly.
        controller->RefreshLinks();
        return stage;
    }
    // Empties the text as it returns it, so each check sees what was told since the one before.
    std::string Told() { return std::exchange(told, {}); }
    bool CanSave() {
        // Saving is allowed unless a listener sets the flag to false.
        bool canSave = true;
        Player::CanSave(canSave);
        return canSave;
    }

    Player* player = LoadPlayer();
    std::string told;
};

}  // namespace

TEST_CASE_FIXTURE(Lessons, "Stages play in their order, also those that a group adds for one run") {
    auto* lesson = Make<TutorialBase>("Lesson");
    Add<Done>(lesson, "A");
    auto* group = Add<Group>(lesson, "P");
    Add<Done>(lesson, "B");
    for (int run = 0; run < 2; ++run) {
        lesson->Begin();
        // R has a name but no number of its own, since the numbers count the steps of the lesson
        // and not those inside a group.
        CHECK(Told() == "A 1 P R 2 B 3 stop ");
        // The stage made for this run is gone again; if it stayed, the second run would tell R
        // twice.
        CHECK(group->Stages.empty());
    }
    CHECK(TutorialBase::Active.empty());
}

TEST_CASE_FIXTURE(Lessons, "A group that is met as it begins plays none of its stages") {
    auto* lesson = Make<TutorialBase>("Lesson");
    auto* met = Add<Met>(lesson, "Met");
    met->AddStage<Done>()->SetName("late");
    auto* last = Add<TutorialPrefab>(lesson, "Last");
    auto* pause = last->AddPause();
    pause->SetName("pause");
    // Before its time this moves nothing.
    pause->Complete();
    CHECK_FALSE(last->IsComplete());
    lesson->Begin();
    CHECK(Told() == "Met 1 Last pause ");
    pause->Complete();
    CHECK(Told() == "2 stop ");
    CHECK(last->instanceName() == "Less_Linear");
}

TEST_CASE_FIXTURE(Lessons, "Groups side by side end once each, and only those that began") {
    struct Counted : TutorialPrefab {
        void OnEnd() override { ++ends; }
        int ends = 0;
    };
    for (bool anyIsFine : {true, false}) {
        auto* lesson = Make<TutorialBase>("Lesson");
        auto* parallel = Add<TutorialParallel>(lesson, "Parallel");
        parallel->AnyIsFine = anyIsFine;
        Counted* groups[3];
        for (Counted*& group : groups) group = parallel->AddStage<Counted>();
        // The middle group gets no stage and so is over as soon as it begins.
        TutorialAction* waits[] = {groups[0]->AddPause(), nullptr, groups[2]->AddPause()};
        lesson->Begin();
        if (!anyIsFine) {
            // Completed in reverse order, to show that the lesson waits for the last one,
            // whichever that is.
            waits[2]->Complete();
            CHECK(lesson->IsPlaying());
            waits[0]->Complete();
        }
        CHECK_FALSE(lesson->IsPlaying());
        // When any one is enough, this group is still waiting as the middle one finishes, and yet
        // it gets its OnEnd.
        CHECK(groups[0]->ends == 1);
        CHECK(groups[1]->ends == 1);
        // With one that is over at once, the third never began.
        CHECK(groups[2]->ends == (anyIsFine ? 0 : 1));
    }
}

TEST_CASE_FIXTURE(Lessons, "A lesson counts, and forbids saving, from the end of its conditions on") {
    auto* lesson = Make<Tutorial>("Lesson");
    lesson->SavegameKey = "greeting";
    lesson->AutoStart = Tutorial::AutoStartType::Once;
    auto* condition = Add<TutorialActionPause>(lesson, "level");
    Add<TutorialActionConditionsEnd>(lesson, "begin");
    auto* rest = Add<TutorialActionPause>(lesson, "rest");
    std::string counts;
    Tutorials::OnBegin.Add(player, [&](Tutorial*, int count) { counts += std::to_string(count); });
    lesson->TryBegin();
    CHECK(counts == "1");
    // The begin was announced with a count of 1, but nothing is stored while the condition is
    // open. Breaking off here costs the player nothing, so saving is allowed as well.
    CHECK(Tutorials::PlayCount(lesson) == 0);
    CHECK(Tutorials::Current()->Serialize().ToJson() == "{}");
    CHECK(CanSave());

    condition->Complete();
    CHECK(Tutorials::PlayCount(lesson) == 1);
    CHECK(Tutorials::Current()->Serialize().ToJson() == "{\"greeting\":1}");
    CHECK_FALSE(CanSave());

    Told();
    int stops = 0;
    lesson->OnStopEvent.Add(player, [&](ITutorialStageController*) { ++stops; });
    // Another load breaks it off: the stages hear of it, nobody else does, and it begins anew.
    player->Load();
    CHECK(stops == 1);
    CHECK(Told() == "");
    CHECK(CanSave());
    // The loaded profile doesn't know the lesson, so it starts by itself within these frames. It
    // counts from the beginning: the end below still says 1.
    Frames(5);
    CHECK(Told() == "level ");
    condition->Complete();
    rest->Complete();
    CHECK(Told() == "1 begin 2 rest 3 end1 ");
    // A lesson set to Once that has been played doesn't begin again.
    lesson->TryBegin();
    CHECK(Told() == "");
}

TEST_CASE_FIXTURE(Lessons, "A stage that fails doesn't hold up the others") {
    ExpectError("Broken failed to begin: std::runtime_error: no");
    auto* lesson = Make<TutorialBase>("Lesson");
    Add<Broken>(lesson, "Broken");
    Add<Done>(lesson, "Done");
    lesson->Begin();
    // The broken stage is told and counted like a finished one, and the next follows.
    CHECK(Told() == "Broken 1 Done 2 stop ");
}

TEST_CASE_FIXTURE(Lessons, "What a lesson forbade is free again, also when a listener fails") {
    ExpectError("std::runtime_error: no");
    auto* lesson = Make<Tutorial>("Lesson");
    Add<TutorialActionSaveAllow>(lesson, "Forbid");
    Add<TutorialActionPause>(lesson, "P");
    lesson->OnStopEvent.Add(player, [](ITutorialStageController*) { throw std::runtime_error("no"); });
    lesson->Begin();
    CHECK_FALSE(CanSave());
    lesson->Stop();
    // The listener throws in the middle of Stop, so the ban on saving must be lifted whether or
    // not the listeners got through.
    CHECK(CanSave());
}

TEST_CASE_FIXTURE(Lessons, "A walk is over when who walks is gone") {
    auto* lesson = Make<TutorialBase>("Lesson");
    auto* move = Add<TutorialActionMove>(lesson, "Move");
    // Too far to reach in the few frames below, so the walk can end only through the loss of the
    // walker.
    move->Target = {1000, 0, 0};
    auto* unit = Make<Unit>("Walker");
    unit->InitManual();
    lesson->UITargets() = {unit->GetObject()};
    lesson->Begin();
    Frames(5);
    CHECK(lesson->IsPlaying());
    Destroy(unit->GetObject());
    Frames(3);
    CHECK_FALSE(lesson->IsPlaying());
}

TEST_CASE_FIXTURE(Lessons, "Jumping back plays the stages again, and stopping in between ends all") {
    auto* lesson = Make<TutorialBase>("Lesson");
    auto* first = Add<Done>(lesson, "A");
    auto* pause = Add<TutorialActionPause>(lesson, "P");
    lesson->Begin();
    lesson->StateChange(first);
    // After the jump the steps are numbered from the first stage again.
    CHECK(Told() == "A 1 P A 1 P ");
    // Whoever hears that a stage has ended may stop the whole.
    TutorialBase::OnGlobalStageEnd.Add(player, [](TutorialBase* one, TutorialStage*) { one->Stop(); });
    pause->Complete();
    CHECK_FALSE(lesson->IsPlaying());
    // No "2" is told: after a stop from within the end of a stage, the lesson must not go on to
    // its next step.
    CHECK(Told() == "stop ");
}
