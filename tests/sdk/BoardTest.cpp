#include <set>

#include "sdk/Examples/Database/TaskDatabase.h"
#include "sdk/Scripts/Entities/Behaviours/Board/EntityBoard.h"
#include "sdk/Scripts/Entities/Behaviours/EntityRepairable.h"
#include "sdk/Scripts/Quests/Tasks.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "tests/sdk/ItemsTown.h"

namespace {

// Each order asks for a loaf and pays one plank.
struct BoardTown : ItemsTown {
    EntityBoard* board = nullptr;

    BoardTown() {
        REQUIRE(Content::Read(R"(
TaskData notes
    id 0
    category Board
    RequestList
        SourceList
            -
                Items bread
    RewardList
        SourceList
            -
                Items plank
)",
                              "notes"));
        TaskDatabase::CategorySettings settings;
        settings.Category = QuestType::Board;
        settings.TaskItemCount = Expression("1");
        settings.ItemDropProbability = Expression("2");
        TaskDatabase::instance()->Settings = {settings};
        TaskDatabase::instance()->AfterLoad();
        Row("house")->IndividualBehaviour = ClassInfo::Of<EntityBoard>();
    }
    void Build(int level) {
        player->SetLevel(level);
        board = static_cast<EntityBoard*>(ItemsTown::Build(Row("house")));
        board->giverCount = 3;
        Frames(3);
    }
    void Reload(int seconds) {
        JsonObject record = JsonObject::FromJson(board->Serialize().ToJson());
        JsonObject section = JsonObject::FromJson(player->Tasks->Serialize().ToJson());
        board->Destroy(false, true);
        player->Tasks->BeforeDeserialize();
        player->Tasks->Deserialize(section);
        Time::SetUnix(Time::UnixExact() + seconds);
        Wait(1);
        board = static_cast<EntityBoard*>(ItemsTown::Build(Row("house")));
        board->Deserialize(record);
        Frames(3);
    }
};

}  // namespace

TEST_CASE_FIXTURE(BoardTown, "a board has a place for every five levels, and each giver brings one order") {
    for (auto [level, places] : {std::pair(4, 1), {5, 2}, {9, 2}, {15, 4}, {40, 9}, {70, 9}}) {
        Build(level);
        CHECK(int(board->Tasks.size()) == places);
        if (level == 15) {
            std::set<int> givers;
            for (int place = 1; place < 4; ++place)
                givers.insert(board->Tasks[std::size_t(place)]->questGiver);
            CHECK(givers == std::set{1, 2, 3});
            CHECK(board->Tasks[0]->questGiver == 0);
        }
        board->Destroy(false, true);
    }
}

TEST_CASE_FIXTURE(BoardTown, "a rejected order keeps its place for a while") {
    Build(10);
    SharedQuest order = board->Tasks[1];
    CHECK(board->TryRejectQuest(order));
    CHECK_FALSE(board->TryRejectQuest(order));
    board->TryCompleteQuest(order);
    SUBCASE("in the running game") {
        Wait(599);
        CHECK(board->Tasks[1] == order);
        Wait(2);
        CHECK(board->Tasks[1] != order);
    }
    SUBCASE("also while the player is away") {
        Reload(500);
        CHECK(board->Tasks[1]->time() > 0);
        Reload(100);
    }
    SUBCASE("and no longer when the clock is set back") {
        Reload(-24 * 3600);
        CHECK(board->Tasks[1]->time() == Clocks::time + 600);
        Time::SetUnix(Time::UnixExact() - 24 * 3600);
        Wait(602);
    }
    SUBCASE("or until it is paid for") {
        Add(gems, 100);
        board->SpeedUp(order);
        board->SpeedUp(order);
    }
    REQUIRE(board->Tasks[1]);
    CHECK(board->Tasks[1]->time() <= 0);
    CHECK(board->Tasks[1]->state == QuestState::Active);
    CHECK(player->Tasks->ActiveQuests.size() == 3);
}

TEST_CASE_FIXTURE(BoardTown, "an order that can't be skipped stays") {
    Build(1);
    board->Tasks[0]->IsSkipable = false;
    CHECK_FALSE(board->TryRejectQuest(board->Tasks[0]));
    CHECK(board->Tasks[0]->time() <= 0);
}

TEST_CASE_FIXTURE(BoardTown, "a fulfilled order pays and makes room for the next") {
    Build(5);
    Add(bread, 2);
    std::string events;
    board->OnCollectReward.Add(board, [&](bool isCollected) { events += isCollected ? "paid " : "full "; });
    board->OnQuestComplete.Add(board, [&](EntityBoard*, SharedQuest) { events += "done "; });
    SharedQuest first = board->Tasks[0], second = board->Tasks[1];
    SUBCASE("at once") {
        board->TryCompleteQuest(first);
        CHECK(items->ItemCount(wood) == 1);
        board->TryCompleteQuest(second);
        CHECK(events == "paid done paid done ");
    }
    SUBCASE("or when the player collects") {
        board->DoPendRewards = true;
        first->rewards[0]->itemCount = 2;
        second->rewards[0]->itemCount = 3;
        board->TryCompleteQuest(first);
        board->TryCompleteQuest(first);
        board->TryCompleteQuest(second);
        REQUIRE(board->Rewards.size() == 1);
        CHECK(board->Rewards[0]->Count == 5);
        Reload(0);
        REQUIRE(board->Rewards.size() == 1);
        board->OnCollectReward.Add(board,
                                   [&](bool isCollected) { events += isCollected ? "paid " : "full "; });
        board->Rewards[0]->Count = 5000;
        CHECK_FALSE(board->TakeRewards());
        board->Rewards[0]->Count = 5;
        CHECK(board->TakeRewards());
        CHECK_FALSE(board->TakeRewards());
        CHECK(items->ItemCount(wood) == 5);
        CHECK(events == "done done full paid ");
    }
    CHECK(items->ItemCount(bread) == 0);
    CHECK(player->Tasks->ActiveQuests.size() == 2);
}

TEST_CASE_FIXTURE(BoardTown, "a board works once its building is repaired") {
    player->SetLevel(5);
    Row("bakery")->IndividualBehaviour = ClassInfo::Of<EntityRepairable>();
    auto* station = static_cast<EntityRepairable*>(ItemsTown::Build(Row("bakery")));
    board = static_cast<EntityBoard*>(ItemsTown::Build(Row("house")));
    board->station = Row("bakery")->id;
    Frames(3);
    CHECK_FALSE(board->IsUnlocked());
    CHECK(board->Tasks.empty());
    station->SetIsRepaired(true);
    station->OnFinalClick();
    CHECK(board->Tasks.size() == 2);
}
