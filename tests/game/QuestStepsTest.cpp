#include <doctest/doctest.h>

#include "engine/interface/Label.h"
#include "game/Scripts/CityBillboard/CityBillboard.h"
#include "game/Scripts/GUI/FloatingGUI.h"
#include "game/Scripts/GUI/ResourceIndicator.h"
#include "game/Scripts/GUI/SoaringText.h"
#include "game/Scripts/GUI/UIActiveQuest.h"
#include "game/Scripts/GUI/UiActiveQuestButton.h"
#include "game/Scripts/GUI/Windows/Customers/UIFeedMermaid.h"
#include "game/Scripts/GUI/Windows/Customers/UIMobsInterface.h"
#include "game/Scripts/GUI/Windows/Progress/QuestLine.h"
#include "game/Scripts/GUI/Windows/Progress/QuestsInterface.h"
#include "game/Scripts/GUI/Windows/Shop/ShopWindow.h"
#include "game/Scripts/HouseFence/HouseFenceBuilder.h"
#include "game/Tovrana/Population.h"
#include "game/Tovrana/Quests/QuestLogicClearGarbage.h"
#include "game/christmas/TutorialActionSelectQuestTask.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Examples/Database/Quests/QuestActionsOrder.h"
#include "sdk/Examples/Database/Quests/QuestDatabase.h"
#include "sdk/Scripts/Bubbles/Bubbles.h"
#include "sdk/Scripts/ClickerManager/ClickerManager.h"
#include "sdk/Scripts/Entities/Behaviours/Board/EntityBoard.h"
#include "sdk/Scripts/Entities/Behaviours/Characters/EntityCitizen.h"
#include "sdk/Scripts/Entities/Behaviours/Characters/EntityCutsceneMermaid.h"
#include "sdk/Scripts/Entities/Behaviours/Characters/EntityPirate.h"
#include "sdk/Scripts/Entities/Behaviours/EntityBuilder.h"
#include "sdk/Scripts/Entities/Behaviours/EntityGarbage.h"
#include "sdk/Scripts/Entities/Behaviours/EntityHouse.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Entities/EntityView.h"
#include "sdk/Scripts/GUI/GUIList.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Items/PlayerItemsStorage.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Map/MapObject.h"
#include "sdk/Scripts/Networking/ServerDataTransfer.h"
#include "sdk/Scripts/Quests/AchievementManager.h"
#include "sdk/Scripts/Quests/Steps/QuestLogicBuyArea.h"
#include "sdk/Scripts/Quests/Steps/QuestLogicCollect.h"
#include "sdk/Scripts/Quests/Tasks.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/Tutorial/Stages/Misc/TutorialActionPause.h"
#include "sdk/Scripts/User/Players.h"
#include "sdk/Scripts/Zones/Area.h"
#include "tests/game/TestTown.h"

namespace {

struct QuestsTown : TestTown {
    QuestsTown() {
        Player::Current()->SetLevel(9);
        Frames(60);
        GUIManager::CloseAllWindows(true);
        SkipQuests();
    }

    ZQQuestManager& Quests() { return *Player::Current()->Quests; }
    EntitiesController& Town() { return *Player::Current()->Entities; }
    const EntityData* Row(const char* name) { return EntityDatabase::instance()->Item(name); }
    const QuestData* Quest(const std::string& name) { return QuestDatabase::instance()->Item(name); }
    QuestActionsOrder* Order(const std::string& name) { return Quests().GetActive(Quest(name)); }

    UiActiveQuestButton* Button(const std::string& quest) {
        for (GUIItem* item : UIActiveQuest::instance()->QuestGuiList()->ActiveItems()) {
            auto* button = static_cast<UiActiveQuestButton*>(item);
            if (button->QuestActionsOrder() == Order(quest)) return button;
        }
        return nullptr;
    }

    // As if it had been offered, and nothing else.
    void Begin(const std::string& name) {
        SkipQuests();
        for (QuestList* list : Quests().AllQuests()) {
            if (list->Category != Quest(name)->Category) continue;
            list->EraseProgress();
            REQUIRE(list->BeginPending(Quest(name)));
        }
        Frames(10);
    }
    using TestTown::Give;
    void Give(const char* item, int count) {
        Items().AddItem(Stack(item, count), nullptr, StatisticTag::NONE, ProcessMethod::NoCheck);
    }
    EntityBase* PutDown(const char* name, const Vector3& place) {
        // Over the sea it stays in the hand.
        GameCamera::instance()->ShowInstant({0, 0, 0});
        Move({1, 1});
        Frames(1);
        Ref<EntityBuilder> site = EntityBuilder::CreateDraggable(Row(name), true);
        site->MapObject()->GetObject()->SetPosition(place);
        Map::instance()->OnObjectDragProgress();
        Map::instance()->DragAccept();
        return site;
    }
    EntityBase* UnfencedHouse() {
        return Town().GetEntity([](EntityBase* entity) {
            return entity->EntityData()->Category() == EntityCategory::House &&
                   !HouseFenceBuilder::Instance()->FenceExists(entity->ID());
        });
    }
    EntityCitizen* Customer(const char* name) {
        auto* citizen =
            dynamic_cast<EntityCitizen*>(EntityBase::Create(Row(name), {9.5f, 0, 9.5f}, 0, &Town()));
        citizen->ViewObjectCreate();
        Frames(5);
        return citizen;
    }
    EntityCitizen* OnlyCustomer(const char* name) {
        for (EntityCitizen* other : Town().GetEntities<EntityCitizen>()) other->Destroy(false, true);
        return Customer(name);
    }
    void Serve(EntityCitizen* citizen) {
        REQUIRE(citizen->CurrentQuest());
        for (const SharedTask& task : citizen->CurrentQuest()->tasks)
            Items().AddItem(task->Item(), nullptr, StatisticTag::NONE, ProcessMethod::NoCheck);
        REQUIRE(GUIManager::GetWindow<UIMobsInterface>()->Open(citizen));
        GUIManager::GetWindow<UIMobsInterface>()->OnRecieptEnter();
        Frames(10);
    }
    void Bake(int times) {
        auto jobs = Town().GetEntity("bakery")->GetData<ComponentJobQueueData>();
        for (int i = 0; i < times; ++i) {
            jobs->AddJob(ItemDatabase::instance()->Item("bread"));
            jobs->DoCurrentJob();
            jobs->ClaimDropAll();
        }
    }
    void ClearObstacles(int count) {
        for (EntityGarbage* obstacle : Town().GetEntities<EntityGarbage>(EntityCategory::Garbage)) {
            if (count-- <= 0) return;
            Ref<EntityGarbage> standing = obstacle;
            while (standing && standing->Lives > 0) {
                standing->Collect(true);
                Frames(200);
            }
        }
    }
};

}  // namespace

TEST_CASE_FIXTURE(QuestsTown, "Every quest of the town can be done") {
    struct Case {
        const char* quest;
        std::function<void()> act;
    };
    const Case cases[] = {
        {"first_bread",
         [&] {
             Frames(20);
             REQUIRE(Tap("Tutorial/Panel/Next"));
             // Anna shows how to sow.
             Frames(300);
             CHECK(Tap("HowTo/Ok"));
             Give("wheat", 3);
             Bake(1);
         }},
        {"town_name", [&] { CityBillboard::instance()->SetCityName("Larch Hill"); }},
        {"old_cottage",
         [&] {
             // As saved when it asked for one cottage more than there were, and the shop had sold the last
             // one.
             for (const Ref<QuestActions>& act : Order("old_cottage")->Acts) {
                 for (const Ref<QuestLogic>& step : act->logic)
                     step->Deserialize(JsonObject::FromJson(R"({"c": 11})"));
             }
             auto cottage = Town().GetEntity<EntityHouse>(
                 [&](EntityBase* entity) { return entity->EntityData() == Row("old_cottage"); });
             REQUIRE(cottage->TryRepair(true));
             cottage->Job->DoCurrentJob();
             Frames(60);
             cottage->CompleteRepairing();
             Frames(400);
             // The cottage that the first lesson builds.
             EntityBase::Create(Row("house_1"), {13, 0, 9}, 0, &Town());
             PutDown("house_1", {16, 0, 9});
             Frames(60);
             auto site = Town().GetEntity<EntityBuilder>();
             REQUIRE(site);
             site->DoOnSelect();
             Frames(400);
             GUIManager::CloseAllWindows(true);
         }},
        {"busy_mill",
         [&] {
             auto jobs = Town().GetEntity("mill")->GetData<ComponentJobQueueData>();
             for (int i = 0; i < 2; ++i) jobs->AddJob(ItemDatabase::instance()->Item("flour"));
         }},
        {"hungry_hens", [&] { Give("egg", 3); }},
        {"first_order",
         [&] {
             auto* board = dynamic_cast<EntityBoard*>(Town().GetEntity("notice_board").Get());
             for (const SharedTask& task : board->Tasks[0]->tasks)
                 Items().AddItem(task->Item(), nullptr, StatisticTag::NONE, ProcessMethod::NoCheck);
             board->TryCompleteQuest(board->Tasks[0]);
         }},
        {"more_room",
         [&] {
             Give("plank", 2);
             Give("nail", 2);
             Give("carrot", 5);
             CHECK(Items().GetStorage("store_goods")->TryUpgrade());
         }},
        {"new_land",
         [&] {
             for (const Ref<QuestLogic>& step : Order("new_land")->Acts[0]->logic)
                 dynamic_cast<QuestLogicBuyArea&>(*step).Target()->Set(true, true);
         }},
        {"wood_and_stone",
         [&] {
             Give("log", 20);
             Give("stone", 20);
         }},
        {"clear_paths", [&] { ClearObstacles(4); }},
        {"new_neighbours",
         [&] {
             for (float x : {13.0f, 16.0f, 19.0f}) EntityBase::Create(Row("house_1"), {x, 0, 9}, 0, &Town());
         }},
        {"busy_oven", [&] { Bake(5); }},
        {"pretty_fence",
         [&] {
             // One more than there are, also as the first thing that a quest asks for.
             CHECK(Order("pretty_fence")->Active()->logic[0]->IsPlaying());
             PutDown("fence_wood", UnfencedHouse()->ViewObjectPosition());
         }},
        {"good_service",
         [&] {
             for (int i = 0; i < 3; ++i) Serve(Customer("citizen_baker"));
         }},
        {"first_medal",
         [&] {
             AchievementManager& museum = *Player::Current()->Achievements;
             Give("wheat", 30);
             museum.Achivements[0].GetReward();
         }},
        {"dear_guests",
         [&] {
             // The wishes of others don't count.
             Serve(Customer("citizen_baker"));
             for (const char* guest : {"guest_farmer", "guest_baker"}) {
                 REQUIRE(Town().GetEntity(guest));
                 Frames(60);
                 Serve(dynamic_cast<EntityCitizen*>(Town().GetEntity(guest).Get()));
                 CHECK_FALSE(Town().GetEntity(guest));
             }
         }},
        {"first_cargo",
         [&] {
             for (int i = 0; i < 2; ++i) {
                 auto order = std::make_shared<QuestInfo>();
                 order->type = QuestType::Boat;
                 Player::Current()->Tasks->AddQuest(order);
                 Player::Current()->Tasks->QuestComplete(order);
             }
         }},
        {"earn_money", [&] { Give("coin", 1000); }},
        {"lost_key",
         [&] {
             Give("key", 1);
             Bake(1);
             EntityProducer::OnCollect(Town().GetEntity<EntityProducer>());
         }},
    };
    for (const Case& test : cases) {
        CAPTURE(std::string(test.quest));
        Begin(test.quest);
        REQUIRE(Order(test.quest));
        test.act();
        Frames(60);
        if (Quests().IsClaimable(Order(test.quest))) CHECK(Button(test.quest)->shine->IsActive());
        // The player comes back for the reward.
        Restart(10);
        Frames(60);
        // Some pay by themselves.
        if (QuestActionsOrder* order = Order(test.quest))
            CHECK((order->IsComplete || Quests().GetReward(order)));
        Frames(400);
        // There may have been a new level.
        GUIManager::CloseAllWindows(true);
        Frames(60);
        CHECK(Quests().IsComplete(Quest(test.quest)));
    }
    // Or it would be found at once the next time.
    CHECK(Items().ItemCount("key") == 0);
}

TEST_CASE_FIXTURE(QuestsTown, "Who has taken every reward of the museum earns the first medal all the same") {
    for (Achievement& one : Player::Current()->Achievements->Achivements) one.RewardDone = true;
    Begin("first_medal");
    CHECK(Quests().IsClaimable(Order("first_medal")));
}

TEST_CASE_FIXTURE(QuestsTown, "Mermaid and pirate wish for the same again with each of their quests") {
    OpenLand(10);
    Items().levelRewards.clear();
    int gems = Items().Gems()->Count;
    auto serveMermaid = [&] {
        auto mermaid = Town().GetEntity<EntityCutsceneMermaid>();
        REQUIRE(mermaid->CurrentQuest());
        for (const SharedTask& task : mermaid->CurrentQuest()->tasks) Give({task->Item()});
        REQUIRE(GUIManager::GetWindow<UIFeedMermaid>()->Open(mermaid));
        GUIManager::GetWindow<UIFeedMermaid>()->OnRecieptEnter();
        Frames(10);
    };
    auto servePirate = [&] {
        auto* pirate = dynamic_cast<EntityPirate*>(Town().GetEntity("pirate").Get());
        for (int wait = 0; wait < 10 && !pirate->CurrentQuest(); ++wait)
            Frames(EntityCitizen::QuestWaitTime() * 4, 0.25f);
        Serve(pirate);
    };
    for (int round = 0; round < 2; ++round) {
        CAPTURE(round);
        Begin("mermaid_song");
        serveMermaid();
        Restart(10);
        Frames(60);
        serveMermaid();
        CHECK(Quests().GetReward(Order("mermaid_song")));
        Begin("pirate_tales");
        servePirate();
        CHECK(Quests().GetReward(Order("pirate_tales")));
        Frames(400);
        GUIManager::CloseAllWindows(true);
    }
    // What comes back for ever pays none.
    CHECK(Items().Gems()->Count == gems);
}

TEST_CASE_FIXTURE(QuestsTown, "A new quest is marked in the column until the town is loaded again") {
    // What begins right after a load is no news.
    Begin("dear_guests");
    Frames(300);
    QuestList& story = Quests().QuestsStory;
    story.EraseProgress();
    REQUIRE(story.BeginPending(Quest("old_cottage")));
    Frames(60);
    CHECK(Button("old_cottage")->indicatorNew->IsActive());
    CHECK_FALSE(Button("dear_guests")->indicatorNew->IsActive());
    Restart(120);
    REQUIRE(Button("old_cottage"));
    CHECK_FALSE(Button("old_cottage")->indicatorNew->IsActive());
}

TEST_CASE_FIXTURE(QuestsTown, "A quest that can begin since a visit to a friend is marked as new") {
    Player::Current()->SetLevel(4);
    QuestList& story = Quests().QuestsStory;
    story.EraseProgress();
    for (const QuestData* quest : story.Quests()) {
        if (quest != Quest("harbour_repair")) story.ForceCompleteQuest(quest);
    }
    Frames(300);
    CHECK_FALSE(Button("harbour_repair"));
    Player::Current()->Save();
    ServerDataTransfer::SaveDataOnPref("42", {{"en", "{}"}, {"lvl", "3"}}, "42");
    Players::LoadFriend("42");
    Frames(60);
    Player::Current()->SetLevel(5);
    Players::ReturnHome();
    Frames(60);
    REQUIRE(Button("harbour_repair"));
    CHECK(Button("harbour_repair")->indicatorNew->IsActive());
}

TEST_CASE_FIXTURE(QuestsTown, "What the mill is told to make counts as it is begun") {
    auto add = [this] {
        Town().GetEntity("mill")->GetData<ComponentJobQueueData>()->AddJob(
            ItemDatabase::instance()->Item("flour"));
    };
    auto take = [this] {
        auto jobs = Town().GetEntity("mill")->GetData<ComponentJobQueueData>();
        jobs->DoCurrentJob();
        jobs->ClaimDropAll();
    };
    auto progress = [this] { return Order("busy_mill")->Active()->GetObjectives()[0].Progress; };
    add();
    Begin("busy_mill");
    take();
    CHECK(progress() == 0);
    add();
    CHECK(progress() == 1);
    Restart(1);
    take();
    CHECK(progress() == 1);
}

TEST_CASE_FIXTURE(QuestsTown, "What was gathered for the harbour counts, also when it is used up") {
    Begin("harbour_stone");
    Give("nail", 4);
    Items().RemoveItem(Stack("nail", Items().ItemCount("nail")), nullptr, StatisticTag::RECIPE);
    CHECK(Quests().GetReward(Order("harbour_stone")));
}

TEST_CASE_FIXTURE(QuestsTown, "What has to be ready has to be there when the reward is taken") {
    CHECK(Content::ReadFields(*Quest("harbour_wood")->Stages()[1]->logic[0], "QuestKind Store", "step"));
    Begin("harbour_wood");
    while (Order("harbour_wood")->Active() != Order("harbour_wood")->Acts[1])
        Order("harbour_wood")->Active()->Stop();
    Give("plank", 4);
    CHECK(Quests().IsClaimable(Order("harbour_wood")));
    Items().RemoveItem(Stack("plank", Items().ItemCount("plank") - 1), nullptr, StatisticTag::RECIPE);
    CHECK_FALSE(Quests().GetReward(Order("harbour_wood")));
    CHECK(Order("harbour_wood")->Active()->GetObjectives()[0].Progress == 1);
    Give("plank", 3);
    CHECK(Quests().GetReward(Order("harbour_wood")));
}

TEST_CASE_FIXTURE(QuestsTown, "Who has enlarged the barn already isn't asked to") {
    PlayerItems::Storage* barn = Items().GetStorage("store_goods");
    Give("plank", 9);
    Give("nail", 9);
    REQUIRE(barn->TryUpgrade());
    int coins = Items().Coins()->Count;
    Begin("more_room");
    CHECK(Quests().IsComplete(Quest("more_room")));
    CHECK(Items().Coins()->Count == coins);
}

TEST_CASE_FIXTURE(QuestsTown, "A quest whose count was damaged counts anew") {
    Begin("dear_guests");
    QuestList& list = Quests().QuestsSpecial;
    std::string saved = list.Serialize().ToJson();
    std::size_t count = saved.find("\"p\":0");
    REQUIRE(count != std::string::npos);
    list.Deserialize(JsonObject::FromJson(saved.replace(count, 5, "\"p\":-9999")));
    list.Begin(true);
    REQUIRE(Order("dear_guests"));
    CHECK(list.Serialize().ToJson().find("\"p\":0") != std::string::npos);
}

TEST_CASE_FIXTURE(QuestsTown, "Who has a quest for the player waits until the screen is free") {
    Quests().QuestsSpecial.EraseProgress();
    Quests().QuestsSpecial.MaxActive = 1;
    Quests().Begin(false);
    auto isOffered = [] { return Scenes::Find("Interface/QuestOffer/Panel")->IsActive(); };
    CHECK_FALSE(isOffered());
    Frames(90);
    CHECK(isOffered());
    Frames(90);
    Picture("quest_offer");
    ShopWindow::Show();
    Frames(10);
    CHECK_FALSE(isOffered());
    GUIManager::CloseAllWindows(true);
    Frames(30);
    CHECK(isOffered());
    CHECK(Tap("QuestOffer/Panel"));
    CHECK_FALSE(isOffered());
    CHECK(Quests().IsPlaying(Quest("clear_paths")));
    // Its button leads to the obstacles.
    Frames(60);
    Language::SwitchLanguage(LanguageCode::RU);
    CHECK(Tap("Quests/Buttons/quest_button"));
    Picture("quest_russian");
    auto* lesson = Scenes::Active()->AddObject("Lesson")->AddComponent<TutorialBase>();
    auto* select = lesson->GetObject()->AddComponent<TutorialActionSelectQuestTask>();
    select->TaskType = ClassInfo::Of<QuestLogicClearGarbage>();
    lesson->Stages = {select, lesson->GetObject()->AddComponent<TutorialActionPause>()};
    lesson->RefreshLinks();
    lesson->Begin();
    CHECK(lesson->UITargets().size() == 1);
    lesson->Stop();
    Frames(30);
    TapAt({981, 277});
    Frames(120);
    Picture("quest_where");
    CHECK(FloatingGUI::DoesExists(Order("clear_paths")->Active()));
    // Given up, it leaves the column and pays nothing.
    int coins = Items().Coins()->Count;
    Order("clear_paths")->Active()->Abandon();
    Frames(60);
    CHECK_FALSE(Tap("Quests/Buttons/quest_button"));
    CHECK(Items().Coins()->Count == coins);
}

TEST_CASE_FIXTURE(QuestsTown, "A quest that suits the town is still offered after a restart") {
    Quests().QuestsSpecial.EraseProgress();
    Player::Current()->Save();
    Restart(60);
    Frames(120);
    CHECK(Quests().QuestsSpecial.IsQuestPending(Quest("clear_paths")));
}

TEST_CASE_FIXTURE(QuestsTown, "A round that was saved before there were more quests goes on as it was") {
    QuestList& round = Quests().QuestsGeneric;
    JsonObject saved = round.Serialize();
    saved.Set("o", JsonArray(std::vector{62, 60, 61}));
    round.Deserialize(saved);
    Restart(10);
    CHECK(Quests().QuestsGeneric.Quests().size() == 3);
}

TEST_CASE_FIXTURE(QuestsTown, "A quest keeps what it asked for, whatever has become of the town") {
    Begin("clear_paths");
    auto asked = [&] { return Order("clear_paths")->Acts[0]->GetObjectives()[0].MaxProgress; };
    int before = asked();
    CHECK(before > 1);
    ClearObstacles(before - 1);
    Restart(60);
    REQUIRE(Order("clear_paths"));
    CHECK(asked() == before);
    ClearObstacles(1);
    CHECK(Quests().IsClaimable(Order("clear_paths")));
}

TEST_CASE_FIXTURE(QuestsTown, "A visit to a friend neither pays a quest twice nor takes its goods twice") {
    Begin("wood_and_stone");
    Give("log", 20);
    Give("stone", 20);
    auto goods = [&] { return Items().ItemCount("log") + Items().ItemCount("stone"); };
    auto visit = [&] {
        Player::Current()->Save();
        Players::LoadFriend("42");
        Frames(120);
        REQUIRE(Player::Active() != Player::Current());
        Quests().Begin(true);
        CHECK(Quests().ActiveQuests().empty());
        Players::ReturnHome();
        Frames(120);
        REQUIRE(Player::Active() == Player::Current());
    };
    ServerDataTransfer::SaveDataOnPref("42", TextMap{{"en", "{}"}, {"lvl", "5"}}, "42");
    REQUIRE(Quests().IsClaimable(Order("wood_and_stone")));
    int asked = Order("wood_and_stone")->Active()->GetObjectives()[0].MaxProgress;
    int owned = goods();
    int experience = Items().Experience()->Count;
    visit();
    CHECK(goods() == owned);
    CHECK(Quests().GetReward(Order("wood_and_stone")));
    // The stage is still there, for the player wants to see the reward.
    visit();
    Frames(700);
    CHECK(Quests().IsComplete(Quest("wood_and_stone")));
    CHECK(goods() == owned - asked);
    CHECK(Items().Experience()->Count == experience + Quest("wood_and_stone")->Reward.back()->Count);
}

TEST_CASE_FIXTURE(QuestsTown, "Who needs stones is led to a rock that can be reached") {
    Begin("harbour_stone");
    QuestActions* stage = Order("harbour_stone")->Active();
    auto* step = static_cast<QuestLogicCollect*>(stage->logic[0].Get());
    // Ships bring planks, but not before the port is repaired.
    step->Item = Stack("plank", 2);
    stage->Show();
    CHECK(GUIManager::GetOpened<ShopWindow>());
    step->Item = Stack("stone", 2);
    stage->Show();
    SceneObject* shown = FloatingGUI::GetTarget(GameCamera::instance());
    REQUIRE(shown);
    CHECK(shown->GetComponent<EntityView>()->Entity->EntityData() == Row("boulder"));
}

TEST_CASE_FIXTURE(QuestsTown, "A quest's button shines as long as nothing is left to do") {
    auto isShining = [&](const char* quest) {
        Frames(60);
        return Button(quest) && Button(quest)->shine->IsActive();
    };
    Begin("first_medal");
    Give("wheat", 30);
    CHECK_FALSE(isShining("first_medal"));
    Player::Current()->Achievements->Achivements[0].GetReward();
    CHECK(isShining("first_medal"));

    Begin("more_room");
    Give("plank", 2);
    Give("nail", 2);
    Give("carrot", 5);
    CHECK(Items().GetStorage("store_goods")->TryUpgrade());
    CHECK(isShining("more_room"));
    Items().RemoveItem(Stack("carrot", 1), nullptr, StatisticTag::SELL);
    CHECK_FALSE(isShining("more_room"));
}

TEST_CASE_FIXTURE(QuestsTown,
                  "A quest that is over during its own greeting leaves the others their buttons") {
    const std::vector<const QuestData*> played{Quest("griffin_home"), Quest("mermaid_song"),
                                               Quest("earn_money")};
    for (QuestList* list : Quests().AllQuests()) {
        list->EraseProgress();
        for (const QuestData* quest : list->AuthoredQuests()) {
            if (!Extensions::Contains(played, quest)) list->ForceCompleteQuest(quest);
        }
    }
    Quests().QuestsStory.BeginPending(Quest("griffin_home"));
    Quests().QuestsGeneric.BeginPending(Quest("mermaid_song"));
    Frames(60);
    QuestActionsOrder* order = Order("griffin_home");
    while (order->Active() != order->Acts[2]) order->Active()->Stop();
    Frames(200);
    auto* board = dynamic_cast<EntityBoard*>(Town().GetEntity("griffin_board").Get());
    board->OnQuestComplete(board, std::make_shared<SharedQuest::element_type>());
    CHECK(Tap("Tutorial/Panel/Next"));
    CHECK(Quests().GetReward(order));
    Frames(400);
    CHECK_FALSE(Order("griffin_home"));
    CHECK(Button("mermaid_song"));
}

TEST_CASE_FIXTURE(QuestsTown, "A quest tells that something has happened to what it asks for") {
    Give("egg", 1);
    Begin("hungry_hens");
    Frames(60);
    REQUIRE(Button("hungry_hens"));
    SceneObject* mark = Button("hungry_hens")->indicatorUpdate->GetObject();
    CHECK_FALSE(mark->IsActive());
    Give("egg", 1);
    CHECK(mark->IsActive());
    Picture("quest_progress");
    Give("egg", 17);
    QuestsInterface::Show(Order("hungry_hens"), true);
    Frames(10);
    auto* line = static_cast<QuestLine*>(GUIManager::GetWindow<QuestsInterface>()->questItem->Item(0));
    CHECK(line->itemProgress->text == "18 / 3");
    Picture("quest_enough");
}

TEST_CASE_FIXTURE(QuestsTown, "Every arrow of a quest leads somewhere, or says why not") {
    Player::Current()->SetLevel(12);
    GameCamera& camera = *GameCamera::instance();
    for (QuestList* list : Quests().AllQuests()) {
        // A new round has an order of its own.
        std::vector<const QuestData*> quests = list->Quests();
        for (const QuestData* quest : quests) {
            CAPTURE(quest->name);
            Begin(quest->name);
            QuestActionsOrder* order = Order(quest->name);
            // Nobody pays rent yet.
            if (quest->name == "earn_money" && !order) continue;
            REQUIRE(order);
            for (const Ref<QuestActions>& stage : order->Acts) {
                for (const QuestActions::Objective& line : stage->GetObjectives()) {
                    CAPTURE(line.Text);
                    GUIManager::CloseAllWindows(true);
                    SoaringText::instance()->Hide();
                    camera.ClearTarget();
                    line.Show();
                    bool isPointing = FloatingGUI::GetTarget(stage) || FloatingGUI::GetTarget(&camera);
                    CHECK((isPointing || GUIManager::IsWindowOpened<ShopWindow>() ||
                           SoaringText::instance()->IsActive()));
                }
            }
        }
    }
}

TEST_CASE_FIXTURE(QuestsTown, "A guest whom the arrow shows can be tapped") {
    Begin("dear_guests");
    Frames(60);
    Order("dear_guests")->Active()->Show();
    Frames(90);
    Ref<EntityBase> guest = Town().GetEntity("guest_farmer");
    Picture("quest_guest");
    TapAt(OnScreen(guest->ViewObjectWorldPosition() + Vector3(0, 0.3f, 0)));
    CHECK(GUIManager::IsWindowOpened<UIMobsInterface>());
}

TEST_CASE_FIXTURE(QuestsTown, "A wish that the arrow shows is seen, and is gone once it is fulfilled") {
    Begin("good_service");
    Ref<EntityCitizen> baker = OnlyCustomer("citizen_baker");
    Bubbles::HideAll(baker->BubbleNode(), false);
    Order("good_service")->Active()->Show();
    Frames(60);
    CHECK(Bubbles::Get(baker->BubbleNode(), ""));
    Serve(baker);
    Frames(300);
    CHECK_FALSE(Bubbles::Get(baker->BubbleNode(), ""));
}

TEST_CASE_FIXTURE(QuestsTown, "Who is inside with a wish is looked for at that door") {
    Begin("good_service");
    Ref<EntityCitizen> baker = OnlyCustomer("citizen_baker");
    REQUIRE(baker->Target());
    baker->ViewObjectDestroy();
    QuestActions* stage = Order("good_service")->Active();
    stage->Show();
    CHECK(FloatingGUI::GetTarget(stage) == baker->Target()->ViewGameObject());
}

TEST_CASE_FIXTURE(QuestsTown, "Goods are counted as they come, as they lie there or as they go") {
    auto& step = *Quest("harbour_stone")->Stages()[0]->logic[0];
    int before = Items().ItemCount("wheat");
    struct Case {
        const char* kind;
        // After five have come, and after three of them have gone.
        int more, less;
    };
    for (const Case& test : {Case{"Collect", 5, 5},
                             {"Store", before + 5, before + 2},
                             {"Bring", before + 5, before + 2},
                             {"Spend", 0, 3}}) {
        CAPTURE(std::string(test.kind));
        CHECK(Content::ReadFields(step, "Item wheat 100\nQuestKind " + std::string(test.kind), "step"));
        Begin("harbour_stone");
        auto progress = [&] { return Order("harbour_stone")->Active()->GetObjectives()[0].Progress; };
        Give("wheat", 5);
        CHECK(progress() == test.more);
        Items().RemoveItem(Stack("wheat", 3), nullptr, StatisticTag::SELL);
        CHECK(progress() == test.less);
        Items().RemoveItem(Stack("wheat", 2), nullptr, StatisticTag::SELL);
    }
}

TEST_CASE_FIXTURE(QuestsTown, "An easy quest pays by itself; this one counts work as it begins") {
    CHECK(Content::ReadFields(*Quest("busy_oven")->Stages()[0]->logic[0], "Job BeginJob", "step"));
    Begin("busy_oven");
    QuestActions* stage = Order("busy_oven")->Active();
    stage->SetEasyModeAllowed(true);
    stage->SetEasyMode(true);
    stage->SetAutoCollect(QuestActions::AutoCollectMode::AutoComplete);
    auto jobs = Town().GetEntity("bakery")->GetData<ComponentJobQueueData>();
    for (int left = stage->GetObjectives()[0].MaxProgress; left > 0; --left) {
        CHECK_FALSE(stage->IsComplete());
        jobs->AddJob(ItemDatabase::instance()->Item("bread"));
        jobs->DoCurrentJob();
    }
    Frames(400);
    CHECK(Quests().IsComplete(Quest("busy_oven")));
}
