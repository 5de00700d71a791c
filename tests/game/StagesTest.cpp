#include <doctest/doctest.h>

#include "game/Scripts/GUI/Windows/Achievements/UIAchievementInterface.h"
#include "game/Scripts/GUI/Windows/Production/UIFactory.h"
#include "game/Scripts/Town/Vehicles/BezierPath.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Scripts/Entities/Components/ComponentJobQueueData.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/GUI/UIDialog.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Map/GraphNode.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Tutorial/DynamicTarget.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionAchievementSelect.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionBlockWindow.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionCtrl.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionDestroy.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionExecute.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionExecuteOnEnd.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionGiveExp.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionGiveItem.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionJobAdd.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionMove.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionMovePath.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionSaveAllow.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionSetPosition.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionSetTarget.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionSetTargetDynamic.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionSpawn.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionTargetsStore.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionWait.h"
#include "sdk/Scripts/Tutorial/Stages/Complex/TutorialPrefabJobStart.h"
#include "sdk/Scripts/Tutorial/Stages/Conditions/TutorialConditionEntityCollected.h"
#include "sdk/Scripts/Tutorial/Stages/Conditions/TutorialConditionEntityDestroyed.h"
#include "sdk/Scripts/Tutorial/Stages/Conditions/TutorialConditionEvent.h"
#include "sdk/Scripts/Tutorial/Stages/Conditions/TutorialConditionJobCheck.h"
#include "sdk/Scripts/Tutorial/Stages/Conditions/TutorialConditionOnLevel.h"
#include "sdk/Scripts/Tutorial/Stages/Conditions/TutorialConditionsOnItemCollected.h"
#include "sdk/Scripts/Tutorial/Stages/Misc/TutorialActionPause.h"
#include "sdk/Scripts/Tutorial/Stages/Misc/TutorialStageClickEntity.h"
#include "sdk/Scripts/Tutorial/Tutorial.h"
#include "sdk/Scripts/Units/Unit.h"
#include "sdk/Scripts/User/PlayerExperience.h"
#include "tests/game/TestTown.h"

namespace {

// Lessons that are written stage by stage. Each ends with a pause, so that its targets can be looked at.
struct Stages : TestTown {
    TutorialBase* MakeLesson() { return Scenes::Active()->AddObject("Lesson")->AddComponent<TutorialBase>(); }
    template <class Stage>
    Stage* Add(TutorialBase* lesson) {
        auto* stage = lesson->GetObject()->AddComponent<Stage>();
        lesson->Stages.push_back(stage);
        lesson->RefreshLinks();
        return stage;
    }
    template <class Stage>
    Stage* Add() {
        return Add<Stage>(lesson);
    }
    std::uint16_t Row(const char* name) { return std::uint16_t(EntityDatabase::instance()->Item(name)->id); }
    TutorialActionSetTarget* Select(const std::vector<std::uint16_t>& rows) {
        auto* select = Add<TutorialActionSetTarget>();
        select->Data = rows;
        return select;
    }
    void Play() {
        pause = Add<TutorialActionPause>();
        lesson->Begin();
    }
    std::string Targets() {
        std::string names;
        for (const Ref<EntityBase>& target : lesson->Targets())
            names += (target ? target->name() : "gone") + " ";
        return names;
    }
    EntitiesController& Town() { return *Player::Current()->Entities; }
    bool CanSave() {
        bool canSave = true;
        Player::CanSave(canSave);
        return canSave;
    }

    Ref<TutorialBase> lesson = MakeLesson();
    Ref<TutorialActionPause> pause;
};

}  // namespace

TEST_CASE_FIXTURE(Stages, "Targets follow the town until the lesson ends") {
    Select({Row("mill"), Row("bakery")})->AutoUpdate = true;
    Play();
    CHECK(Targets() == "mill bakery ");
    Town().GetEntity("mill")->Destroy(false, true);
    CHECK(Targets() == "bakery ");
    EntityBase* mill = EntityBase::Create(EntityDatabase::instance()->Item("mill"), {2, 0, 2});
    CHECK(Targets() == "mill bakery ");
    // A lesson that is asked to begin again refuses, and goes on as it was.
    lesson->Begin();
    mill->Destroy(false, true);
    CHECK(Targets() == "bakery ");
    lesson->Stop();
    Town().GetEntity("bakery")->Destroy(false, true);
    CHECK(Targets() == "gone ");
}

TEST_CASE_FIXTURE(Stages, "A later choice of targets ends the updates of an earlier one") {
    Select({Row("mill")})->AutoUpdate = true;
    Select({Row("bakery")});
    Play();
    EntityBase::Create(EntityDatabase::instance()->Item("mill"), {2, 0, 2});
    CHECK(Targets() == "bakery ");
}

TEST_CASE_FIXTURE(Stages, "Targets are put in order, aside, and taken up again") {
    using Order = TutorialActionSetTarget::OrderType;
    const std::vector<std::uint16_t> rows{Row("mill"), Row("bakery"), Row("town_hall")};
    TutorialBase::EntityList list;
    auto sorted = [&](Order order, std::size_t count = 3) {
        TutorialActionSetTarget::GetTargets(list, TutorialActionSetTarget::SortType::ByEntity, order,
                                            {rows.begin(), rows.begin() + std::ptrdiff_t(count)});
        std::string names;
        for (const Ref<EntityBase>& entity : list) names += entity->name() + " ";
        return names;
    };
    CHECK(sorted(Order::LeftToRight) == "mill bakery town_hall ");
    CHECK(sorted(Order::RightToLeft) == "town_hall bakery mill ");
    CHECK(sorted(Order::Reversed) == "town_hall bakery mill ");
    CHECK(sorted(Order::Random, 2) == "mill bakery ");

    using Action = TutorialActionTargetsStore::StoreAction;
    Select(rows);
    for (Action action : {Action::Replace, Action::Clear, Action::Replace}) {
        auto* store = Add<TutorialActionTargetsStore>();
        store->Slot = 2;
        store->Action = action;
    }
    Select({});
    auto* load = Add<TutorialActionTargetsStore>();
    load->Slot = 2;
    load->Action = Action::Load;
    Play();
    CHECK(Targets() == "mill bakery town_hall ");
    // The store of a lesson ends with it.
    lesson->Stop();
    lesson->Stages = {load, pause};
    lesson->Begin();
    CHECK(Targets() == "");
}

TEST_CASE_FIXTURE(Stages, "A marker is waited for, followed and forgotten when it goes") {
    auto* dynamic = Add<TutorialActionSetTargetDynamic>();
    dynamic->AutoUpdate = true;
    Play();
    CHECK(lesson->currentStage() == dynamic);
    SceneObject* object = Scenes::Active()->AddObject("Marked");
    object->AddComponent<DynamicTarget>();
    CHECK(lesson->currentStage() == pause);
    REQUIRE(lesson->UITargets().size() == 1);
    CHECK(lesson->UITargets()[0] == object);
    object->SetActive(false);
    CHECK(lesson->UITargets().empty());
    object->SetActive(true);
    CHECK(lesson->UITargets().size() == 1);
    lesson->Stop();
    object->SetActive(false);
    CHECK(lesson->UITargets().size() == 1);
}

TEST_CASE_FIXTURE(Stages, "What a stage destroys is what it found, whatever is chosen meanwhile") {
    Select({Row("mill")});
    auto* destroy = Add<TutorialActionDestroy>();
    destroy->UsePuffEffect = true;
    Select({Row("bakery")});
    Play();
    Frames(90);
    CHECK_FALSE(Town().GetEntity("mill"));
    CHECK(Town().GetEntity("bakery"));
}

TEST_CASE_FIXTURE(Stages, "Buildings come, stay and move with the cells that they take") {
    const EntityData* row = EntityDatabase::instance()->Item("mill");
    EntityBase* old = Town().GetEntity(row);
    Vector3 before = old->ViewObjectWorldPosition();
    auto standingAt = [](const Vector3& place) {
        MapObject* object = Map::GetNode(int(place.x), int(place.z))->mapObject;
        return object ? object->Entity() : nullptr;
    };
    CHECK(standingAt(before) == old);
    auto* spawn = Add<TutorialActionSpawn>();
    spawn->Entity = row;
    spawn->SetTarget = true;
    spawn->Position = {16, 0, 7};
    spawn->Count = 2;
    auto* move = Add<TutorialActionSetPosition>();
    move->FirstEntityAsRoot = true;
    move->Position = {-11, 0, 11};
    Play();
    Frames(20);
    REQUIRE(Town().GetEntities(row).size() == 2);
    CHECK(lesson->Targets()[1] == old);
    CHECK(standingAt(before) == nullptr);
    CHECK(standingAt({5, 0, 18}) == old);
    CHECK(standingAt({16, 0, 7}) == lesson->Targets()[0]);
}

TEST_CASE_FIXTURE(Stages,
                  "Experience is given up to a share of the level, and no more is taken than there is") {
    PlayerItems& items = Items();
    // In double precision a half would come out lower.
    PlayerExperience::instance()->levels[0].experience = 90;
    items.AddItem(items.Experience()->id(), 10, nullptr, StatisticTag::DEBUG);
    auto* exp = Add<TutorialActionGiveExp>();
    exp->GiveType = TutorialActionGiveExp::Type::ToPercentage;
    exp->GiveExp = 35;
    exp->WaitForAnim = false;
    auto* take = Add<TutorialActionGiveItem>();
    take->AddMode = false;
    take->Items = {Stack("wheat", 100'000), nullptr};
    Play();
    CHECK(items.Experience()->Count == 32);
    CHECK(items.ItemCount("wheat") == 0);
}

TEST_CASE_FIXTURE(Stages, "Workshops get a job, and conditions see that it is done") {
    Select({Row("mill")});
    auto* add = Add<TutorialActionJobAdd>();
    add->Job = Stack("flour", 1)->Data();
    add->InstantFinished = false;
    auto* working = Add<TutorialConditionJobCheck>();
    auto* ready = Add<TutorialConditionJobCheck>();
    ready->GotJob = TutorialConditionJobCheck::CheckType::No;
    ready->GotDrop = TutorialConditionJobCheck::CheckType::Yes;
    Play();
    CHECK(working->IsComplete());
    CHECK(lesson->currentStage() == ready);
    Town().GetEntity("mill")->GetData<ComponentJobQueueData>()->DoCurrentJob();
    CHECK(lesson->currentStage() == pause);
}

TEST_CASE_FIXTURE(Stages, "Any named event can be waited for, on one target or on all of them") {
    using Type = TutorialConditionEvent::EventType;
    Select({Row("mill"), Row("bakery")});
    TutorialConditionEvent* events[2];
    for (TutorialConditionEvent*& event : events) {
        event = Add<TutorialConditionEvent>();
        CHECK(Content::ReadFields(*event, "TargetType ComponentJobQueueData\nEventName OnProduceBegin",
                                  "event"));
    }
    events[0]->Type = Type::AnyTarget;
    events[1]->Type = Type::AllTargets;
    auto* saved = Add<TutorialConditionEvent>();
    saved->TargetType = ClassInfo::Of<Player>();
    saved->EventName = "OnSaved";
    auto* unknown = Add<TutorialConditionEvent>();
    unknown->TargetType = ClassInfo::Of<Player>();
    unknown->EventName = "OnNothing";
    Play();
    auto work = [&](const char* name) {
        Town().GetEntity(name)->GetData<ComponentJobQueueData>()->AddJob(5);
    };
    CHECK(lesson->currentStage() == events[0]);
    work("bakery");
    CHECK(lesson->currentStage() == events[1]);
    Town().GetEntity("bakery")->GetData<ComponentJobQueueData>()->ClearJobs();
    work("bakery");
    CHECK(lesson->currentStage() == events[1]);
    work("mill");
    CHECK(lesson->currentStage() == saved);
    ExpectError("Event not found!");
    Player::Current()->Save();
    CHECK(lesson->currentStage() == pause);
}

TEST_CASE_FIXTURE(Stages,
                  "What a lesson forbids, and what it leaves to another one, ends with it however it ends") {
    auto* after = Scenes::Active()->AddObject("After")->AddComponent<Tutorial>();
    auto* rest = Add<TutorialActionPause>(after);
    Add<TutorialActionSaveAllow>();
    auto* block = Add<TutorialActionBlockWindow>();
    block->Types = {ClassInfo::Of<UIDialog>()};
    Add<TutorialActionExecuteOnEnd>()->Actions = after;
    Add<TutorialActionWait>()->Seconds = 0.5f;
    Play();
    CHECK_FALSE(CanSave());
    CHECK_FALSE(WindowBase::Open<UIDialog>()->IsOpened());
    lesson->Stop();
    CHECK(WindowBase::Open<UIDialog>()->IsOpened());
    CHECK(after->currentStage() == rest);
    after->Stop();
    CHECK(CanSave());
    // A wait that was cut short doesn't end later.
    Frames(60);
    CHECK_FALSE(lesson->IsPlaying());

    // A load has no sequel.
    lesson->Begin();
    Player::Current()->LoadingPhase = Player::LoadPhase::BeforeLoad;
    lesson->Stop();
    CHECK_FALSE(after->IsPlaying());
}

TEST_CASE_FIXTURE(Stages, "While a lesson restricts the player, its present targets stay within reach") {
    Select({Row("mill")});
    Add<TutorialActionCtrl>();
    Select({Row("bakery")});
    Play();
    CHECK(GameCamera::IsRestricted(GameCamera::Restrictions::Everything));
    REQUIRE(GameCamera::AllowedEntities().size() == 1);
    CHECK(GameCamera::AllowedEntities()[0]->name() == "bakery");
    lesson->Stop();
    CHECK_FALSE(GameCamera::IsRestricted(GameCamera::Restrictions::Clicks));
    CHECK(GameCamera::AllowedEntities().empty());
}

TEST_CASE_FIXTURE(Stages, "A lesson that sends somebody on their way goes on when they arrive") {
    Unit* walker = Scenes::Active()->AddObject("Walker")->AddComponent<Unit>();
    SceneObject* object = walker->GetObject();
    walker->MoveAround({}, {1, 1});
    Add<TutorialActionExecute>()->Action = [&] { lesson->UITargets().emplace_back(object); };
    auto* move = Add<TutorialActionMove>();
    move->Target = {3, 0, 0};
    auto* path = Add<TutorialActionMovePath>();
    path->Path = Scenes::Active()->AddObject("Path")->AddComponent<BezierPath>();
    for (float x : {3.0f, 5.0f, 7.0f}) {
        path->Path->nodes.emplace_back(Scenes::Active()->AddObject("Node"));
        path->Path->nodes.back()->SetPosition({x, 0, 0});
    }
    Play();
    Frames(60);
    CHECK(move->IsPlaying());
    Frames(120);
    CHECK(path->IsPlaying());
    // The leg into the last node doesn't count, so it takes two seconds.
    Frames(150);
    CHECK(pause->IsPlaying());
    CHECK(Vector3::Distance(object->Position(), {7, 0, 0}) < 0.01f);
}

TEST_CASE_FIXTURE(Stages, "Nothing is expected of a target that is gone") {
    Select({Row("mill"), Row("bakery")});
    bool isOtherDone = false;
    SUBCASE("neither a tap") {
        Add<TutorialStageClickEntity>();
    }
    SUBCASE("nor work") {
        Add<TutorialConditionJobCheck>()->OneIsEnough = false;
        auto bakery = Town().GetEntity("bakery")->GetData<ComponentJobQueueData>();
        isOtherDone = bakery->AddJob(Stack("bread", 1)->Data()) != nullptr;
    }
    SUBCASE("nor an event") {
        auto* event = Add<TutorialConditionEvent>();
        event->TargetType = ClassInfo::Of<ComponentJobQueueData>();
        event->EventName = "OnProduceBegin";
        event->Type = TutorialConditionEvent::EventType::AnyTarget;
    }
    SUBCASE("nor that the player lets it work") {
        Add<TutorialPrefabJobStart>()->Item = Stack("bread", 1)->Data();
    }
    Play();
    CHECK_FALSE(pause->IsPlaying());
    Town().GetEntity("mill")->Destroy(false, true);
    CHECK(pause->IsPlaying() == isOtherDone);
    Town().GetEntity("bakery")->Destroy(false, true);
    CHECK(pause->IsPlaying());
}

TEST_CASE_FIXTURE(Stages, "What the player did while a lesson was still talking counts") {
    Select({Row("mill")});
    auto* talk = Add<TutorialActionPause>();
    SUBCASE("as destroyed") {
        Add<TutorialConditionEntityDestroyed>();
    }
    SUBCASE("as collected") {
        Add<TutorialConditionEntityCollected>();
    }
    Play();
    Town().GetEntity("mill")->Destroy(false, true);
    talk->Complete();
    CHECK(pause->IsPlaying());
}

TEST_CASE_FIXTURE(Stages, "A lesson goes on when its author forgot which item to wait for") {
    Add<TutorialConditionsOnItemCollected>();
    ExpectError("ItemData not specified!");
    Play();
    CHECK(pause->IsPlaying());
}

TEST_CASE_FIXTURE(Stages, "An achievement is waited for, whatever becomes of its window") {
    Player::Current()->SetLevel(4);
    GUIManager::OpenWindow<UIAchievementInterface>();
    REQUIRE(GUIManager::GetOpened<UIAchievementInterface>());
    Add<TutorialActionAchievementSelect>();
    Play();
    GUIManager::CloseAllWindows(true);
    CHECK_FALSE(pause->IsPlaying());
    Give({Stack("wheat", 32)});
    CHECK(pause->IsPlaying());
}

TEST_CASE_FIXTURE(Stages, "A lesson may forbid nothing until the window that it asks for is open") {
    Add<TutorialActionCtrl>();
    Select({Row("bakery")});
    auto* start = Add<TutorialPrefabJobStart>();
    start->Item = Stack("bread", 1)->Data();
    start->UnblockOpenPart = true;
    Play();
    for (int attempt = 0; attempt < 2; ++attempt) {
        CHECK_FALSE(GameCamera::IsRestricted(MapRestrictions::UI));
        GUIManager::OpenWindow<UIFactory>(Town().GetEntity("bakery").Get());
        CHECK(GameCamera::IsRestricted(MapRestrictions::UI));
        GUIManager::CloseAllWindows(true);
        Frames(2);
    }
    lesson->Stop();
    CHECK_FALSE(GameCamera::IsRestricted(MapRestrictions::UI));
}

TEST_CASE_FIXTURE(Stages, "A lesson can wait until the window of a new level was closed") {
    auto* level = Add<TutorialConditionOnLevel>();
    level->Level = 2;
    level->WaitForWindow = true;
    Play();
    Player::Current()->Items->AddItem(Player::Current()->Items->Experience()->id(), 25, nullptr,
                                      StatisticTag::DEBUG);
    CHECK(Player::Current()->level() == 2);
    Frames(300);
    CHECK(level->IsPlaying());
    SUBCASE("by the player") {
        CHECK(Tap("LevelUp/Take"));
    }
    SUBCASE("or until its reward came without one") {
        PlayerExperience::TakeReward();
    }
    Frames(5);
    CHECK(pause->IsPlaying());
}
