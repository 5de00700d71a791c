#include <fmt/format.h>

#include "engine/base/Random.h"
#include "sdk/Examples/Database/Quests/QuestActionsOrder.h"
#include "sdk/Examples/Database/Quests/QuestDatabase.h"
#include "sdk/Scripts/Entities/Components/ComponentJobQueueData.h"
#include "sdk/Scripts/Quests/ZQQuestManager.h"
#include "tests/sdk/ItemsTown.h"

namespace {

constexpr int wheat = 10;

struct QuestTown : ItemsTown {
    const QuestData* Quest(const char* name) { return QuestDatabase::instance()->Item(name); }
    QuestActionsOrder* Order(const char* name) { return quests.GetActive(Quest(name)); }
    // Gives the lists their quests, and begins.
    void Play(const char* lists) {
        REQUIRE(Content::ReadFields(quests, lists, "lists"));
        quests.SetQuestsEnabled(true);
        Frames(20);
    }
    void Reload() {
        player->Save();
        player->Load();
        Frames(20);
        REQUIRE(player->Loaded());
    }
    int Gems() { return items->ItemCount(gems); }
    int Coins() { return items->ItemCount(coins); }

    ZQQuestManager& quests = *player->Quests;
};

}  // namespace

TEST_CASE_FIXTURE(QuestTown, "A reward is paid once, whenever the player quits") {
    Play("QuestsStory\n    quests errand\n    UseQuestPending no");
    QuestActionsOrder* order = Order("errand");
    REQUIRE(order);
    CHECK_FALSE(quests.GetReward(order));
    Add(wheat, 6);
    Reload();
    // It waits for the player, who has to press the button.
    order = Order("errand");
    CHECK(order->IsLoaded());
    CHECK(Gems() == 0);
    ItemList paid;
    CHECK(quests.GetReward(order, &paid));
    CHECK(paid.size() == 1);
    CHECK_FALSE(quests.GetReward(order));
    CHECK(Gems() == 2);
    CHECK(items->ItemCount(wheat) == 1);
    // The stage has not moved on yet, and the wheat is gone.
    Reload();
    Frames(60);
    CHECK_FALSE(quests.GetReward(Order("errand")));
    CHECK(Order("errand")->Active() == Order("errand")->Acts[1]);
    Add(bread, 1);
    Reload();
    CHECK(quests.IsComplete(Quest("errand")));
    CHECK(Gems() == 2);
    CHECK(items->ItemCount(wheat) == 1);
}

TEST_CASE_FIXTURE(QuestTown, "A quest with a step that lacks something is reported, and never begins") {
    struct Case {
        std::string step, fault, field = "";
    };
    const Case cases[] = {
        {"QuestFeedMobsQueue", "MobQueue has an empty place", "MobQueue nobody"},
        {"QuestLogicBoardComplete", "TargetEntity is not specified"},
        {"QuestLogicBuild", "Data is not specified"},
        {"QuestLogicBuildFence", "Data is not specified", "SelectionType ByCategory"},
        {"QuestLogicCollect", "Item is not specified"},
        {"QuestLogicCollectMoney", "ItemType is not specified"},
        {"QuestLogicCompleteTasks", "Target is not specified"},
        {"QuestLogicDoJob", "Entities are not specified!"},
        {"QuestLogicExtendStorage", "StorageEntity is not specified"},
        {"QuestLogicGetDrop", "No item is specified"},
        {"QuestLogicGetRandomDrop", "ItemToGet is not specified"},
        {"QuestLogicRepairEntity", "Target is not specified"},
        {"QuestLogicTreeCollect", "TargetEntity is not specified"},
        {"QuestLogicUseRecipe", "Item is not specified"},
    };
    std::string names;
    for (const auto& [step, fault, field] : cases) {
        CAPTURE(step);
        names += " no_" + step;
        std::string quest = fmt::format(R"(
QuestData no_{0}
    order no_{0}
template no_{0}
    component QuestActionsOrder
        Acts
            - QuestActions
                Stages
                    - {0}
                        {1}
)",
                                        step, field);
        ExpectError("test:");
        CHECK_FALSE(Content::Read(quest, "test"));
        CHECK(Content::Faults().back() == "test:2: " + step + ": " + fault);
    }
    Play(("QuestsStory\n    quests" + names + " errand\n    UseQuestPending no").c_str());
    CHECK(quests.ActiveQuests().size() == 1);
    CHECK(Order("errand"));
}

TEST_CASE_FIXTURE(QuestTown, "What a quest can do without is reported, and keeps nobody from playing it") {
    ExpectError("Entity at position 1 is not specified!\nEntity bakery got level 2 while quest got level 1");
    ExpectError("There is no EntityData \"mill\"");
    ExpectError("Entity for DoJob Quest is not specified!");
    ExpectError("Target does not implement interface EntityDatabase.IUnlockable");
    CHECK_FALSE(Content::Read(R"(
QuestData work
    id 90
    UsePending no
    order work
template work
    component QuestActionsOrder
        Acts
            - QuestActions
                Stages
                    - QuestLogicDoJob
                        Entities bakery mill
                        Objectives
                            -
            - QuestActions
                Stages
                    - QuestLogicRepairEntity
                        Target bakery
)",
                              "test"));
    player->SetLevel(2);
    Play("QuestsStory\n    quests work\n    UseQuestPending no");
    CHECK(quests.ActiveQuests().size() == 1);
}

TEST_CASE_FIXTURE(QuestTown, "A quest may pay what it counts") {
    Play("QuestsStory\n    quests savings\n    UseQuestPending no");
    Add(coins, 10);
    Frames(60);
    CHECK(Coins() == 160);
    CHECK(quests.IsComplete(Quest("savings")));
}

TEST_CASE_FIXTURE(QuestTown, "A reward that nobody can claim is paid all the same, though there is no room") {
    std::string told;
    auto watch = Log::Watch([&](LogType, std::string_view line) { told += line; }, true);
    Play("QuestsStory\n    quests gift\n    UseQuestPending no");
    // Nor is a larger storage offered: it wouldn't be needed.
    CHECK(told.find("UIDialog") == std::string::npos);
    CHECK(items->ItemCount(wood) == 9999);
    CHECK(quests.IsComplete(Quest("gift")));
}

TEST_CASE_FIXTURE(QuestTown, "Quests that are over at once are played once in a round") {
    std::string told;
    ZQQuestManager::OnQuestComplete.Add(player, [&](QuestActionsOrder*) { told += "ended "; });
    // Who hears of the begin late may still read the quest.
    ZQQuestManager::OnQuestBegin.Add(
        player, [&](QuestActionsOrder* order) { told += order->OwnerQuest ? "begun " : "gone "; });
    Play("QuestsGeneric\n    quests walk stroll\n    UseQuestPending no");
    CHECK(told == "ended begun ended begun ");
    CHECK(Gems() == 2);
    Time::SetUnix(Time::UnixExact() + 3700);
    Wait(3);
    CHECK(Gems() == 4);
}

TEST_CASE_FIXTURE(QuestTown, "When the last quest of a round is over at once, the next round begins") {
    Random::Script lowest([](double low, double) { return low; });
    quests.QuestsGeneric.ForceCompleteQuest(Quest("errand"));
    Play("QuestsGeneric\n    quests errand walk\n    UseQuestPending no");
    CHECK(Order("errand"));
}

TEST_CASE_FIXTURE(QuestTown, "Offers come by the importance of their kind, and wait for room") {
    std::string told;
    ZQQuestManager::OnQuestPending.Add(player, [&](const QuestData* quest) { told += quest->name + " "; });
    Play("QuestsGeneric\n    quests chore\nMaxQuestsActive 2");
    CHECK(quests.QuestPending() == Quest("chore"));
    REQUIRE(Content::ReadFields(quests, "QuestsStory\n    quests duty\nQuestsCharacter\n    quests favour",
                                "more"));
    quests.Begin(false);
    CHECK(quests.QuestPending() == Quest("favour"));
    // Only two at a time.
    CHECK_FALSE(quests.QuestsStory.IsQuestPending(Quest("duty")));
    CHECK(told == "chore favour ");
    CHECK(quests.QuestPendingBegin());
    CHECK(quests.IsPlaying(Quest("favour")));
    CHECK(quests.QuestPending() == Quest("chore"));
    // What ran goes on after a restart, though others would come first.
    CHECK(quests.QuestPendingBegin());
    quests.MaxQuestsActive = 1;
    Reload();
    CHECK(quests.ActiveQuests().size() == 1);
    CHECK(quests.IsPlaying(Quest("favour")));
    quests.MaxQuestsActive = 2;
    Reload();
    CHECK(quests.IsPlaying(Quest("chore")));
    CHECK(Order("chore")->IsLoaded());
}

TEST_CASE_FIXTURE(QuestTown, "A new list offers as many quests as it has room for") {
    Play("QuestsCharacter\n    quests favour chore\n    MaxActive 2");
    CHECK(quests.QuestsQueued().size() == 2);
}

TEST_CASE_FIXTURE(QuestTown, "A quest that is done stays done when it moves to another list") {
    quests.QuestsCharacter.ForceCompleteQuest(Quest("duty"));
    Reload();
    Play("QuestsSpecial\n    quests duty");
    CHECK_FALSE(quests.QuestPending());
}

TEST_CASE_FIXTURE(QuestTown, "A quest asks for what suits the level at which it began") {
    ExpectError("Objective in DoJob is Null");
    auto* jobs = Build(Row("bakery"))->GetData<ComponentJobQueueData>().Get();
    auto line = [&] { return Order("baking")->Active()->GetObjectives()[0]; };
    player->SetLevel(3);
    Play("QuestsGeneric\n    quests baking\n    UseQuestPending no");
    // Nothing suits the player yet.
    CHECK(Order("baking")->Active()->GetObjectives().empty());
    player->SetLevel(7);
    CHECK(line().MaxProgress == 2);
    jobs->AddJob(30, wheat, 1);
    CHECK(line().Progress == 1);
    player->SetLevel(10);
    Reload();
    CHECK(line().MaxProgress == 2);
    CHECK(line().Progress == 1);
    quests.GetActive(Quest("baking"))->Active()->Abandon();
    quests.Begin(false);
    // What was counted before doesn't count again.
    CHECK(line().MaxProgress == 9);
    CHECK(line().Progress == 0);
}

TEST_CASE_FIXTURE(QuestTown, "A quest whose building has left the content asks for another") {
    auto* jobs = Build(Row("bakery"))->GetData<ComponentJobQueueData>().Get();
    player->SetLevel(7);
    Play("QuestsGeneric\n    quests baking\n    UseQuestPending no");
    // This was asked of the one that is gone.
    jobs->AddJob(30, wheat, 1);
    std::string saved = quests.QuestsGeneric.Serialize().ToJson();
    const std::string bakery = "\"e\":101";
    REQUIRE(saved.find(bakery) != std::string::npos);
    saved.replace(saved.find(bakery), bakery.size(), "\"e\":999");
    quests.QuestsGeneric.Deserialize(JsonObject::FromJson(saved));
    quests.Begin(false);
    CHECK(Order("baking")->IsLoaded());
    jobs->AddJob(30, wheat, 1);
    CHECK(Order("baking")->Active()->GetObjectives()[0].Progress == 1);
}

TEST_CASE_FIXTURE(QuestTown, "A step that waited for a level isn't given up after a restart") {
    ExpectError("Objective in DoJob is Null");
    Build(Row("bakery"));
    player->SetLevel(3);
    Play("QuestsGeneric\n    quests feast\n    UseQuestPending no");
    // Only the first step has looked for what it asks.
    player->SetLevel(5);
    CHECK(Order("feast")->Active()->GetObjectives().size() == 1);
    Reload();
    auto jobs = player->Entities->GetEntity(Row("bakery"))->GetData<ComponentJobQueueData>();
    for (int i = 0; i < 3; ++i) jobs->AddJob(30, wheat, 1);
    REQUIRE(Order("feast"));
    REQUIRE(Order("feast")->Active()->GetObjectives().size() == 2);
    CHECK(Order("feast")->Active()->GetObjectives()[1].MaxProgress > 0);
}

TEST_CASE_FIXTURE(QuestTown, "A step that is done doesn't count on after a restart") {
    Build(Row("bakery"));
    player->SetLevel(5);
    Play("QuestsGeneric\n    quests feast\n    UseQuestPending no");
    // How many more jobs the first step asks for after this one.
    auto work = [&] {
        auto jobs = player->Entities->GetEntity(Row("bakery"))->GetData<ComponentJobQueueData>();
        jobs->AddJob(30, wheat, 1);
        jobs->DoCurrentJob();
        QuestActions::Objective line = Order("feast")->Active()->GetObjectives()[0];
        return line.MaxProgress - line.Progress;
    };
    while (work() > 0) {
    }
    Reload();
    CHECK(work() == 0);
}
