/*
 * Follows a bakery's jobs from the order to the claimed product, also through saves, visits,
 * purchases and handlers that interfere. The fixture's handlers append a word to one shared record
 * for each event, and Take returns the words since the last call and empties it, so a compared
 * string shows the order of events. Pass moves time in one leap. After a load or a visit the
 * entity and its queue have to be looked up again.
 */
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Scripts/Entities/Components/ComponentJobQueueData.h"
#include "sdk/Scripts/Entities/Components/NextProducer.h"
#include "sdk/Scripts/Networking/ServerDataTransfer.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "tests/sdk/ItemsTown.h"

namespace {

// The handlers capture nothing and write here. The string outlives each test, so the fixture
// clears it.
std::string calls;

// A bakery with one slot beside the running job; it can have two. Bread takes 60 seconds, wheat 30.
struct Bakery : ItemsTown {
    EntityBase* entity = Build(Row("bakery"));
    ComponentJobQueueData* queue = entity->GetData<ComponentJobQueueData>();

    Bakery() {
        calls.clear();
        using Data = ComponentJobQueueData;
        Data::OnGlobalProduceEnqueue.Add(player, [](Data*, SharedJob) { calls += "enqueue "; });
        Data::OnGlobalProduceBegin.Add(player, [](Data*, SharedJob) { calls += "begin "; });
        Data::OnGlobalProduceFinish.Add(player, [](Data*, SharedJob) { calls += "finish "; });
        Data::OnGlobalDropUpdate.Add(player, [](Data*) { calls += "drops "; });
        Data::OnGlobalDropClaimed.Add(player, [](Data*, SharedDrop) { calls += "claimed "; });
        Data::OnGlobalDropsClaimed.Add(player, [](Data*) { calls += "all-claimed "; });
        queue->OnProduceUpdate.Add(player, [](Data*, SharedJob) { calls += "update "; });
    }
    // Time goes by without a frame, then the town catches up.
    void Pass(int seconds) {
        // Both clocks move by the same amount before the single update. One call may thus have to
        // end several jobs: Pass(100) covers a bread of 60 seconds and a wheat of 30.
        Time::SetUnix(Time::UnixExact() + seconds);
        Clocks::time += seconds;
        player->Entities->ForceUpdate();
    }
    SharedJob Make(const char* item) { return queue->AddJob(ItemDatabase::instance()->Item(item)); }
    std::string Take() { return std::exchange(calls, ""); }
};

}  // namespace

TEST_CASE_FIXTURE(Bakery, "jobs are made one after another and wait to be claimed") {
    CHECK(Make("bread"));
    // An idle queue starts a job as soon as it is added; a busy one only reports the enqueue.
    CHECK(Take() == "enqueue begin ");
    CHECK(entity->CurrentEntityState() == EntityState::PRODUCE);
    CHECK(Make("wheat"));
    CHECK(Take() == "enqueue ");
    // One job runs and one waits, so the queue is full. The refused order leaves no event, as the
    // next Take shows.
    CHECK_FALSE(Make("bread"));
    Pass(59);
    CHECK(Take() == "update ");
    Pass(1);
    // The product is stored before the wheat begins, all within the update that reaches second 60.
    CHECK(Take() == "finish drops begin update ");
    REQUIRE(queue->GetDrop().size() == 1);

    // The bread's drop holds two units and only one is taken here, so the drop stays with a count
    // of 1.
    CHECK(queue->ClaimDrop(true));
    CHECK(items->ItemCount(bread) == 1);
    CHECK(queue->GetDrop()[0]->Count == 1);
    CHECK(Take() == "drops claimed ");
    CHECK(items->Experience()->Count == 5);
    Pass(30);
    CHECK(Take() == "finish drops ");
    CHECK(entity->CurrentEntityState() == EntityState::NONE);
    CHECK(queue->ClaimDropAll());
    CHECK(items->ItemCount(bread) == 2);
    CHECK(items->ItemCount(10) == 1);
    // Each of the two drops reports its own claim, then the list reports once for both.
    CHECK(Take() == "claimed claimed drops all-claimed ");
}

TEST_CASE_FIXTURE(Bakery, "the town works on while the player is away") {
    Make("bread");
    Make("wheat");
    player->Save();
    Frames(1);
    Time::SetUnix(Time::UnixExact() + 900);
    Take();
    player->Load();
    Frames(5);
    entity = player->Entities->GetEntity("bakery");
    queue = entity->GetData<ComponentJobQueueData>();
    // The 900 seconds cover both jobs, 60 + 30, and their events come in the order of a running
    // town. No update appears, because that handler was added to the old queue.
    CHECK(Take() == "finish drops begin finish drops ");
    REQUIRE(queue->GetDrop().size() == 2);
    CHECK(queue->GetDrop()[0]->ID == bread);
    CHECK(entity->CurrentEntityState() == EntityState::NONE);
}

TEST_CASE_FIXTURE(Bakery, "a visit to a friend counts nothing twice") {
    Scenes::Active()->AddObject("Players")->AddComponent<Players>();
    // The friend's job ends within the 60 seconds waited during the visit.
    std::string end = std::to_string(Clocks::time + 45);
    std::string theirs =
        R"({"v":3,"max":11,"list":[{"eId":20,"sId":101,"cm":{"JOB":{"jb":[{"i":11,"c":2,"t":)" + end +
        "}]}}}]}";
    ServerDataTransfer::SaveDataOnPref("42", {{"en", theirs}}, "42");
    Make("bread");
    Make("wheat");
    Wait(1);
    Take();
    Players::LoadFriend("42");
    Wait(5);
    REQUIRE(Player::Active() != player);
    CHECK(Take() == "begin ");
    // Their bread is done, and ours too, but that is for us to see at home.
    Wait(60);
    CHECK(Take() == "finish drops ");
    Players::ReturnHome();
    Wait(5);
    REQUIRE(Player::Active() == player);
    entity = player->Entities->GetEntity("bakery");
    queue = entity->GetData<ComponentJobQueueData>();
    CHECK(entity->ViewObject);
    // Some 71 seconds have passed at home, so the bread is done and the wheat is under way. It
    // begins twice in the record: once when the bread ends, and once as a job found running on
    // loading, like the friend's above.
    CHECK(Take() == "finish drops begin begin ");
    Wait(30);
    CHECK(Take() == "finish drops ");
    CHECK(queue->GetDrop().size() == 2);
}

TEST_CASE_FIXTURE(Bakery, "an entity may go when its job is done") {
    EntityBase* other = Build(Row("bakery"));
    other->GetData<ComponentJobQueueData>()->AddJob(10);
    Make("bread");
    Make("wheat");
    // The handler destroys the building in the middle of the town's update. Its wheat must not
    // begin any more, and the other building must still get its turn: the second finish in the
    // record is that one's timer.
    queue->OnDropUpdate.Add(player, [this](ComponentJobQueueData*) { entity->Destroy(false, true); });
    Take();
    Pass(100);
    CHECK(Take() == "finish drops finish drops ");
    CHECK(player->Entities->GetEntities().size() == 1);
    CHECK(other->CurrentEntityState() == EntityState::NONE);
}

TEST_CASE_FIXTURE(Bakery, "gems hurry a job and buy slots") {
    items->AddItem(gems, 20, nullptr, StatisticTag::DEBUG);
    Make("bread");
    Make("wheat");
    // 60 seconds cost one gem; the next job starts from now.
    CHECK(queue->SpeedUp());
    CHECK(items->Gems()->Count == 19);
    CHECK(queue->GetCurrentJob()->Timer() == 30);
    // A price of -1 means that there is no such slot to buy, as two are the limit here.
    CHECK(queue->SlotPrice(3) == -1);
    // The price is asked before the purchase, so that it can be compared with the gems that are
    // gone.
    int price = queue->SlotPrice(2);
    CHECK(queue->SlotPurchase());
    CHECK(items->Gems()->Count == 19 - price);
    CHECK(queue->GetQueueSlots() == 2);
    CHECK_FALSE(queue->SlotPurchase());
}

TEST_CASE_FIXTURE(Bakery, "what doesn't fit into the storage waits on") {
    Make("bread");
    Make("bread");
    Pass(120);
    Add(bread, 60);
    // With 60 loaves the storage has no room, and both drops stay.
    CHECK_FALSE(queue->ClaimDropAll());
    CHECK(queue->GetDrop().size() == 2);
    CHECK(items->RemoveItem(bread, 2, nullptr, StatisticTag::NONE));
    // One drop of two fills the storage from 58 to 60 again. The call succeeds although the other
    // drop is left, and that one keeps its full count.
    CHECK(queue->ClaimDropAll());
    CHECK(queue->GetDrop().size() == 1);
    CHECK_FALSE(queue->ClaimDrop(false));
    CHECK(queue->GetDrop()[0]->Count == 2);
    CHECK(items->ItemCount(bread) == 60);
}

TEST_CASE_FIXTURE(Bakery, "a product that left the database yields nothing, a timer needs none") {
    ExpectError("Ids that saves know must stay");
    // The job runs its time although the item is unknown; it just leaves no drop, and the logged
    // error is expected.
    CHECK(queue->AddJob(10, 15, 1));
    CHECK(queue->AddJob(10));
    Pass(20);
    CHECK(queue->GetDrop().empty());
    CHECK_FALSE(queue->GotJob());
    // Two of the three stored drops are kept. An entry that can't be used is skipped without
    // losing those after it.
    queue->Deserialize(JsonObject::FromJson(R"({"dr":[{"i":15,"c":2},{"i":-1},{"i":11,"c":1}]})"));
    REQUIRE(queue->GetDrop().size() == 2);
    CHECK(queue->GetDrop()[1]->ID == bread);
}

TEST_CASE_FIXTURE(Bakery, "each finished job brings its own bonus for a while") {
    auto* settings = queue->Settings();
    settings->UseBonusTime = true;
    settings->BonusTime = 100;
    settings->Bonus = Item::Make(wood, 1);
    Make("bread");
    Make("wheat");
    Pass(90);
    // The bread ended at second 60 and the wheat at 90, so both bonuses are younger than 100
    // seconds and lie beside the two products.
    CHECK(queue->GetDrop().size() == 4);
    CHECK(queue->ClaimDropAll());
    CHECK(items->ItemCount(wood) == 2);
    Make("bread");
    Pass(60);
    Pass(100);
    // The bonus has run out 100 seconds after the job; the product itself stays.
    REQUIRE(queue->GetDrop().size() == 1);
    CHECK(queue->GetDrop()[0]->ID == bread);
}

TEST_CASE_FIXTURE(Bakery, "the next producer makes the same, or the next product by its number") {
    std::vector<EntityBase*> others;
    for (int product : {15, bread, 10}) {
        EntityBase* other = Build(Row("bakery"));
        other->GetData<ComponentJobQueueData>()->AddJob(100, product, 1);
        others.push_back(other);
    }
    using namespace _ComponentJobQueueDataHelper;
    // The others make 15, 11 and 10. The lowest number that isn't below the asked one wins, so 12
    // finds 15; 16 is above them all and starts again at 10.
    for (auto [asked, found] : {std::pair{12, 0}, {15, 0}, {bread, 1}, {16, 2}, {1, 2}}) {
        CHECK(GetNextByCategory(entity, true, asked) == others[std::size_t(found)]);
    }
    // The flag chooses between busy and idle buildings. The fixture's own bakery is the only idle
    // one, and it is never its own successor.
    CHECK(GetNextByKind(entity, true) == others[0]);
    CHECK(GetNextByKind(entity, false) == nullptr);
    CHECK(GetNextByKind(others[0], false) == entity);
}

TEST_CASE_FIXTURE(Bakery, "a product is handed out once, whatever its handlers do") {
    Make("bread");
    Make("bread");
    Pass(120);
    REQUIRE(queue->GetDrop().size() == 2);
    int claims = 0;
    Subscription greedy = queue->OnDropClaimed.Subscribe([&](ComponentJobQueueData* data, SharedDrop) {
        // The first claim empties the list while the outer call is still going through it. Two
        // drops of two loaves must give 4, not more.
        if (++claims == 1) data->ClaimDropAll();
    });
    CHECK(queue->ClaimDropAll());
    CHECK(items->ItemCount(bread) == 4);

    greedy.Drop();
    Make("bread");
    Pass(60);
    SharedDrop loaf = queue->GetDrop()[0];
    // This handler asks for the same loaf again while its units are being added to the storage.
    // The count may rise only from 4 to 6.
    Subscription quick =
        items->ItemsUpdatedEvent.Subscribe([&](int, int, StatisticTag) { queue->ClaimDrop(loaf); });
    CHECK(queue->ClaimDrop(loaf));
    CHECK(items->ItemCount(bread) == 6);

    quick.Drop();
    Make("bread");
    Make("bread");
    Pass(120);
    Subscription deadly = queue->OnDropClaimed.Subscribe([&](ComponentJobQueueData*, SharedDrop) {
        // The handler runs for the second drop too, when the building is already destroyed. Both
        // drops still reach the player: 6 + 4 = 10.
        if (entity->IsAlive()) entity->Destroy(false, true);
    });
    queue->ClaimDropAll();
    CHECK(items->ItemCount(bread) == 10);
}

TEST_CASE_FIXTURE(Bakery, "a handler that fails doesn't leave the building busy for good") {
    Make("bread");
    Subscription broken = queue->OnProduceFinish.Subscribe(
        [](ComponentJobQueueData*, SharedJob) { throw std::runtime_error("no finish today"); });
    ExpectError("no finish today");
    Pass(60);
    // The exception is logged instead of reaching the test, and the state is reset all the same.
    CHECK(entity->CurrentEntityState() == EntityState::NONE);
    // The end of a job may be moved while it runs.
    SharedJob job = Make("wheat");
    // The wheat's 30 seconds shrink to 10, so the queue has to go by the job's present end and not
    // by one noted at the start.
    job->endingTime -= 20;
    broken.Drop();
    Pass(10);
    CHECK(queue->GetDrop().size() == 2);
}
