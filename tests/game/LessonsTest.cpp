#include <doctest/doctest.h>

#include "game/Scripts/GUI/FloatingElement.h"
#include "game/Scripts/GUI/FloatingGUI.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "tests/game/TestTown.h"

namespace {

// A newcomer who does what the pointers show.
struct Newcomer : TestTown {
    Newcomer() : TestTown({1280, 720}, true) {}

    FloatingElement* Shown() {
        for (const Ref<Tutorial>& lesson : Tutorials::Active) {
            FloatingElement* pointer = lesson ? FloatingGUI::Get(lesson.Get()) : nullptr;
            if (pointer) return pointer;
        }
        return nullptr;
    }
    Vector2 PlaceOf(SceneObject* target) {
        if (!target->GetComponent<RectangleNode>()) return OnScreen(target->Position() + Vector3(0, 0.4f, 0));
        Vector3 corners[4];
        RectangleNode::Of(target)->WorldCorners(corners);
        return {(corners[0].x + corners[2].x) / 2, 720 - (corners[0].y + corners[2].y) / 2};
    }
    void Drag(Vector2 from, Vector2 to) {
        Press(from);
        Frames(3);
        for (int i = 1; i <= 12; ++i) {
            Move(from + (to - from) * (float(i) / 12));
            Frames(2);
        }
        Frames(20);
        Release(to);
        Frames(30);
    }
    // An arrow stands for a tap, a hand for a drag.
    bool FollowPointer() {
        FloatingElement* pointer = Shown();
        if (!pointer) return false;
        Vector2 from = PlaceOf(pointer->Target());
        SceneObject* last = pointer->GetTarget(pointer->TargetCount() - 1).Target;
        if (last == pointer->Target()) {
            TapAt(from);
        } else {
            Drag(from, PlaceOf(last));
        }
        return true;
    }
    int Houses() {
        return int(Player::Current()->Entities->GetEntities(EntityDatabase::instance()->Item("house_1")).size());
    }
};

}  // namespace

TEST_CASE_FIXTURE(Newcomer, "A newcomer is shown around, and led to a first house and a first loaf") {
    int houses = Houses();
    Picture("lesson_00");
    for (int step = 1; step < 40 && !Tutorials::Active.empty(); ++step) {
        Frames(60);
        if (Shown()) {
            Frames(60);
            Picture("lesson_" + std::to_string(10 + step));
            FollowPointer();
        } else if (Tap("Tutorial/Panel/Next")) {
            Picture("lesson_" + std::to_string(10 + step));
        }
        if (Items().ItemCount("bread") > 0 && !UITutorialInterface::IsOpen()) break;
    }
    Frames(300);
    Picture("lesson_end");
    CHECK(Houses() == houses + 1);
    CHECK(Items().ItemCount("bread") == 1);
    CHECK(Player::Current()->level() == 2);
    CHECK(errors == "");
}
