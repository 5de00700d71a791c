#include <doctest/doctest.h>

#include "game/Scripts/GUI/FloatingElement.h"
#include "game/Scripts/GUI/FloatingGUI.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/GUI/UIDialog.h"
#include "tests/game/TestTown.h"

namespace {

struct PointerTown : TestTown {
    PointerTown() {
        for (const char* name : {"first", "second"}) owners.push_back(Scenes::Active()->AddObject(name));
    }
    // Whether each owner's pointer is seen; "-" for none.
    std::string Seen() {
        std::string seen;
        for (SceneObject* owner : owners) {
            FloatingElement* pointer = FloatingGUI::Get(owner);
            seen += !pointer ? "-" : pointer->GetObject()->IsActiveInScene() ? "yes " : "no ";
        }
        return seen;
    }
    EntityBase* Bakery() { return Player::Current()->Entities->GetEntity("bakery"); }

    std::vector<SceneObject*> owners;
};

}  // namespace

TEST_CASE_FIXTURE(PointerTown, "Of several pointers at one target, the right one is seen") {
    SceneObject* target = Scenes::Active()->AddObject("target");
    SceneObject* other = Scenes::Active()->AddObject("other");
    FloatingGUI::SetVisible(owners[0], false);
    FloatingGUI::ArrowShow(owners[0], target);
    CHECK(Seen() == "no -");
    FloatingGUI::SetVisible(owners[0], true);
    CHECK(Seen() == "yes -");
    FloatingGUI::ArrowShow(owners[1], target);
    FloatingGUI::SetActive();
    CHECK(Seen() == "yes no ");
    FloatingGUI::Hide(owners[0]);
    CHECK(Seen() == "-yes ");

    // A hand keeps the focus.
    FloatingGUI::HandBegin(owners[0], other);
    CHECK(FloatingGUI::Get(owners[0])->TargetCount() == 2);
    FloatingGUI::ArrowShow(owners[1], target);
    CHECK(Seen() == "yes no ");
    FloatingGUI::SetActive();
    CHECK(Seen() == "yes yes ");

    // The pooled arrow of a target that went may serve another owner by now.
    DestroyNow(target);
    Frames(2);
    CHECK(Seen() == "yes -");
    Ref<SceneObject> third = Scenes::Active()->AddObject("third");
    FloatingGUI::ArrowShow(third, other);
    FloatingGUI::Hide(owners[1]);
    CHECK(FloatingGUI::DoesExists(third));
}

TEST_CASE_FIXTURE(PointerTown, "Pointers stand over buildings and widgets, and above the widget's window") {
    FloatingGUI::ArrowShow(owners[0], Bakery(), {0, 1, 0});
    FloatingGUI::SetActive();
    Frames(20);
    auto place = [this](int owner) {
        return Vector2(FloatingGUI::Get(owners[std::size_t(owner)])->GetObject()->Position());
    };
    Vector3 roof = Bakery()->ViewGameObject()->Position() + Vector3(0, 3, 0);
    CHECK(Vector2::Distance(place(0), Vector2(Camera::Main()->WorldToScreen(roof))) < 60);
    Picture("arrow");

    FloatingGUI::HandBegin(owners[1], Scenes::Find("Interface/Main/Bar/Right/Shop"));
    FloatingGUI::HandAppend(owners[1], Bakery()->ViewGameObject());
    Frames(100);
    Picture("hand");
    UIDialog::Show("title", {});
    Frames(30);
    SceneObject* close = Scenes::Find("Interface/Dialog/Close");
    FloatingGUI::ArrowShow(owners[0], close, {0, 1, 0});
    FloatingGUI::SetActive();
    Frames(2);
    Vector3 corners[4];
    RectangleNode::Of(close)->WorldCorners(corners);
    CHECK(place(0).y == doctest::Approx(corners[1].y).epsilon(0.01));
    CHECK(FloatingGUI::Get(owners[0])->GetObject()->SiblingIndex() ==
          Scenes::Find("Interface/Dialog")->SiblingIndex() + 1);

    // A hand stays at what can still be seen.
    FloatingGUI::HandBegin(owners[0], close);
    FloatingGUI::HandAppend(owners[0], Bakery()->ViewGameObject());
    GUIManager::CloseAllWindows(true);
    Frames(60);
    Vector2 door(Camera::Main()->WorldToScreen(Bakery()->ViewGameObject()->Position()));
    for (int look = 0; look < 10; ++look) {
        CHECK(Vector2::Distance(place(0), door) < 2);
        Frames(20);
    }
}
