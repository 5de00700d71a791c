#include <doctest/doctest.h>

#include <set>

#include "engine/device/Audio.h"
#include "engine/motion/Animator.h"
#include "engine/motion/ParticleEffect.h"
#include "engine/scene/Pool.h"
#include "game/Scripts/GUI/FloatingGUI.h"
#include "game/Scripts/GUI/UIEventManager.h"
#include "game/Scripts/GUI/Windows/Achievements/UIAchievementInterface.h"
#include "game/Scripts/GUI/Windows/Production/UIFactory.h"
#include "game/Scripts/GUI/Windows/Production/UIFeedAnimalInterface.h"
#include "game/Scripts/GUI/Windows/Progress/QuestsInterface.h"
#include "game/Scripts/GUI/Windows/Progress/UILevelUpInterface.h"
#include "game/Scripts/GUI/Windows/Shop/ShopWindow.h"
#include "game/christmas/EntityChristmasTree.h"
#include "game/christmas/UIChristmasTree.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Examples/Database/Quests/QuestActions.h"
#include "sdk/Examples/Database/Quests/QuestActionsOrder.h"
#include "sdk/Examples/Database/Quests/QuestDatabase.h"
#include "sdk/Examples/Database/TaskData.h"
#include "sdk/Scripts/Bubbles/Bubbles.h"
#include "sdk/Scripts/ClickerManager/ItemObject.h"
#include "sdk/Scripts/Entities/Behaviours/Board/EntityBoard.h"
#include "sdk/Scripts/Entities/Behaviours/Characters/EntityCitizen.h"
#include "sdk/Scripts/Entities/Behaviours/Characters/EntityCutsceneMermaid.h"
#include "sdk/Scripts/Entities/Behaviours/Daily/EntityDaily.h"
#include "sdk/Scripts/Entities/Behaviours/EntityBuilder.h"
#include "sdk/Scripts/Entities/Behaviours/EntityCollectable.h"
#include "sdk/Scripts/Entities/Behaviours/Stations/EntityPort.h"
#include "sdk/Scripts/Entities/Behaviours/Trader/EntityTrader.h"
#include "sdk/Scripts/Entities/Behaviours/Trader/EntityTraderView.h"
#include "sdk/Scripts/Entities/Components/ComponentJobQueueData.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Map/MapObject.h"
#include "sdk/Scripts/Quests/QuestConnections.h"
#include "sdk/Scripts/Quests/QuestTask.h"
#include "sdk/Scripts/Quests/Steps/QuestLogic.h"
#include "sdk/Scripts/Quests/Tasks.h"
#include "sdk/Scripts/Tutorial/DynamicTarget.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionExecute.h"
#include "sdk/Scripts/Tutorial/Stages/Misc/TutorialActionPause.h"
#include "sdk/Scripts/Units/CarSpawner.h"
#include "sdk/Scripts/Units/TouristSpawner.h"
#include "sdk/Scripts/Units/TownUnit.h"
#include "sdk/Scripts/Units/UnitAppearance.h"
#include "tests/game/TestTown.h"

namespace {

// Another lesson. It is weak until it gets past its second stage.
constexpr const char* elsewhereText = R"(
template elsewhere
    component Tutorial
        SavegameKey elsewhere
        Stages Start Begin Goal
    object Start
        component TutorialActionPause
    object Begin
        component TutorialActionConditionsEnd
    object Goal
        component TutorialActionPause
)";

struct Sounds {
    Sounds() { Audio::Open("content/sounds"); }
    ~Sounds() { Audio::Close(); }
};

struct EachStage : Sounds, TestTown {
    struct Row {
        const char* stage;
        // Entities of these rows, or else objects with these paths.
        std::vector<std::string> targets;
        // As authors write them.
        const char* settings;
        // What comes with the stage, and wasn't so before.
        std::function<bool()> effect;
        // What the stage waits for.
        std::function<void()> act;
    };

    // All that lessons may speak of is there and can be used.
    EachStage() {
        OpenLand();
        CHECK(Content::Read(elsewhereText, "elsewhere"));
        SceneObject* object = Content::Template("elsewhere")->Copy();
        object->name = "Elsewhere";
        Scenes::Active()->Add(object);
        elsewhere = object->GetComponent<Tutorial>();
        elsewhere->Begin();
        for (EntityBase* entity : Town().GetEntities<EntityBase>()) {
            if (auto* ruin = dynamic_cast<Repairable*>(entity)) ruin->SetIsRepaired(true);
        }
        Griffins().Station()->OnFinalClick();
        Wait(6);
        auto mermaid = Town().GetEntity<EntityCutsceneMermaid>();
        mermaid->TakeQuest();
        while (mermaid->CurrentQuest()) mermaid->CompleteQuest();
        Give({Stack("glass_ball", 1)});
    }
    void Wait(int seconds) { Frames(seconds * 4, 0.25f); }

    // In a lesson, or in the present stage of a quest.
    void Play(const Row& row, TutorialBase* controller) {
        lesson = controller;
        auto add = [&](const ClassInfo& info) {
            auto* stage = static_cast<TutorialStage*>(lesson->GetObject()->AddComponent(info));
            lesson->Stages.emplace_back(stage);
            return stage;
        };
        auto* begin = static_cast<TutorialActionExecute*>(add(ClassInfo::Of<TutorialActionExecute>()));
        begin->Action = [&] {
            lesson->Targets().clear();
            lesson->UITargets().clear();
            for (const std::string& name : row.targets) {
                if (auto entity = Town().GetEntity(name)) {
                    lesson->Targets().push_back(entity);
                } else {
                    lesson->UITargets().emplace_back(Scenes::Find(name));
                }
            }
            CHECK_FALSE(row.effect());
        };
        CHECK(Content::ReadFields(*add(*Classes::Find(row.stage)), row.settings, row.stage));
        end = add(ClassInfo::Of<TutorialActionPause>());
        lesson->RefreshLinks();
        isSaved = false;
        if (lesson->IsPlaying()) {
            lesson->StateChange(begin);
        } else {
            lesson->Begin();
        }
        if (row.act) {
            Frames(5);
            CHECK_FALSE(row.effect());
            row.act();
        }
        for (int frame = 0; frame < 300 && !row.effect(); ++frame) {
            Frames(1);
            // The row before may have brought a new level.
            if (auto* news = GUIManager::GetOpened<UILevelUpInterface>()) news->Close();
        }
        CHECK(row.effect());
    }

    void BeginQuest() {
        SkipQuests();
        const QuestData* quest = QuestDatabase::instance()->Item("earn_money");
        for (QuestList* list : Player::Current()->Quests->AllQuests()) {
            if (list->Category != quest->Category) continue;
            list->EraseProgress();
            REQUIRE(list->BeginPending(quest));
        }
        Frames(10);
    }
    static QuestActions* Quest() {
        QuestActionsOrder* order =
            Player::Current()->Quests->GetActive(QuestDatabase::instance()->Item("earn_money"));
        return order ? order->Active() : nullptr;
    }
    static EntitiesController& Town() { return *Player::Current()->Entities; }
    static EntityBase& The(const char* name) { return *Town().GetEntity(name); }
    static ComponentJobQueueData& Jobs(const char* name) {
        return *The(name).GetData<ComponentJobQueueData>();
    }
    std::string Targets() {
        std::string names;
        for (const Ref<EntityBase>& target : lesson->Targets()) names += target->name() + " ";
        for (const Ref<SceneObject>& target : lesson->UITargets()) names += target->name + " ";
        return names;
    }

    static bool CanSave() {
        bool canSave = true;
        Player::CanSave(canSave);
        return canSave;
    }
    static EntityCitizen& Pirate() { return static_cast<EntityCitizen&>(The("pirate")); }
    // Not one of those that his generator makes.
    static bool HasOrderOfLesson() {
        const SharedQuest& order = static_cast<EntityCitizen&>(The("citizen_baker")).CurrentQuest();
        return order && order->OwnerID == -1;
    }
    static EntityBoard& Griffins() { return static_cast<EntityBoard&>(The("griffin_board")); }
    static EntityPort& Port() { return static_cast<EntityPort&>(The("port")); }
    static TownUnit& Sheep() { return *The("lost_sheep").GetViewComponent<TownUnit>(); }

    Ref<TutorialBase> lesson;
    Ref<Tutorial> elsewhere;
    bool isSaved = false;
    Subscription saving = Player::OnSaved.Subscribe([this](auto&&...) { isSaved = true; });
    Ref<TutorialStage> end;
};

}  // namespace

TEST_CASE_FIXTURE(EachStage, "Each stage of lessons does its work") {
    using Zoom = GameCamera::ZoomLevel;
    Ref<GameCamera> camera = GameCamera::instance();
    const Vector2 ground(640, 500);
    auto isDone = [&] { return end && end->IsPlaying(); };
    auto hasTarget = [&] { return lesson->UITargets().size() == 1; };
    auto targetsAre = [&](const std::string& names) { return [&, names] { return Targets() == names; }; };
    auto isSeen = [&](const Vector3& place) {
        return [&, place] { return Vector3::Distance(camera->GetPivot(), place) < 2; };
    };
    auto sheepIsAt = [](const Vector3& place) {
        return [place] { return Vector3::Distance(Sheep().GetObject()->Position(), place) < 1; };
    };
    // One after another in the same town.
    const Row rows[] = {
        Row("CarSpawnerTutHandle", {}, "IsEnabled no", [] { return CarSpawner::Instance->Existing.empty(); }),
        Row("TouristSpawnerTutHandle", {}, "IsEnabled no", [] { return !Town().GetEntity("tourist"); }),

        // Targets.
        Row("TutorialActionSetTarget", {}, "Type ByID\nData 33", targetsAre("mill ")),
        Row("TutorialActionSetUITarget", {}, "objectPath Interface/Shop", targetsAre("Shop ")),
        Row("TutorialActionSetTargetDynamic", {"mill"}, "", targetsAre("Marked "),
            [] { Scenes::Active()->AddObject("Marked")->AddComponent<DynamicTarget>(); }),
        Row("TutorialActionFindTargets", {}, "Item flour", targetsAre("mill ")),
        Row("TutorialActionClearTarget", {"mill", "Interface/Shop"}, "", targetsAre("")),
        Row("TutorialActionDropSecondaryTargets", {"mill", "bakery"}, "", targetsAre("mill ")),
        Row("TutorialActionDropUnclikable", {"mill", "trade_zone"}, "", targetsAre("mill ")),
        Row("TutorialActionSort", {"mill", "bakery"}, "Order Reversed", targetsAre("bakery mill ")),
        Row("TutorialActionTargetsStore", {"mill"}, "UseGlobalStorage yes", isDone),
        Row("TutorialActionTargetsStore", {}, "UseGlobalStorage yes\nAction Load", targetsAre("mill ")),
        Row("TutorialActionArrow", {"mill"}, "",
            [&] { return FloatingGUI::GetTarget(lesson) == The("mill").ViewGameObject(); }),

        // The camera, and what the player may do.
        Row("TutorialActionCtrl", {}, "Restrictions Zoom",
            [] { return GameCamera::IsRestricted(MapRestrictions::Zoom); }),
        Row("TutorialActionCameraMove", {"mill"}, "", isSeen(The("mill").ViewObjectWorldPosition())),
        Row("TutorialActionCameraPath", {}, "path\n    - 5 0 5 0.2\n    - 20 0 20 0.2", isSeen({20, 0, 20})),
        Row("TutorialActionCameraZoom", {}, "Zoom Far",
            [&] { return camera->ZoomGoal() == camera->GetZoomValue(Zoom::Far); }),
        Row("TutorialActionBlockEntity", {"mill"}, "",
            [] { return !The("mill").GetData<ComponentMapObjectData>()->IsClickable(); }),
        Row("TutorialActionBlockWindow", {}, "Types ShopWindow",
            [] {
                ShopWindow::Show();
                bool isOpen = GUIManager::IsWindowOpened<ShopWindow>();
                GUIManager::CloseAllWindows(true);
                return !isOpen;
            }),
        Row("TutorialActionBlockCollect", {}, "IsBlocked yes",
            [] { return GUIManager::GetWindow<UIFeedAnimalInterface>()->SpeedUpAllBeforeCollect; }),
        Row("TutorialActionMainUI", {}, "Show no", &UIEventManager::IsUIHidden),
        Row("TutorialActionMainUI", {}, "Show yes", [] { return !UIEventManager::IsUIHidden(); }),
        Row("TutorialActionSave", {}, "", [&] { return isSaved; }),
        Row("TutorialActionSaveAllow", {}, "", [] { return !CanSave(); }),
        Row("TutorialActionSetWeak", {}, "", [&] { return lesson->IsWeak(); }),

        // Windows.
        Row("TutorialActionOpenShop", {}, "targetType Entity\ntargetIndex 121",
            &GUIManager::IsWindowOpened<ShopWindow>),
        Row("TutorialActionUIClose", {}, "Target Interface/Shop",
            [] { return !GUIManager::IsWindowOpened<ShopWindow>(); }),
        Row("TutorialActionUIOpen", {"bakery"}, "Target UIFactory\nOpenForTarget yes",
            &GUIManager::IsWindowOpened<UIFactory>),
        Row("TutorialActionSelectReceipe", {}, "Data bread", hasTarget),
        Row("TutorialActionTargetUIGarbageInterface", {}, "DragItem yes", hasTarget),
        Row("TutorialActionUIOpen", {}, "Target UIAchievementInterface",
            &GUIManager::IsWindowOpened<UIAchievementInterface>),
        Row("TutorialActionAchievementSelect", {}, "", hasTarget),
        Row("TutorialConditionNoWindows", {}, "IgnorePopup no", isDone,
            [] { GUIManager::CloseAllWindows(true); }),
        Row("TutorialConditionWindowOpened", {}, "Target Interface/Shop", isDone, [] { ShopWindow::Show(); }),
        Row("TutorialActionTargetUIOrders", {}, "SendButton yes", hasTarget),
        Row("TutorialActionTargetMobUI", {}, "Mobs no", hasTarget),
        Row("TutorialActionShowAnimation", {}, "", isDone,
            [&] {
                Frames(300);
                Tap("HowTo/Ok");
            }),
        Row("TutorialConditionClickUI", {"Interface/Main/Bar/Right/Shop"}, "", isDone,
            [&] { Tap("Main/Bar/Right/Shop"); }),
        Row("TutorialStageDialog", {}, "Text greeting\nPosition Bottom", isDone,
            [&] {
                Frames(60);
                Tap("Tutorial/Panel/Next");
            }),
        Row("TutorialStageDialog", {}, "Text greeting\nPosition Bottom\nHideNextButton yes",
            &UITutorialInterface::IsOpen),
        Row("TutorialStageDialogClose", {}, "", [] { return !UITutorialInterface::IsOpen(); }),

        // What is in the town.
        Row("TutorialActionSpawn", {}, "Entity lost_sheep\nPosition 10 0 19",
            [] { return Town().GetEntity("lost_sheep") != nullptr; }),
        Row("TutorialActionUnitSpeed", {"lost_sheep"}, "Speed 3", [] { return Sheep().speed == 3; }),
        Row("TutorialActionReverseUnit", {"lost_sheep"}, "",
            [] { return Sheep().GetObject()->GetComponentInChildren<UnitAppearance>()->Reverted(); }),
        Row("TutorialActionMove", {"lost_sheep"}, "Target 10 0 16", sheepIsAt({10, 0, 16})),
        Row("TutorialActionMovePath", {"lost_sheep"}, "Path Harbour/Runway", sheepIsAt({32, 0, 23}),
            [&] { Wait(60); }),
        Row("TutorialActionPlayAnim", {"lost_sheep"}, "AnimationName Move",
            [] { return Sheep().GetObject()->GetComponentInChildren<Animator>()->StateName() == "Move"; }),
        Row("TutorialActionWaitForAnim", {"lost_sheep"}, "", isDone, [&] { Wait(2); }),
        Row("TutorialActionBlockAnim", {"lost_sheep"}, "IsEnabled no",
            [] { return !Sheep().GetObject()->GetComponentInChildren<Animator>()->IsEnabled(); }),
        Row("TutorialActionShowBubble", {"lost_sheep"}, "Icon icon_wheat",
            [] { return Bubbles::Get(The("lost_sheep").ViewGameObject(), "_icon") != nullptr; }),
        Row("TutorialActionPlayEffect", {"lost_sheep"}, "EffectName Confetti",
            [] {
                return Pools::Get("particles")->GetObject()->GetComponentInChildren<ParticleEffect>() !=
                       nullptr;
            }),
        Row("TutorialActionPlaySound", {}, "SoundName sheep", [] { return Audio::IsPlaying("sheep"); }),
        Row("TutorialActionSFX", {}, "Sound swoosh", [] { return Audio::IsPlaying("swoosh"); }),
        Row("TutorialActionSetPosition", {"lost_sheep"}, "Position 12 0 16", sheepIsAt({12, 0, 16})),
        Row("TutorialActionUnitNavigation", {"lost_sheep"}, "",
            [] { return Sheep().MoveAroundWithNavigator; }),
        Row("TutorialActionDestroy", {"lost_sheep"}, "", [] { return !Town().GetEntity("lost_sheep"); }),
        Row("TutorialActionChangeState", {"bench"}, "NewState BROKEN",
            [] { return The("bench").CurrentEntityState() == EntityState::BROKEN; }),
        Row("TutorialActionEntityDailyToggle", {"daily_chest"}, "IsHidden yes",
            [] { return Town().GetEntity<EntityDaily>()->IsForcedHidden(); }),
        Row("TutorialActionSpawnItem", {}, "Item egg 5\nPosition 10 0 19",
            [] { return !ItemObject::Items.empty(); }),
        Row("TutorialActionPackEntity", {"well"}, "",
            [] { return Town().GetEntity<EntityBuilder>() != nullptr; }),
        Row("TutorialActionJobAdd", {"mill"}, "Job flour\nInstantFinished no",
            [] { return Jobs("mill").GotJob(); }),
        Row("TutorialActionJobComplete", {"mill"}, "", [] { return Jobs("mill").GotDrop(); }),
        Row("TutorialConditionJobCheck", {"bakery"}, "", isDone,
            [] { Jobs("bakery").AddJob(Stack("bread", 1)->Data()); }),
        Row("TutorialConditionEntityDestroyed", {"bush_1"}, "", isDone,
            [] { The("bush_1").Destroy(false, true); }),
        Row("TutorialConditionEntityGot", {}, "Entity stump\nCount 1", isDone,
            [] {
                EntityBase::Create(EntityDatabase::instance()->Item("stump"), {10, 0, 19});
            }),
        Row("TutorialStageClickEntity", {"mill"}, "", isDone,
            [] { The("mill").GetData<ComponentMapObjectData>()->OnSelectSecond(true); }),
        Row("TutorialConditionAnyclick", {}, "", isDone,
            [&] {
                // Another one has waited to tell of a new level.
                for (int window = 0; window < 2; ++window) {
                    GUIManager::CloseAllWindows(true);
                    Frames(20);
                }
                TapAt(ground);
            }),

        // Those who wish for something.
        Row(
            "CitizenSpawnerTutHandle", {}, "", [] { return Town().GetEntity("citizen_baker") != nullptr; },
            // Before him up to ten others come.
            [&] { Wait(45); }),
        Row("TutorialActionGiveQuest", {}, "QuestType Tasks\nRequiredQuests 20", &HasOrderOfLesson),
        Row("TutorialActionNPCResetQuest", {"citizen_baker"}, "", [] { return !HasOrderOfLesson(); }),
        Row("TutorialConditionQuestDone", {"pirate"}, "", isDone,
            [&] { Give(_QuestHelper::ToItems(Pirate().CurrentQuest()->tasks)); }),
        Row("TutorialConditionCitizenQuestDone", {"pirate"}, "", isDone, [] { Pirate().TryCompleteQuest(); }),
        Row("TutorialActionResetPremades", {}, "Data mermaid_wishes",
            [] { return Player::Current()->Tasks->GotPremade(Content::Find<TaskData>("mermaid_wishes")); }),
        Row("TutorialActionMermaidResetQuest", {"mermaid"}, "",
            [] { return Town().GetEntity<EntityCutsceneMermaid>()->CurrentQuest() != nullptr; }),
        Row("TutorialConditionPortQuestDone", {}, "ManagerType Tasks\nAddLackingItems yes", isDone),
        Row("TutorialConditionEntityBoardReady", {"notice_board"}, "AddLackingItems yes", isDone),
        Row("TutorialConditionOrderReady", {"griffin_board"}, "RequiredAvailable no", isDone,
            [&] {
                Give(_QuestHelper::ToItems(Griffins().Tasks[0]->tasks));
                Griffins().TryCompleteQuest(Griffins().Tasks[0]);
            }),
        Row(
            "TutorialActionBoardVehicleSummon", {"griffin_board"}, "",
            [] { return Griffins().IsAvailable(); }, [&] { Wait(30); }),
        Row("TutorialActionPortCollect", {"port"}, "", isDone,
            [&] {
                Port().OnSelect(true);
                Wait(5);
            }),
        Row("TutorialActionStartShip", {"port"}, "", isDone, [&] { Wait(30); }),
        Row("TutorialConditionShipReturn", {}, "", isDone,
            [&] {
                Port().OnSelect(true);
                Wait(5);
                Port().ForceStart();
                Wait(30);
            }),
        Row("TutorialActionChangeActiveWizard", {}, "active yes",
            [] {
                auto view = The("trader").GetViewComponentInChildren<EntityTraderView>();
                return view->Animators[0]->StateName() == "on";
            }),

        // The snowy square.
        Row("TutorialActionFocusSleds", {}, "", hasTarget),
        Row("TutorialActionUIOpen", {"christmas_tree"}, "Target UIChristmasTree\nOpenForTarget yes",
            &GUIManager::IsWindowOpened<UIChristmasTree>),
        Row("TutorialActionSelectTreeDecor", {}, "", hasTarget),
        Row("TutorialConditionChristmasTreeUsed", {}, "", isDone,
            [] { Town().GetEntity<EntityChristmasTree>()->UseDecoration(Stack("glass_ball", 1)->id()); }),

        Row("TutorialActionUIClose", {}, "", [] { return !GUIManager::IsWindowOpened<UIChristmasTree>(); }),

        // What the player does.
        Row("TutorialConditionQuestComplete", {}, "Quest earn_money\nExecuteIfAlreadyComplete no", isDone,
            [&] {
                BeginQuest();
                Give({Stack("coin", 1000)});
                Player::Current()->Quests->GetReward(Quest()->Orders);
                Wait(10);
            }),
        Row("TutorialConditionEntityCollected", {"old_tree"}, "", isDone,
            [&] {
                for (int blow = 0; blow < 4; ++blow) {
                    if (auto tree = Town().GetEntity("old_tree"))
                        static_cast<EntityCollectable&>(*tree).Collect(true);
                    Wait(4);
                }
            }),
        Row("TutorialPrefabBuyItem", {}, "Entity bench", isDone,
            [&] {
                // Over the sea it would stay in the hand.
                camera->ShowInstant({0, 0, 0});
                Move({1, 1});
                Frames(1);
                Ref<EntityBuilder> site =
                    EntityBuilder::CreateDraggable(EntityDatabase::instance()->Item("bench"), true);
                site->MapObject()->GetObject()->SetPosition({10, 0, 19});
                Map::instance()->OnObjectDragProgress();
                Map::instance()->DragAccept();
            }),

        // What the player has.
        Row("TutorialActionGiveItem", {}, "Items\n    - apple 3",
            [&] { return Items().ItemCount("apple") == 3; }),
        Row("TutorialConditionsOnItemCollected", {}, "ItemData apple\nCount 5", isDone,
            [&] { Give({Stack("apple", 2)}); }),
        Row("TutorialActionGiveExp", {}, "GiveType ToExactValue\nGiveExp 900",
            [&] { return Items().Experience()->Count == 900; }),
        Row("TutorialConditionOnLevel", {}, "Level 11\nWaitForAnimation no", isDone,
            [] { Player::Current()->SetLevel(11); }),
        Row("TutorialConditionEvent", {}, "TargetType Player\nEventName OnSaved", isDone,
            [] { Player::Current()->Save(); }),

        // The course of the lesson.
        Row("TutorialPrefab", {"mill"}, "Stages\n    - TutorialActionClearTarget", targetsAre("")),
        Row("TutorialParallel", {"mill"},
            "Stages\n    - TutorialPrefab\n        Stages\n            - TutorialActionClearTarget",
            targetsAre("")),
        Row("TutorialPrefabJobCollect", {"bakery"}, "", isDone, [] { Jobs("bakery").ClaimDropAll(false); }),
        Row("TutorialPrefabJobStart", {"bakery"}, "Item bread", isDone,
            [] { Jobs("bakery").AddJob(Stack("bread", 1)->Data()); }),
        Row("TutorialPrefabSpeedup", {"bakery"}, "InstantComplete yes",
            [] { return Jobs("bakery").GotDrop(); }),
        Row("TutorialActionWait", {}, "Seconds 0.5", isDone, [&] { Frames(30); }),
        Row("TutorialActionGoTo", {}, "Target Elsewhere/Begin", [&] { return !elsewhere->IsWeak(); }),
        Row("TutorialConditionPlayCount", {}, "Target Elsewhere\nType Played", isDone,
            [&] { elsewhere->Stop(); }),
        Row(
            "TutorialActionExecuteOnEnd", {}, "Actions Elsewhere", [&] { return elsewhere->IsPlaying(); },
            [&] { lesson->Stop(); }),
    };
    const Row questRows[] = {
        Row("TutorialActionShowQuestITem", {}, "", hasTarget),
        Row("QuestActionsArrowsEnable", {}, "IsVisible no", [&] { return !FloatingGUI::IsVisible(lesson); }),
        Row("QuestActionQuestWindow", {}, "WaitForClose no", &GUIManager::IsWindowOpened<QuestsInterface>),
        Row("TutorialActionSelectQuestTask", {}, "TaskType QuestLogicCollectMoney", hasTarget),
        Row("TutorialConditionQuestLogicDone", {}, "Target .", isDone, [] { Quest()->logic[0]->Skip(); }),
        Row("QuestActionPutReward", {}, "CollectMode AutoComplete",
            [] { return Quest()->Orders->IsComplete; }),
        Row("TutorialActionAbandon", {}, "", [&] { return !Quest(); }),
    };
    // Each row begins and ends with the first two; "Elsewhere" has the third.
    std::set<std::string> played{"TutorialActionExecute", "TutorialActionPause",
                                 "TutorialActionConditionsEnd"};
    auto play = [&](const Row& row, TutorialBase* controller) {
        CAPTURE(std::string(row.stage));
        played.insert(row.stage);
        Play(row, controller);
        CHECK(errors == "");
        errors = "";
    };
    for (const Row& row : rows) {
        play(row, Scenes::Active()->AddObject("Lesson")->AddComponent<TutorialBase>());
        lesson->Stop();
    }
    for (const Row& row : questRows) {
        if (!Quest()) BeginQuest();
        play(row, Quest());
    }
    const ClassInfo& stage = ClassInfo::Of<TutorialStage>();
    std::string missing;
    for (const ClassInfo* info : Classes::All()) {
        if (info->IsA(stage) && info != &stage && info->base != &stage &&
            !info->IsA(ClassInfo::Of<QuestLogic>()) && !played.contains(info->name))
            missing += info->name + " ";
    }
    CHECK(missing == "");
}
