#include <SDL.h>
#include <doctest/doctest.h>

#include <functional>

#include "engine/device/Input.h"
#include "engine/interface/Button.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/FitToContent.h"
#include "engine/interface/GridLayout.h"
#include "engine/interface/HorizontalLayout.h"
#include "engine/interface/Image.h"
#include "engine/interface/InputField.h"
#include "engine/interface/Label.h"
#include "engine/interface/Layout.h"
#include "engine/interface/LayoutElement.h"
#include "engine/interface/Mask.h"
#include "engine/interface/Pointer.h"
#include "engine/interface/RepeatButton.h"
#include "engine/interface/ScrollView.h"
#include "engine/interface/VerticalLayout.h"
#include "engine/interface/WidgetGroup.h"
#include "engine/scene/Frame.h"
#include "engine/view/View.h"
#include "tests/TestScene.h"

namespace {

struct Fixture : TestScene {
    Fixture() {
        View::SetSize({1280, 720});
        Pointer::SetInput(&input);
        canvas = scene->AddObject("canvas");
        canvas->AddComponent<Canvas>();
    }
    ~Fixture() {
        Pointer::SetInput(nullptr);
        View::SetSize({1280, 720});
    }

    SceneObject* Add(const char* name, SceneObject* parent, Vector2 position, Vector2 size) {
        auto* object = Create<SceneObject>(name);
        object->SetParent(parent, Keep::Local);
        auto* rectangle = object->AddComponent<RectangleNode>();
        rectangle->ownSize = size;
        rectangle->SetOwnPosition(position);
        object->AddComponent<Image>();
        return object;
    }
    void Step() {
        input.BeginFrame(0);
        Frame::Step(1 / 60.0f);
    }
    // Positions from the top left, as they come from a mouse.
    void Do(InputKind kind, Vector2 position, const std::string& text = "") {
        input.Push({.kind = kind, .position = position, .text = text});
        Step();
    }
    void Tap(Vector2 position) {
        Do(InputKind::PointerDown, position);
        Do(InputKind::PointerUp, position);
    }

    Input input;
    SceneObject* canvas;
};

}  // namespace

TEST_CASE_FIXTURE(Fixture, "rectangles follow their anchors when the screen changes") {
    SceneObject* corner = Add("corner", canvas, {-10, -20}, {100, 50});
    auto* rectangle = RectangleNode::Of(corner);
    rectangle->anchorLow = rectangle->anchorHigh = rectangle->pivot = {1, 1};
    SceneObject* stretched = Add("stretched", canvas, {0, 0}, {-40, -20});
    RectangleNode::Of(stretched)->anchorLow = {0, 0};
    RectangleNode::Of(stretched)->anchorHigh = {1, 1};
    Step();
    CHECK(corner->Position() == Vector3(1270, 700));
    CHECK(RectangleNode::Of(stretched)->Size() == Vector2(1240, 700));
    View::SetSize({2560, 1600});
    Step();
    CHECK(corner->Position() == Vector3(2540, 1560));
    CHECK(RectangleNode::Of(stretched)->Size() == Vector2(1240, 780));

    // Who moves the object moves the rectangle: it keeps its new distance from the corner.
    corner->SetLocalPosition(corner->LocalPosition() - Vector3(30, 0));
    CHECK(rectangle->OwnPosition() == Vector2(-40, -20));
    Step();
    View::SetSize({1280, 720});
    Step();
    CHECK(corner->Position() == Vector3(1240, 700));
}

TEST_CASE_FIXTURE(Fixture, "a copy stands by its own anchors until it is moved") {
    SceneObject* row = Add("row", canvas, {0, -20}, {100, 40});
    row->GetComponent<RectangleNode>()->anchorLow.y = row->GetComponent<RectangleNode>()->anchorHigh.y = 1;
    Step();
    SceneObject* low = Add("low", canvas, {0, 0}, {200, 200});
    SceneObject* copy = row->Copy(low);
    SceneObject* moved = row->Copy(low);
    moved->SetLocalPosition({7, 0});
    Step();
    CHECK(copy->LocalPosition() == Vector3(0, 80));
    CHECK(moved->LocalPosition() == Vector3(7, 0));
}

TEST_CASE_FIXTURE(Fixture, "a tap reaches the topmost enabled widget only") {
    int taps = 0, backTaps = 0;
    Add("back", canvas, {0, 0}, {400, 400})->AddComponent<Button>()->onClick.Add(canvas, [&] { ++backTaps; });
    SceneObject* front = Add("front", canvas, {0, 0}, {100, 100});
    front->AddComponent<Button>()->onClick.Add(canvas, [&] { ++taps; });
    front->GetComponent<Image>()->color = Color::Clear();
    Step();
    Tap({640, 360});
    CHECK(taps == 1);
    CHECK(backTaps == 0);
    CHECK(Pointer::IsOverInterface());
    front->GetComponent<Image>()->SetEnabled(false);
    Tap({640, 360});
    CHECK(taps == 1);
    CHECK(backTaps == 1);
    Tap({10, 10});
    CHECK(!Pointer::IsOverInterface());
    CHECK(backTaps == 1);
}

TEST_CASE_FIXTURE(Fixture, "what fills the screen catches the mouse also in its corners") {
    int taps = 0;
    Add("all", canvas, {0, 0}, {1280, 720})->AddComponent<Button>()->onClick.Add(canvas, [&] { ++taps; });
    Step();
    for (auto [x, y] : {std::pair(0, 0), std::pair(1279, 719)}) {
        for (SDL_EventType type : {SDL_MOUSEBUTTONDOWN, SDL_MOUSEBUTTONUP}) {
            SDL_Event event{};
            event.type = type;
            event.button.button = SDL_BUTTON_LEFT;
            event.button.x = x;
            event.button.y = y;
            SDL_PushEvent(&event);
            Step();
        }
    }
    CHECK(taps == 2);
}

TEST_CASE_FIXTURE(Fixture, "a finger that rests on a repeating button taps on until it lifts") {
    int taps = 0;
    Add("more", canvas, {0, 0}, {100, 100})->AddComponent<RepeatButton>()->onClick.Add(canvas, [&] {
        ++taps;
    });
    Step();
    Tap({640, 360});
    CHECK(taps == 1);
    Do(InputKind::PointerDown, {640, 360});
    for (int i = 0; i < 60; ++i) Step();
    const int held = taps;
    CHECK(held > 5);
    Do(InputKind::PointerUp, {640, 360});
    for (int i = 0; i < 60; ++i) Step();
    CHECK(taps == held);
}

TEST_CASE_FIXTURE(Fixture, "what catches a tap") {
    int taps = 0, backTaps = 0;
    Add("back", canvas, {0, 0}, {400, 400})->AddComponent<Button>()->onClick.Add(canvas, [&] { ++backTaps; });
    SceneObject* holder = Add("holder", canvas, {0, 0}, {100, 100});
    holder->GetComponent<Image>()->SetEnabled(false);
    SceneObject* button = Add("button", holder, {40, 0}, {100, 100});
    button->AddComponent<Button>()->onClick.Add(canvas, [&] { ++taps; });
    Step();
    Vector2 spot{640 + 80, 360};
    struct Case {
        const char* what;
        std::function<void()> change;
        int taps, backTaps;
    };
    // Each keeps what the ones before it changed.
    const Case cases[] = {
        {"a button", [] {}, 1, 0},
        {"at its very edge, which leaves the finger when pressed", [&] { spot.x = 640 + 89; }, 1, 0},
        {"a disabled button still covers what is behind it",
         [&] { button->GetComponent<Button>()->SetUsable(false); }, 0, 0},
        {"a group that can't be used covers it too",
         [&] {
             button->GetComponent<Button>()->SetUsable(true);
             holder->AddComponent<WidgetGroup>()->usable = false;
         },
         0, 0},
        {"a group that lets pointers through",
         [&] { holder->GetComponent<WidgetGroup>()->catchesPointer = false; }, 0, 1},
        {"a part that its mask hides",
         [&] {
             holder->GetComponent<WidgetGroup>()->SetEnabled(false);
             holder->AddComponent<Mask>();
         },
         0, 1},
        {"a canvas of its own below the others",
         [&] {
             holder->GetComponent<Mask>()->SetEnabled(false);
             holder->AddComponent<Canvas>()->sortingOrder = -1;
         },
         0, 1},
        {"and over them", [&] { holder->GetComponent<Canvas>()->sortingOrder = 1; }, 1, 0},
        {"a disabled canvas", [&] { holder->GetComponent<Canvas>()->SetEnabled(false); }, 0, 1},
    };
    for (const Case& entry : cases) {
        CAPTURE(entry.what);
        entry.change();
        taps = backTaps = 0;
        Tap(spot);
        CHECK(taps == entry.taps);
        CHECK(backTaps == entry.backTaps);
    }
}

TEST_CASE_FIXTURE(Fixture, "what has just come takes no second tap of a double tap") {
    int taps = 0;
    Add("button", canvas, {0, 0}, {100, 100})->AddComponent<Button>()->onClick.Add(canvas, [&] { ++taps; });
    canvas->AddComponent<WidgetGroup>()->IgnoreQuickTap();
    Tap({640, 360});
    CHECK(taps == 0);
    for (int i = 0; i < 30; ++i) Step();
    Tap({640, 360});
    CHECK(taps == 1);
}

TEST_CASE_FIXTURE(Fixture, "a drag scrolls the content and taps nothing, a small slip still taps") {
    SceneObject* view = Add("view", canvas, {0, 0}, {200, 200});
    auto* scroll = view->AddComponent<ScrollView>();
    SceneObject* content = Add("content", view, {0, 0}, {200, 1000});
    scroll->content = RectangleNode::Of(content);
    scroll->content->anchorLow = scroll->content->anchorHigh = scroll->content->pivot = {0, 1};
    int taps = 0;
    content->AddComponent<Button>()->onClick.Add(canvas, [&] { ++taps; });
    Step();
    CHECK(scroll->NormalizedPosition().y == 1);
    Do(InputKind::PointerDown, {640, 400});
    Do(InputKind::PointerMove, {640, 395});
    Do(InputKind::PointerUp, {640, 395});
    CHECK(taps == 1);
    Do(InputKind::PointerDown, {640, 400});
    Do(InputKind::PointerMove, {640, 380});
    Do(InputKind::PointerMove, {640, 280});
    CHECK(scroll->content->OwnPosition().y == doctest::Approx(100));
    Do(InputKind::PointerUp, {640, 280});
    CHECK(taps == 1);
    scroll->SetNormalizedPosition({0, 0});
    CHECK(scroll->content->OwnPosition().y == doctest::Approx(800));
    Frame::Run(1);
    CHECK(scroll->NormalizedPosition().y == doctest::Approx(0));
}

TEST_CASE_FIXTURE(Fixture, "groups place their children and grow with them") {
    SceneObject* row = Add("row", canvas, {0, 0}, {500, 60});
    auto* layout = row->AddComponent<HorizontalLayout>();
    layout->spacing = 10;
    layout->padding = {5, 0, 5, 0};
    row->AddComponent<FitToContent>()->horizontal = true;
    Add("a", row, {}, {100, 40});
    SceneObject* hidden = Add("b", row, {}, {100, 40});
    SceneObject* last = Add("c", row, {}, {50, 20});
    hidden->SetActive(false);
    Step();
    CHECK(RectangleNode::Of(row)->Size() == Vector2(170, 60));
    CHECK(last->LocalPosition() == Vector3(170 / 2 - 5 - 25, 0));

    // Two rows fit, and are filled column by column.
    SceneObject* cells = Add("cells", canvas, {0, 0}, {300, 100});
    auto* grid = cells->AddComponent<GridLayout>();
    grid->cellSize = {60, 50};
    grid->isVertical = true;
    for (int cell = 0; cell < 3; ++cell) Add("cell", cells, {}, {10, 10});
    Step();
    CHECK(cells->Children()[1]->LocalPosition() == Vector3(30 - 150, -25));
    CHECK(cells->Children()[2]->LocalPosition() == Vector3(90 - 150, 25));

    // A text takes what the picture leaves, breaks into lines, and its column grows with it.
    SceneObject* column = Add("column", canvas, {0, 0}, {300, 10});
    column->AddComponent<VerticalLayout>()->expandAcross = true;
    column->AddComponent<FitToContent>()->vertical = true;
    SceneObject* line = Add("line", column, {}, {10, 10});
    line->AddComponent<HorizontalLayout>();
    line->AddComponent<FitToContent>()->vertical = true;
    Add("icon", line, {}, {60, 20});
    SceneObject* words = Add("words", line, {}, {10, 10});
    words->AddComponent<LayoutElement>()->flexible = 1;
    words->AddComponent<FitToContent>()->vertical = true;
    auto* label = words->AddComponent<Label>();
    label->text = "short";
    Step();
    CHECK(RectangleNode::Of(words)->Size().x == 240);
    float height = RectangleNode::Of(column)->Size().y;
    label->text = "long enough that it does not fit into a single line of this column";
    Layout::Rebuild(column);
    CHECK(RectangleNode::Of(column)->Size().y >= 2 * height);
}

TEST_CASE_FIXTURE(Fixture, "letters go to the field that was tapped, up to its limit") {
    SceneObject* box = Add("box", canvas, {0, 0}, {200, 50});
    auto* field = box->AddComponent<InputField>();
    field->maxCharacters = 3;
    std::string ended;
    field->onEntered.Add(field, [&](const std::string& text) { ended = text; });
    Step();
    Do(InputKind::Text, {}, "x");
    Tap({640, 360});
    Do(InputKind::Text, {}, "щука");
    CHECK(field->GetText() == "щук");
    Do(InputKind::KeyDown, {}, "Left");
    Do(InputKind::KeyDown, {}, "Backspace");
    CHECK(field->GetText() == "щк");
    CHECK(!Keys::WasPressed("Backspace"));
    // That isn't typed: it closes the window in which the field stands.
    Do(InputKind::KeyDown, {}, "Escape");
    CHECK(Keys::WasPressed("Escape"));
    Do(InputKind::KeyDown, {}, "Return");
    CHECK(ended == "щк");
    Do(InputKind::KeyDown, {}, "Return");
    CHECK(Keys::WasPressed("Return"));
    // The first letter replaces an old name, unless the player moves into it.
    field->EditAnew();
    Do(InputKind::Text, {}, "a");
    Do(InputKind::Text, {}, "b");
    CHECK(field->GetText() == "ab");
    field->EditAnew();
    Do(InputKind::KeyDown, {}, "Home");
    Do(InputKind::Text, {}, "c");
    CHECK(field->GetText() == "cab");
    Do(InputKind::KeyDown, {}, "Return");
    // A finger that only strokes the field doesn't take the keys from others.
    Do(InputKind::PointerDown, {640, 360});
    Do(InputKind::PointerMove, {10, 10});
    Do(InputKind::PointerUp, {10, 10});
    Do(InputKind::KeyDown, {}, "Escape");
    CHECK(Keys::WasPressed("Escape"));
}
