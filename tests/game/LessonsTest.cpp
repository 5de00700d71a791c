#include <doctest/doctest.h>

#include "engine/content/Content.h"
#include "engine/interface/Button.h"
#include "engine/interface/Image.h"
#include "engine/interface/Label.h"
#include "engine/motion/Animator.h"
#include "engine/motion/AnimatorController.h"
#include "game/Scripts/GUI/FloatingElement.h"
#include "game/Scripts/GUI/FloatingGUI.h"
#include "game/Scripts/GUI/Windows/Production/UIFactory.h"
#include "game/Scripts/GUI/Windows/Production/UIFeedAnimalInterface.h"
#include "game/Scripts/GUI/Windows/Progress/UITraningAnimation.h"
#include "game/Scripts/Mine/UIMine.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Scripts/Bubbles/BubbleDialog.h"
#include "sdk/Scripts/Entities/Behaviours/EntityYard.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/UIDialog.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Networking/ServerDataTransfer.h"
#include "sdk/Scripts/Tutorial/Stages/Complex/TutorialPrefabJobStart.h"
#include "sdk/Scripts/Tutorial/Stages/Misc/TutorialActionPause.h"
#include "sdk/Scripts/User/Players.h"
#include "sdk/Scripts/User/ProfileSlots.h"
#include "tests/game/TestTown.h"

namespace {

// A player who looks at nothing but the pointers.
struct Pupil : TestTown {
    explicit Pupil(bool isNew = false) : TestTown({1280, 720}, isNew) {}

    static const EntityData* Row(const char* name) { return EntityDatabase::instance()->Item(name); }
    static EntitiesController& Town() { return *Player::Current()->Entities; }
    int Count(const char* name) { return int(Town().GetEntities(Row(name)).size()); }
    FloatingElement* Shown() {
        for (const Ref<Tutorial>& tutorial : Tutorials::Active) {
            FloatingElement* pointer = FloatingGUI::Get(tutorial.Get());
            if (pointer && pointer->GetObject()->IsActiveInScene()) return pointer;
        }
        return lesson ? FloatingGUI::Get(lesson.Get()) : nullptr;
    }
    Vector2 PlaceOf(SceneObject* target) {
        if (!target->GetComponent<RectangleNode>()) return OnScreen(target->Position() + Vector3(0, 0.4f, 0));
        return MiddleOf(target);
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
    // An arrow asks for a tap, a hand for a drag; or the player lets go too early.
    void FollowPointer(bool isHalfway = false) {
        FloatingElement* pointer = Shown();
        REQUIRE(pointer);
        Vector2 from = PlaceOf(pointer->Target());
        SceneObject* last = pointer->GetTarget(pointer->TargetCount() - 1).Target;
        if (last == pointer->Target()) {
            TapAt(from);
        } else {
            Drag(from, isHalfway ? from + Vector2(8, 8) : PlaceOf(last));
        }
    }
    void CheckNothingIsLeft() {
        CHECK(GameCamera::GetRestrictions() == MapRestrictions::None);
        CHECK(GameCamera::AllowedEntities().empty());
        CHECK(GameCamera::AllowedUI().empty());
        CHECK_FALSE(Shown());
        CHECK_FALSE(UITutorialInterface::IsOpen());
    }

    // One that is written here; others are in the town.
    Ref<TutorialBase> lesson;
};

struct Newcomer : Pupil {
    Newcomer() : Pupil(true) {}

    bool IsLed() {
        return std::ranges::any_of(Tutorials::Active,
                                   [](const auto& tutorial) { return !tutorial->IsWeak(); });
    }
    // To the end of the lesson, or for so many steps. What the wrong turn does must not matter.
    void Learn(const std::function<void()>& wrongTurn = {}, int steps = 60) {
        for (int step = 0; step < steps && IsLed(); ++step) {
            Frames(90);
            Picture(picture + std::to_string(10 + step));
            if (Shown()) {
                if (wrongTurn) wrongTurn();
                Frames(60);
                if (Shown()) FollowPointer();
            } else {
                Tap("Tutorial/Panel/Next");
            }
        }
        CHECK(IsLed() == (steps < 60));
    }

    // Of all lessons only this one is left.
    void Skip(const std::string& wanted) {
        for (const Ref<Tutorial>& tutorial : std::vector(Tutorials::Active)) {
            if (tutorial->SavegameKey != wanted) tutorial->Stop();
        }
        SkipQuests();
        UITutorialInterface::Hide(false);
        Frames(120);
    }

    std::string picture = "lesson_";
};

}  // namespace

TEST_CASE_FIXTURE(Newcomer, "A newcomer is led to a first house and a first loaf") {
    int houses = Count("house_1");
    // Who is called away meanwhile begins again, in the town as it was.
    Learn({}, 8);
    CHECK(Count("house_1") == houses + 1);
    Restart(60);
    CHECK(Count("house_1") == houses);
    CHECK(Items().Coins()->Count == 600);
    Learn();
    CheckNothingIsLeft();
    Frames(200);
    Picture("lesson_end");
    CHECK(Count("house_1") == houses + 1);
    CHECK(Items().ItemCount("bread") == 1);
    CHECK(Player::Current()->level() == 2);
    Restart(60);
    CHECK_FALSE(IsLed());
    CHECK(Count("house_1") == houses + 1);
}

TEST_CASE_FIXTURE(Newcomer, "Whoever takes a wrong turn at each step arrives, too") {
    int houses = Count("house_1");
    picture = "turn_";
    int turn = 0;
    Learn([&] {
        switch (turn++ % 4) {
            case 0:
                return FollowPointer(true);
            case 1:
                return PressKey("Escape");
            case 2:
                return Drag({700, 400}, {500, 300});
            default:
                return TapAt({60, 660});
        }
    });
    CheckNothingIsLeft();
    CHECK(Count("house_1") == houses + 1);
    CHECK(Items().ItemCount("bread") == 1);
}

TEST_CASE_FIXTURE(Newcomer,
                  "A lost sheep comes with the third level, waits for the player and leaves a gift") {
    Skip("lost_sheep");
    Items().AddItem(Stack("experience", 80), nullptr, StatisticTag::DEBUG);
    Frames(300);
    CHECK(Count("lost_sheep") == 0);
    CHECK(Tap("LevelUp/Take"));
    // Who follows the hint of a window isn't called away.
    Frames(180);
    CHECK(Tap("Main/Bar/Right/Shop"));
    Frames(240);
    CHECK(Tap("Shop/Close"));
    Frames(300);
    CHECK(Count("lost_sheep") == 0);
    Frames(600);
    Picture("sheep_waits");
    REQUIRE(Shown());
    REQUIRE(BubbleDialog::Opened.size() == 1);
    // Meanwhile he may do as he likes. Whoever is called away finds the same sheep again.
    CHECK(GameCamera::GetRestrictions() == MapRestrictions::None);
    Player::Current()->Save();
    Restart(60);
    Frames(700);
    CHECK(BubbleDialog::Opened.empty());
    CHECK(Tap("Daily/Taking/Take"));
    Frames(600);
    int coins = Items().Coins()->Count;
    CHECK(BubbleDialog::Opened.size() == 1);
    CHECK(Player::Current()->level() == 3);
    CHECK(Count("lost_sheep") == 1);
    REQUIRE(Shown());
    FollowPointer();
    // It has said what it wanted, and nothing hides its joy: the chest of the day waits.
    Frames(60);
    CHECK(Count("lost_sheep") == 1);
    CHECK(BubbleDialog::Opened.empty());
    CHECK_FALSE(GUIManager::AnyWindowsOpened(false, false));
    Frames(300);
    CheckNothingIsLeft();
    CHECK(Count("lost_sheep") == 0);
    CHECK(Items().Coins()->Count == coins + 50);
    Restart(60);
    Frames(120);
    CHECK(Count("lost_sheep") == 0);
}

TEST_CASE_FIXTURE(Newcomer, "A lost sheep waits during a visit, and pays once") {
    Skip("lost_sheep");
    Items().AddItem(Stack("experience", 80), nullptr, StatisticTag::DEBUG);
    Frames(300);
    CHECK(Tap("LevelUp/Take"));
    // It leads nobody away from his work, or from under his finger.
    Frames(400);
    REQUIRE(GUIManager::GetWindow<UIFactory>()->Open(Town().GetEntity("bakery")));
    Frames(600);
    CHECK_FALSE(Shown());
    GUIManager::CloseAllWindows(true);
    Press({640, 360});
    Frames(30);
    CHECK_FALSE(Shown());
    Move({700, 360});
    Release({700, 360});
    Frames(60);
    REQUIRE(Shown());
    Player::Current()->Save();
    ServerDataTransfer::SaveDataOnPref("42", Player::param(), "42");
    Players::LoadFriend("42");
    Frames(120);
    CHECK_FALSE(Shown());
    Players::ReturnHome();
    Frames(400);
    CHECK(Tap("Daily/Taking/Take"));
    Frames(600);
    Player::Current()->Save();
    CHECK(Count("lost_sheep") == 1);
    int coins = Items().Coins()->Count;
    FollowPointer();
    Frames(60);
    CHECK(Items().Coins()->Count == coins + 50);
    // Whoever leaves now finds it once more, and hasn't been paid.
    Player::Current()->Save();
    Restart(60);
    Frames(900);
    CHECK(Items().Coins()->Count == coins);
    REQUIRE(Shown());
    FollowPointer();
    Frames(400);
    Restart(60);
    CHECK(Items().Coins()->Count == coins + 50);
    CHECK(Count("lost_sheep") == 0);
}

TEST_CASE_FIXTURE(Newcomer, "How to feed hens is shown before the first meal, which waits behind it") {
    Skip("feeding");
    Player::Current()->SetLevel(2);
    auto* yard = Town().GetEntity<EntityYard>().Get();
    GameCamera::instance()->ShowInstant(yard->ViewObjectWorldPosition());
    Frames(60);
    TapAt(OnScreen(yard->ViewObjectWorldPosition()));
    Frames(400);
    REQUIRE(GUIManager::GetOpened<UITraningAnimation>());
    CHECK(Tap("HowTo/Ok"));
    Frames(60);
    CHECK(GUIManager::GetOpened<UIFeedAnimalInterface>());
}

TEST_CASE_FIXTURE(Newcomer, "Where a harvest begins is shown once, when the first field is ripe") {
    Skip("harvest");
    Player::Current()->SetLevel(2);
    for (bool isFirst : {true, false}) {
        CAPTURE(isFirst);
        auto queue = Town().GetEntities(Row("field")).back()->GetData<ComponentJobQueueData>();
        queue->AddJob(ItemDatabase::instance()->Item("wheat"));
        Frames(120);
        CHECK_FALSE(GUIManager::GetOpened<UITraningAnimation>());
        // Whoever is moving a house has his hands full.
        Vector2 house = OnScreen(Town().GetEntityByID(43)->ViewObjectWorldPosition());
        Press(house);
        Frames(80);
        REQUIRE(Map::IsDragging());
        queue->DoCurrentJob();
        Frames(200);
        CHECK_FALSE(GUIManager::GetOpened<UITraningAnimation>());
        Release(house);
        PressKey("Escape");
        Frames(400);
        CHECK((GUIManager::GetOpened<UITraningAnimation>() != nullptr) == isFirst);
        if (isFirst) CHECK(Tap("HowTo/Ok"));
        queue->ClaimDropAll();
        Restart(60);
    }
}

TEST_CASE_FIXTURE(Newcomer, "Whoever has harvested before the lesson could begin doesn't need it") {
    Skip("harvest");
    Player::Current()->SetLevel(2);
    auto queue = Town().GetEntities(Row("field")).back()->GetData<ComponentJobQueueData>();
    for (bool isFirst : {true, false}) {
        CAPTURE(isFirst);
        if (isFirst) GUIManager::OpenWindow<UIMine>(Town().GetEntityByID(651).Get());
        queue->AddJob(ItemDatabase::instance()->Item("wheat"));
        queue->DoCurrentJob();
        Frames(60);
        if (isFirst) queue->ClaimDropAll();
        GUIManager::CloseAllWindows(true);
        Frames(400);
        CHECK_FALSE(GUIManager::GetOpened<UITraningAnimation>());
    }
}

TEST_CASE_FIXTURE(Newcomer, "Whoever opens the mine is shown its tools until he uses one") {
    Skip("mine_tools");
    CHECK_FALSE(Shown());
    for (int visit = 0; visit < 2; ++visit) {
        GUIManager::OpenWindow<UIMine>(Town().GetEntityByID(651).Get());
        Frames(60);
        CHECK(Shown());
        Picture("mine_tools");
        if (visit > 0) break;
        GUIManager::CloseAllWindows(true);
        Frames(60);
        CHECK_FALSE(Shown());
    }
    CHECK_FALSE(IsLed());
    SceneObject* tool = Scenes::Find("Interface/Mine/Tools")->GetChild(0);
    // Some of the ground is too hard, but never all of it.
    for (int x = 0; x < 7 && !Tutorials::Active.empty(); ++x)
        Drag(PlaceOf(tool), PlaceOf(GUIManager::GetWindow<UIMine>()->GetTile(x, 0)->GetObject()));
    CHECK(Tutorials::Active.empty());
    CheckNothingIsLeft();
}

TEST_CASE_FIXTURE(Pupil, "Of three bakeries one must bake; whoever doesn't let it is told once") {
    for (const Vector3& place : {Vector3(4, 0, 12), Vector3(20, 0, 20)}) {
        EntityBase::Create(Row("bakery"), place)->ViewObjectCreate();
    }
    Items().RemoveItem(Stack("flour", 1), nullptr, StatisticTag::DEBUG);
    lesson = Scenes::Active()->AddObject("Lesson")->AddComponent<TutorialBase>();
    auto* bake = lesson->GetObject()->AddComponent<TutorialPrefabJobStart>();
    bake->Item = ItemDatabase::instance()->Item("bread");
    bake->AddLacking = true;
    bake->OneIsEnough = false;
    bake->RequiredActions = 1;
    bake->TextFail = StringLocale("lesson_bread_again");
    auto* pause = lesson->GetObject()->AddComponent<TutorialActionPause>();
    lesson->Stages = {bake, pause};
    lesson->RefreshLinks();
    std::string told;
    Subscription fail = TutorialPrefabJobAction::TutorialJobActionFail.Subscribe(
        [&](const std::string& name) { told += name + " failed; "; });
    Subscription success =
        TutorialPrefabJobAction::TutorialJobActionSuccess.Subscribe([&](const std::string& name, int left) {
            told += name + " done, " + std::to_string(left) + " left";
        });
    // Those that are called by now are the ones that don't work yet.
    lesson->Begin();
    for (EntityBase* bakery : Town().GetEntities(Row("bakery"))) lesson->Targets().emplace_back(bakery);
    lesson->StateChange(bake);
    CHECK(Items().ItemCount("flour") == 6);
    CHECK(bake->Item->GetRecipe()->Components.front()->Count == 2);
    Frames(90);
    FollowPointer();
    Frames(60);
    SUBCASE("at once") {}
    SUBCASE("after closing the window") {
        GUIManager::CloseAllWindows(true);
        CHECK(told == "Less_JobStart failed; ");
    }
    SUBCASE("after putting the recipe back") {
        FollowPointer(true);
        CHECK(told == "Less_JobStart failed; ");
    }
    if (!told.empty()) {
        CHECK(UITutorialInterface::IsOpen());
        CHECK_FALSE(GUIManager::GetOpened<UIFactory>());
        Frames(90);
        FollowPointer();
        Frames(60);
        told.clear();
    }
    FollowPointer();
    CHECK(told == "Less_JobStart done, 2 left");
    CHECK(lesson->currentStage() == pause);
    CHECK(lesson->Targets().size() == 3);
    CHECK(bake->Stages.empty());
    Frames(90);
    CheckNothingIsLeft();
}

TEST_CASE_FIXTURE(Pupil, "A training animation can be closed once it has shown enough") {
    SceneObject* object = Create<SceneObject>("Training");
    object->SetActive(false);
    auto child = [object](const char* name) {
        SceneObject* made = Create<SceneObject>(name);
        made->SetParent(object, Keep::Local);
        return made;
    };
    auto* window = object->AddComponent<UITraningAnimation>();
    SceneObject* ok = child("Ok");
    ok->AddComponent<Image>();
    window->OkButton = ok->AddComponent<Button>();
    window->titleText = child("Title")->AddComponent<Label>();
    window->animatorList.resize(2);
    auto* scene = child("Scene")->AddComponent<Animator>();
    scene->SetController(Content::Find<AnimatorController>("person"));
    // It lasts 2 seconds.
    window->animatorList[1] = {TraningAnimationEnum::SowFields, scene, "Idle"};
    object->SetParent(Scenes::Find("Interface"), Keep::Local);
    object->SetActive(true);

    auto closesAfter = [&](int frames) {
        Frames(frames);
        window->Close();
        return !window->IsOpened();
    };
    window->PlayAnim(TraningAnimationEnum::SowFields, false);
    CHECK(window->titleText->text == "How to sow");
    CHECK_FALSE(closesAfter(40));
    CHECK(closesAfter(20));
    window->PlayAnim(TraningAnimationEnum::SowFields, true);
    CHECK(closesAfter(0));
    window->PlayAnim(TraningAnimationEnum::FieldLogic, false);
    CHECK(closesAfter(0));
    CheckNothingIsLeft();
}

TEST_CASE("who has lost the town is asked what to do, not greeted") {
    Pupil town;
    Player::Current()->Save();
    for (int slot = 0; slot < Player::SavesCount; ++slot)
        Preferences::SetText(ProfileSlots::Key(slot), "damaged");
    town.ExpectError("");
    Player::Current()->Load();
    town.Frames(300);
    CHECK(!Player::Current()->Loaded());
    CHECK(GUIManager::IsWindowOpened<UIDialog>());
    CHECK(!UITutorialInterface::IsOpen());
    town.Picture("lost_town");
}

TEST_CASE("A sentence's button means itself from the start, whatever it hides") {
    TestTown town;
    int answers = 0, mapTaps = 0;
    Subscription tapped = GameCamera::OnClick.Subscribe([&](SceneObject*) { ++mapTaps; });
    UITutorialInterface::Show(
        "Look!", [&] { ++answers; }, UITutorialInterface::TutorialPosition::TopRight, false, nullptr, true);
    town.Frames(40);
    CHECK(town.Tap("Tutorial/Panel/Next"));
    town.Frames(30);
    CHECK(answers == 1);
    CHECK(mapTaps == 0);
}
