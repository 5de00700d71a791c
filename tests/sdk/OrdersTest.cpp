#include "engine/base/Random.h"
#include "game/Scripts/OtherQuest/CarQuestInfo.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Examples/Database/TaskDatabase.h"
#include "sdk/Scripts/Quests/QuestConnections.h"
#include "sdk/Scripts/Quests/Tasks.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "tests/sdk/ItemsTown.h"

namespace {

// Two generators: one asks for stone and wheat, the other has orders written by hand.
struct OrderTown : ItemsTown {
    Ref<TaskDatabase> table = TaskDatabase::instance();
    Ref<Tasks> book = player->Tasks;

    OrderTown() {
        REQUIRE(Content::Read(R"(
TaskData wishes
    id 0
    category Citizen
    RequestList
        SourceList
            -
                Items stone
                Arguments
                    - M 100
            -
                Items wheat
                Arguments
                    - M 2
TaskData letters
    id 1
    category Board
    PremadeQuests
        -
            ID 3
            tasks
                - Items_Get 10 2
        -
            ID 4
            levelNeeded 5
            previousQuests 3
            tasks
                - Items_Use 10 2
                - Items_Get 21 1
)",
                              "orders"));
        const_cast<ItemData*>(ItemDatabase::instance()->Item("stone"))->BasicPrice = 10;
        const_cast<ItemData*>(ItemDatabase::instance()->Item("wheat"))->BasicPrice = 5;
        TaskDatabase::CategorySettings settings;
        settings.Category = QuestType::Citizen;
        settings.TaskItemCount = Expression("min(M, PF*S/(SF*P))");
        settings.CurrencyRewards.emplace_back().Type = ItemDatabase::instance()->basicCurrency;
        table->Settings = {settings, settings};
        table->Settings.back().Category = QuestType::Board;
        table->AfterLoad();
    }
    std::string Asked(const SharedQuest& order) {
        std::string text;
        for (const SharedTask& task : order->tasks)
            text += std::to_string(task->itemCount) + " " + task->Data()->name + ", ";
        text += "for";
        for (const SharedReward& reward : order->rewards)
            text += " " + std::to_string(reward->itemCount) + " " + reward->Data()->name;
        return text;
    }
};

}  // namespace

TEST_CASE_FIXTURE(OrderTown, "an order is worth its price, however its items are capped") {
    int draws = 0;
    // The first of the list comes first, and the last draw is the one for a reward of goods.
    Random::Script chance([&](double low, double) { return ++draws == 4 ? 0.3 : low; });
    CHECK(Asked(table->Item("wishes")->Generate()) == "6 stone, 2 wheat, for 70 coin");
    CHECK(Asked(table->Item("wishes")->Generate(ItemDatabase::instance()->Item("wheat"))) ==
          "2 wheat, for 10 coin");
    CHECK_FALSE(table->Item("wishes")->Generate(ItemDatabase::instance()->Item(bread)));
    table->Settings.clear();
    ExpectError("has no settings");
    CHECK_FALSE(table->Item("wishes")->Generate());
}

TEST_CASE_FIXTURE(OrderTown, "orders written by hand come once, each in its turn") {
    const TaskData* row = table->Item("letters");
    SharedQuest first = book->AddQuest(row);
    REQUIRE(first->ID == 3);
    CHECK(first->ComplexID() == ((2 << 16) | 3));
    // It is held, so the next one is made up.
    CHECK(book->AddQuest(row)->ID == -1);
    CHECK(book->QuestCancel(first));
    CHECK(book->AddQuest(row) == first);
    CHECK(book->QuestReject(first));
    CHECK(book->AddQuest(row)->ID == -1);
    player->SetLevel(5);
    SharedQuest second = book->AddQuest(row);
    REQUIRE(second->ID == 4);
    second->tasks[0]->SetProgress(1);
    second->SetGiver(2);

    // The holder keeps the record; the book keeps what is done.
    JsonObject held = JsonObject::FromJson(second->Serialize().ToJson());
    JsonObject rejected = JsonObject::FromJson(first->Serialize().ToJson());
    JsonObject section = JsonObject::FromJson(book->Serialize().ToJson());
    second->tasks[0]->SetProgress(0);
    second->SetGiver(0);
    book->BeforeDeserialize();
    book->Deserialize(section);
    CHECK(book->Serialize() == section);
    CHECK(book->AddQuest(held) == second);
    CHECK(second->tasks[0]->progress() == 1);
    CHECK(second->questGiver == 2);
    CHECK(book->AddQuest(rejected)->state == QuestState::Complete);
    CHECK(book->ActiveQuests.size() == 1);
}

TEST_CASE_FIXTURE(OrderTown,
                  "who must ask for something rather has no order than one that asks for nothing") {
    for (TaskDatabase::CategorySettings& settings : table->Settings) settings.TaskSize = Expression("0");
    CHECK(book->AddQuest(table->Item("wishes"))->tasks.empty());
    CHECK_FALSE(book->AddRequest(table->Item("wishes")));
    CHECK(book->ActiveQuests.size() == 1);
}

TEST_CASE_FIXTURE(OrderTown, "what a friend has done for an order isn't done in the own town") {
    JsonObject held = JsonObject::FromJson(R"({"id":4,"ow":1,"task":[{"p":1},{"p":0}]})");
    SharedQuest own = book->AddQuest(held);
    Player* guest = Player::Create();
    SharedQuest theirs = guest->Tasks->AddQuest(JsonObject::FromJson(R"({"id":4,"ow":1,"task":[{"p":2}]})"));
    CHECK(theirs->tasks[0]->progress() == 2);
    CHECK(guest->Tasks->QuestComplete(theirs));
    CHECK(own->tasks[0]->progress() == 1);
    CHECK(own->state == QuestState::Active);
}

TEST_CASE_FIXTURE(OrderTown, "an order that was settled doesn't come back with its holder") {
    SharedQuest order = book->AddQuest(table->Item("wishes"));
    CHECK(order->Serialize() == order->Serialize());
    order->SetTime(Clocks::time + 600);
    CHECK(book->QuestReject(order));
    JsonObject held = JsonObject::FromJson(order->Serialize().ToJson());
    SharedQuest again = book->AddQuest(held);
    CHECK(again->state == QuestState::Complete);
    CHECK(again->time() == Clocks::time + 600);
    CHECK(Asked(again) == Asked(order));
    CHECK(book->ActiveQuests.empty());
}

TEST_CASE_FIXTURE(OrderTown, "goods are handed in only when the pay fits") {
    auto order = std::make_shared<QuestInfo>();
    order->tasks.push_back(std::make_shared<QuestTask>(bread, 2));
    order->rewards.push_back(std::make_shared<QuestReward>(wood, 500));
    order->state = QuestState::Active;
    CHECK_FALSE(order->ready());
    Add(bread, 3);
    CHECK(order->ready());
    int done = 0;
    _QuestHelper::TryExchangeItems(order, [&] { ++done; });
    CHECK(items->ItemCount(bread) == 3);
    order->rewards[0]->itemCount = 2;
    _QuestHelper::TryExchangeItems(order, [&] { ++done; });
    CHECK(done == 1);
    CHECK(items->ItemCount(bread) == 1);
    CHECK(items->ItemCount(wood) == 2);
}

TEST_CASE_FIXTURE(OrderTown, "a vehicle's order is loaded piece by piece") {
    CarQuestInfo car;
    for (int item : {bread, stone}) {
        car.tasks.push_back(std::make_shared<OtherQuestTask>(
            &car, Item::Make(item, 5), ItemList{Item::Make(coins, 10), Item::Make(wood, 1)}));
    }
    Add(stone, 5);
    CHECK(car.GetCoinReward() == 20);
    CHECK_FALSE(car.IsReady());
    car.SetTaskLoad(*car.tasks[1]);
    car.SetTaskDone(*car.tasks[0]);
    car.SetTaskDone(*car.tasks[0]);
    CHECK(car.rewards.size() == 1);
    CHECK(car.IsReady());

    CarQuestInfo read;
    read.Deserialize(JsonObject::FromJson(car.Serialize().ToJson()));
    CHECK(read.Serialize().ToJson() == car.Serialize().ToJson());
    CHECK(read.tasks[1]->State() == OtherQuestState::sbLoad);
    CHECK_FALSE(read.CheckTasksDone());
    CHECK(read.SetDone().size() == 2);
}
