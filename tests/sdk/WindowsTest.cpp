#include <doctest/doctest.h>

#include "engine/device/Input.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/Image.h"
#include "engine/interface/Label.h"
#include "engine/interface/Pointer.h"
#include "engine/interface/ScrollView.h"
#include "engine/motion/AnimationClip.h"
#include "engine/motion/ClipPlayer.h"
#include "game/Scripts/GUI/UIEventManager.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/PooledScrollPanel.h"
#include "sdk/Scripts/GUI/WindowBackground.h"
#include "sdk/Scripts/Quests/QuestReward.h"
#include "tests/TestGame.h"
#include "tests/TestProfile.h"

namespace {

std::string calls;

class Window : public WindowBase {
public:
    bool refusesToClose = false;
    bool failsToClose = false;

protected:
    void OnOpen() override { Note("open "); }
    void OnClose() override {
        Note(GetObject()->IsActive() ? "close-seen " : "close ");
        if (failsToClose) throw std::runtime_error("on purpose");
    }
    void OnAnimatorFinish() override { Note("finish "); }
    bool TryClose() override { return !refusesToClose; }

private:
    void Note(const char* what) { calls += GetObject()->name + "-" + what; }
};
class WindowA : public Window {};
class WindowB : public Window {};
class Popup : public Window {};

struct Interface : TestProfile, TestGame {
    SceneObject* root;
    WindowBackground* back;

    Interface() {
        Classes::Add<WindowA, WindowBase>();
        Classes::Add<WindowB, WindowBase>();
        Classes::Add<Popup, WindowBase>();
        root = Create<SceneObject>("interface");
        root->AddComponent<Canvas>();
        auto* shade = Child("shade");
        shade->AddComponent<Image>();
        back = shade->AddComponent<WindowBackground>();
        back->GetObject()->SetActive(false);
    }
    SceneObject* Child(const char* name) {
        auto* object = Create<SceneObject>(name);
        object->SetParent(root, Keep::Local);
        return object;
    }
    template <class T>
    T* Add(const char* name, WindowSettings settings = WindowSettings::Normal, float hideSeconds = 0) {
        SceneObject* object = Child(name);
        object->AddComponent<Image>();
        auto* window = object->AddComponent<T>();
        window->settings = settings;
        if (hideSeconds > 0) {
            auto* clip = Create<AnimationClip>();
            clip->name = "Hide";
            clip->timeline.length = hideSeconds;
            Content::Add(clip);
            object->AddComponent<ClipPlayer>()->clips = {clip};
        }
        return window;
    }
    void Begin() {
        root->AddComponent<GUIManager>();
        Scenes::Active()->Add(root);
        Frames(10);
        calls.clear();
    }
    // The interface from back to front; the backdrop in brackets when it can be seen.
    std::string Order() {
        std::string order;
        for (const Ref<SceneObject>& child : root->Children()) {
            bool isBack = child == back->GetObject();
            if (isBack && child->IsActive() && back->GetComponent<Image>()->IsEnabled()) {
                order += back->GetComponent<Image>()->color.a > 0 ? "[dark] " : "[clear] ";
            } else if (!isBack && child->IsActive()) {
                order += child->name + " ";
            }
        }
        return order;
    }
    std::string Take() { return std::exchange(calls, ""); }
};

}  // namespace

TEST_CASE_FIXTURE(Interface, "the backdrop follows the newest window that wants one") {
    auto* a = Add<WindowA>("A");
    auto* b = Add<WindowB>("B", WindowSettings::NoCloseallOnOpen | WindowSettings::UseTransparentBack);
    Begin();
    CHECK(Order() == "");
    CHECK(a->Open());
    CHECK_FALSE(a->Open());
    CHECK(Order() == "[dark] A ");
    b->Open();
    CHECK(Order() == "A [clear] B ");
    b->Close();
    CHECK(Order() == "[dark] A ");
    CHECK(Take() == "A-open B-open B-finish B-close ");
    // Another ordinary window closes it.
    b->settings = WindowSettings::Normal;
    b->Open();
    CHECK(Order() == "[dark] B ");
    b->Close();
    Frames(20);
    CHECK(Order() == "");
}

TEST_CASE_FIXTURE(Interface, "opening and closing tell everyone in their order") {
    auto* a = Add<WindowA>("A", WindowSettings::HideMainUI);
    auto* b = Add<WindowB>("B");
    Begin();
    GUIManager::CloseAllWindowsEvent.Add(root, [] { calls += "close-all "; });
    UIEventManager::OnUIVisibilityChanged.Add(
        root, [](bool isVisible) { calls += isVisible ? "interface " : "no-interface "; });
    a->OnThisOpened.Add(root, [] { calls += "this-opened "; });
    a->OnThisClosed.Add(root, [] { calls += "this-closed "; });
    GUIManager::OnWindowOpened().Add(
        root, [](WindowBase* window) { calls += window->GetObject()->name + "-opened "; });
    GUIManager::OnWindowClosed().Add(
        root, [](WindowBase* window) { calls += window->GetObject()->name + "-closed "; });
    b->Open();
    CHECK(Take() == "close-all B-open B-opened ");
    a->Open();
    CHECK(Take() == "close-all B-finish B-close B-closed no-interface A-open this-opened A-opened ");
    a->Close();
    CHECK(Take() == "A-finish interface A-close this-closed A-closed ");
    // It isn't open, so nobody hears of this.
    a->GetObject()->SetActive(true);
    a->Close();
    CHECK_FALSE(a->GetObject()->IsActive());
    CHECK(Take() == "");
}

TEST_CASE_FIXTURE(Interface, "a tap beside the windows closes them, also on a backdrop that can't be seen") {
    auto* a = Add<WindowA>("A", WindowSettings::UseTransparentBack);
    auto* popup = Add<Popup>("P", WindowSettings::NoCloseallOnOpen);
    for (WindowBase* window : {static_cast<WindowBase*>(a), static_cast<WindowBase*>(popup)}) {
        auto* shape = RectangleNode::Of(window->GetObject());
        shape->anchorLow = shape->anchorHigh = {0.5f, 0.5f};
        shape->ownSize = {200, 200};
    }
    // All of the screen.
    RectangleNode::Of(back->GetObject());
    Begin();
    Input input;
    Pointer::SetInput(&input);
    auto tap = [&](Vector2 position) {
        input.Push({.kind = InputKind::PointerDown, .position = position});
        input.Push({.kind = InputKind::PointerUp, .position = position});
        for (int frame = 0; frame < 2; ++frame) {
            input.BeginFrame(0);
            Frames(1);
        }
    };
    Vector2 beside(20, 700), inside(640, 360);
    a->Open();
    // The second tap on the button that opened it.
    tap(beside);
    CHECK(a->IsOpened());
    Frames(40);
    CHECK(Pointer::WidgetAt(inside) == a->GetObject());
    CHECK(Order() == "[clear] A ");
    CHECK(Pointer::WidgetAt(beside) == back->GetObject());
    tap(inside);
    CHECK(a->IsOpened());
    tap(beside);
    CHECK_FALSE(a->IsOpened());
    Frames(20);
    CHECK(Pointer::WidgetAt(beside) == nullptr);

    popup->Open();
    Frames(1);
    tap(beside);
    CHECK(popup->IsOpened());
    Pointer::SetInput(nullptr);
}

TEST_CASE_FIXTURE(Interface, "a window that opens again while it hides stays") {
    auto* a = Add<WindowA>("A", WindowSettings::Normal, 0.3f);
    Begin();
    a->Open();
    a->Close();
    CHECK(Take() == "A-open A-close-seen ");
    CHECK_FALSE(a->IsOpened());
    Frames(6);
    CHECK(a->Open());
    Frames(30);
    CHECK(a->GetObject()->IsActive());
    a->Close();
    Frames(20);
    CHECK_FALSE(a->GetObject()->IsActive());
    CHECK(Take() == "A-open A-close-seen A-finish ");
}

TEST_CASE_FIXTURE(Interface, "all who may object are asked, and a refusal changes nothing") {
    auto* a = Add<WindowA>("A");
    auto* b = Add<WindowB>("B");
    Begin();
    int asked = 0;
    a->CanOpen.Add(root, [&asked](WindowBase*) { return ++asked, false; });
    a->CanOpen.Add(root, [&asked](WindowBase*) { return ++asked, true; });
    b->Open();
    CHECK_FALSE(a->Open());
    CHECK(asked == 2);
    CHECK(b->IsOpened());
    b->refusesToClose = true;
    GUIManager::CloseAllWindows(true);
    CHECK(b->IsOpened());
    b->Close(true);
    CHECK_FALSE(b->IsOpened());
}

TEST_CASE_FIXTURE(Interface, "queued windows wait for what is in their way") {
    ExpectError("on purpose");
    auto* first = Add<WindowA>("W1");
    auto* second = Add<WindowB>("W2");
    auto* popup = Add<Popup>("P", WindowSettings::Popup);
    Begin();
    popup->Open();
    GUIManager& manager = *GUIManager::Instance();
    manager.CallInQueue([] { throw std::runtime_error("on purpose"); }, {.popup = true});
    manager.OpenWindowQueued<WindowA>();
    manager.OpenWindowQueued<WindowB>({.popup = true});
    Frames(2);
    CHECK_FALSE(second->IsOpened());
    Frames(3);
    CHECK(second->IsOpened());
    CHECK_FALSE(first->IsOpened());
    second->Close();
    Frames(10);
    CHECK_FALSE(first->IsOpened());
    // Also when one behind it in the queue makes room.
    manager.CallInQueue([popup] { popup->Close(); }, {.popup = true});
    Frames(10);
    CHECK(first->IsOpened());
}

TEST_CASE_FIXTURE(Interface, "whatever fails while a window closes, the next one opens") {
    ExpectError("on purpose");
    auto* first = Add<WindowA>("W1");
    auto* second = Add<WindowB>("W2");
    Begin();
    first->Open();
    first->failsToClose = true;
    first->OnThisClosed.Add(root, [] { throw std::runtime_error("on purpose"); });
    GUIManager::Instance()->OpenWindowQueued<WindowB>();
    Frames(10);
    first->Close();
    Frames(5);
    CHECK(second->IsOpened());
}

TEST_CASE_FIXTURE(Interface, "a hidden reward leaves its place in the list empty") {
    std::vector<Ref<Label>> labels;
    std::vector<Ref<Image>> icons;
    for (int i = 0; i < 4; ++i) {
        labels.emplace_back(Child("label")->AddComponent<Label>());
        icons.emplace_back(Child("icon")->AddComponent<Image>());
    }
    Begin();
    std::vector<SharedReward> rewards;
    for (int count : {5, 6, 7}) rewards.push_back(std::make_shared<QuestReward>(0, count));
    rewards[1]->visibility = QuestRewardVisibility::Hidden;
    GUIManager::SetupRewardList(labels, icons, rewards);
    std::string shown;
    for (std::size_t i = 0; i < labels.size(); ++i) {
        bool isShown = labels[i]->GetObject()->IsActive();
        CHECK(icons[i]->GetObject()->IsActive() == isShown);
        shown += isShown ? labels[i]->text : "-";
    }
    CHECK(shown == "5-7-");
}

TEST_CASE_FIXTURE(Interface, "a long list has views only for the rows in sight") {
    SceneObject* scroller = Child("scroller");
    RectangleNode::Of(scroller)->anchorLow = RectangleNode::Of(scroller)->anchorHigh = {0.5f, 0.5f};
    RectangleNode::Of(scroller)->ownSize = {200, 260};
    auto* content = Create<SceneObject>("content");
    content->SetParent(scroller, Keep::Local);
    auto* shape = RectangleNode::Of(content);
    shape->anchorLow = {0, 1};
    shape->anchorHigh = {1, 1};
    shape->pivot = {0.5f, 1};
    shape->ownSize = {0, 0};
    auto* scroll = scroller->AddComponent<ScrollView>();
    scroll->content = shape;
    auto* row = Create<SceneObject>("row");
    row->AddComponent<RectangleNode>()->ownSize = {200, 100};
    row->AddComponent<PooledScrollPanelItem>();
    auto* panel = scroller->AddComponent<PooledScrollPanel>();
    panel->ElementPrefab = row;
    panel->IsAsset = true;
    panel->Scroller = scroll;
    Begin();
    panel->ScrollTo(0);

    std::vector<RowData> rows;
    for (int i = 0; i < 10; ++i) rows.push_back(std::make_shared<int>(i));
    std::string shown;
    std::vector<PooledScrollPanelItem*> views;
    panel->OnItemShow.Add(root, [&](PooledScrollPanelItem* view) {
        shown += std::to_string(*std::static_pointer_cast<int>(view->Data())) + " ";
        views.push_back(view);
    });
    panel->Set(rows, true);
    CHECK(shown == "0 1 2 ");
    Frames(1);
    scroll->SetNormalizedPosition({0, 0.8f});
    Frames(1);
    CHECK(shown == "0 1 2 3 4 ");
    // Row 3 took the view of row 0.
    CHECK(views[3] == views[0]);
    CHECK(content->ChildCount() == 4);
    // Row 0 goes; what was row 1 leaves the sight, and the new row 4 comes.
    panel->Remove(rows[0]);
    CHECK(shown == "0 1 2 3 4 5 ");
    CHECK(content->ChildCount() == 4);
    int inUse = 0;
    for (const Ref<SceneObject>& child : content->Children()) inUse += child->IsActive();
    CHECK(inUse == 4);
    // The rows behind the gap have closed it.
    for (int i = 1; i <= 4; ++i) {
        auto* view =
            panel->Find([&](const RowData& data) { return data == rows[std::size_t(i + 1)]; }, false);
        REQUIRE(view);
        CHECK(view->GetComponent<RectangleNode>()->OwnPosition().y == -100 * i - 50);
    }
    CHECK(panel->Find([&](const RowData& data) { return data == rows[9]; }, false) == nullptr);
    CHECK(panel->Find([&](const RowData& data) { return data == rows[9]; }, true) != nullptr);
    // Twice to the same row: the second time nothing moves, and the rows in sight stay.
    for (int i = 0; i < 2; ++i) {
        panel->ScrollTo(5);
        Frames(1);
        for (int row : {6, 7, 8})
            CHECK(panel->Find([&](const RowData& data) { return data == rows[std::size_t(row)]; }, false));
    }
    // A list that fits shows all its rows, wherever it is asked to begin.
    panel->Set({rows[0], rows[1]}, true);
    Frames(1);
    panel->ScrollTo(1);
    Frames(30);
    CHECK(panel->Find([&](const RowData& data) { return data == rows[0]; }, false));
    panel->Clear();
    panel->ScrollTo(0);
    CHECK(panel->Count() == 0);
    // One after another, also when the list was hidden meanwhile.
    panel->ShowTimeout = 0.1f;
    shown.clear();
    panel->Set(rows, true);
    CHECK(shown == "0 ");
    scroller->SetActive(false);
    Frames(20);
    scroller->SetActive(true);
    Frames(20);
    CHECK(shown == "0 1 2 ");
    DestroyNow(row);
}
