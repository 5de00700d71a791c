#include "sdk/Scripts/Bubbles/BubbleDialog.h"
#include "sdk/Scripts/Bubbles/BubbleNode.h"

#include <doctest/doctest.h>

#include "engine/interface/Label.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Scripts/Bubbles/Bubbles.h"
#include "sdk/Scripts/Entities/Behaviours/EntityBuilder.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/GUI/UITutorialInterface.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Tutorial/Stages/Misc/TutorialStageDialog.h"
#include "sdk/Scripts/Tutorial/TutorialBase.h"
#include "tests/game/TestTown.h"

namespace {

struct Speakers : TestTown {
    // By then idle buildings have shown that they are.
    Speakers() { Frames(90); }

    BubbleDialog* Say(const std::string& text, std::function<void()> onNext = {}, bool showButton = false) {
        return BubbleDialog::Show(mill, lesson, text, false, showButton, std::move(onNext));
    }
    // Who is heard, and how many sentences are over.
    std::string Heard() {
        std::string texts;
        for (const Ref<BubbleDialog>& dialog : BubbleDialog::Opened) texts += dialog->Text->text + " ";
        return texts + std::to_string(over);
    }

    Ref<EntityBase> mill = Player::Current()->Entities->GetEntity("mill");
    Ref<TutorialBase> lesson = Scenes::Active()->AddObject("Lesson")->AddComponent<TutorialBase>();
    int over = 0;
    std::function<void()> count = [this] { ++over; };
};

}  // namespace

TEST_CASE_FIXTURE(Speakers, "A sentence that begins as the last one ends is heard and ends too") {
    Ref<BubbleDialog> dialog = Say("one", [this] {
        ++over;
        Say("two", count, true);
    });
    Frames(30);
    dialog->Close();
    Frames(60);
    CHECK(Heard() == "two 1");
    Picture("dialog");
    dialog->Close();
    dialog->Close();
    CHECK(over == 2);
    Frames(60);
    CHECK(Heard() == "2");
    CHECK_FALSE(Bubbles::Get(mill->BubbleNode(), "dlg"));
}

TEST_CASE_FIXTURE(Speakers, "The next sentence takes the bubble of the last one") {
    BubbleDialog* dialog = Say("one", count);
    CHECK(Say("two", count) == dialog);
    CHECK(Heard() == "two 1");
    // A bubble that is about to go isn't used again.
    dialog->Close();
    Frames(9);
    Say("three", count);
    Frames(30);
    CHECK(Heard() == "three 2");
}

TEST_CASE_FIXTURE(Speakers, "A covered sentence is over and doesn't come back") {
    Say("one", count);
    Bubbles::ShowIcon(mill->BubbleNode(), Icons::ok);
    CHECK(Heard() == "1");
    Say("two", count);
    Frames(10);
    CHECK(Heard() == "two 1");
    Bubbles::HideAll(mill->BubbleNode(), false);
    Frames(10);
    CHECK(Heard() == "2");
}

TEST_CASE_FIXTURE(Speakers, "What a stage says ends with the stage") {
    Ref<TutorialBase> other = Scenes::Active()->AddObject("Other")->AddComponent<TutorialBase>();
    Say("one", count);
    EntityBase* bakery = Player::Current()->Entities->GetEntity("bakery");
    BubbleDialog::Show(bakery, other, "two", false, false, count);
    lesson->OnStopEvent(lesson);
    Frames(30);
    CHECK(Heard() == "two 1");
    BubbleDialog::Hide(other);
    Frames(30);
    CHECK(Heard() == "2");
    CHECK(BubbleDialog::Show(nullptr, lesson, "", false, false, {}) == nullptr);
    CHECK(BubbleDialog::GetTarget(mill, bakery->EntityData()->prefab) == bakery);
}

TEST_CASE_FIXTURE(Speakers, "The view stays with those who talk far away, and then returns") {
    auto camera = GameCamera::instance();
    EntityBase* bakery = Player::Current()->Entities->GetEntity("bakery");
    camera->ShowInstant(mill->ViewObjectWorldPosition() + Vector3(30, 0, 30));
    Frames(200);
    Vector3 home = GameCamera::PointCamera();
    BubbleDialog* dialog = Say("one", [&] { BubbleDialog::Show(bakery, lesson, "two", false, true, {}); });
    Frames(200);
    Vector3 listening = camera->GetPivot();
    dialog->Close();
    // It goes on from there.
    Frames(2);
    CHECK(Vector3::Distance(camera->GetPivot(), listening) < 1);
    Frames(300);
    CHECK(GameCamera::ScreenContainsPoint(bakery->ViewObjectWorldPosition()));
    BubbleDialog::Hide(lesson);
    Frames(300);
    CHECK(Vector3::Distance(GameCamera::PointCamera(), home) < 0.1f);
}

TEST_CASE_FIXTURE(
    Speakers, "Somebody out of sight speaks where he stands, and leaves the view to who holds a building") {
    auto* stage = lesson->GetObject()->AddComponent<TutorialStageDialog>();
    stage->Text = StringLocale("greeting");
    stage->SpeakerObject = mill->EntityData()->prefab;
    lesson->Stages = {stage};
    lesson->RefreshLinks();
    GameCamera::instance()->ShowInstant(mill->ViewObjectWorldPosition() + Vector3(30, 0, 30));
    EntityBuilder::CreateDraggable(EntityDatabase::instance()->Item("bench"), true);
    Frames(10);
    REQUIRE(Map::IsDragging());
    Vector3 view = GameCamera::PointCamera();
    lesson->Begin();
    Frames(60);
    CHECK(BubbleDialog::Opened.size() == 1);
    CHECK_FALSE(UITutorialInterface::IsOpen());
    CHECK(GameCamera::PointCamera() == view);
}
