#include <doctest/doctest.h>

#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/GUI/UITutorialInterface.h"
#include "tests/game/TestTown.h"

namespace {

using Position = UITutorialInterface::TutorialPosition;

struct Sentences : TestTown {
    void Say(const std::string& text, std::function<void()> onNext, Position position = Position::TopLeft,
             Object* speaker = nullptr) {
        UITutorialInterface::Show(text, std::move(onNext), position, false, speaker, false);
    }
    std::function<void()> Note(const std::string& text) {
        return [this, text] { told += text; };
    }

    std::string told;
};

}  // namespace

TEST_CASE_FIXTURE(Sentences,
                  "Each sentence ends once, however it ends, and the next one may follow at once") {
    Say("one", Note("1"));
    Say("two", [this] {
        told += "2";
        Say("three", Note("3"));
    });
    CHECK(told == "1");
    Frames(20);
    CHECK(Tap("Tutorial/Panel/Next"));
    CHECK(told == "12");
    CHECK(UITutorialInterface::IsOpen());
    Say("four", Note("4"));
    CHECK(told == "123");
    UITutorialInterface::Hide(true);
    Frames(5);
    CHECK(UITutorialInterface::IsOpen());
    UITutorialInterface::Hide(false);
    CHECK(UITutorialInterface::IsOpen());
    Frames(5);
    CHECK_FALSE(UITutorialInterface::IsOpen());
    CHECK(told == "1234");
    // Nobody waits for a sentence that can't be shown.
    {
        auto ban = WindowBase::CanOpenGlobal.Subscribe([](WindowBase*) { return false; });
        Say("unheard", Note("x"));
        CHECK(std::exchange(told, "1234") == "1234x");
    }
    // Nothing follows what a load cuts short.
    Say("five", Note("5"));
    Player::Current()->Load();
    CHECK_FALSE(UITutorialInterface::IsOpen());
    CHECK(told == "1234");
}

TEST_CASE_FIXTURE(Sentences,
                  "A sentence for which nobody waits goes with the next tap on the map or the next window") {
    for (bool isPassing : {true, false}) {
        for (const char* next : {"map", "window"}) {
            CAPTURE(isPassing);
            CAPTURE(next);
            UITutorialInterface::Show("Tap the ship!", {}, Position::Bottom, isPassing, nullptr, false);
            Frames(20);
            CHECK(UITutorialInterface::IsOpen());
            if (next == std::string("map")) {
                TapAt({640, 300});
            } else {
                CHECK(Tap("Main/Bar/Right/Shop"));
            }
            CHECK(UITutorialInterface::IsOpen() == !isPassing);
            GUIManager::CloseAllWindows(false);
            Frames(60);
        }
    }
}

TEST_CASE_FIXTURE(Sentences, "The window shows who speaks, or points at them") {
    Ref<EntityBase> mill = Player::Current()->Entities->GetEntity("mill");
    const std::string text = "Welcome! Tap the bakery to see what can be baked there.";
    struct Case {
        Position position;
        Object* speaker;
        const char* name;
        bool isInWindow, hasTail;
    };
    SceneObject* model = mill->EntityData()->prefab;
    for (const Case& one : {Case{Position::TopLeft, mill, "tail_top", false, true},
                            Case{Position::Bottom, mill, "tail_bottom", false, true},
                            Case{Position::BottomRight, model, "speaker", true, false},
                            Case{Position::Top, mill, "tail_middle", false, true},
                            Case{Position::Top, nullptr, "plain", false, false}}) {
        CAPTURE(one.name);
        Say(
            text, [] {}, one.position, one.speaker);
        Frames(40);
        Picture(one.name);
        CHECK(Scenes::Find("Interface/Tutorial/Panel/Sheet/Speaker")->IsActiveInScene() == one.isInWindow);
        CHECK(Scenes::Find("Interface/Tutorial/Panel/Reach/Tail")->IsActiveInScene() == one.hasTail);
    }
    // It stays where it pointed until it opens again.
    auto left = [] { return RectangleNode::Of(Scenes::Find("Interface/Tutorial/Panel"))->ScreenRect().x; };
    CHECK(left() > 0);
    UITutorialInterface::Hide(false);
    Frames(40);
    Say(text, {}, Position::Top);
    CHECK(left() == 0);
}
