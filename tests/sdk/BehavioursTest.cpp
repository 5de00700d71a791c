#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Scripts/Database/FilterValues.h"
#include "sdk/Scripts/Entities/Behaviours/EntityGarbage.h"
#include "sdk/Scripts/Entities/Behaviours/EntityMovingProducer.h"
#include "sdk/Scripts/Entities/Behaviours/EntityPlant.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "tests/sdk/ItemsTown.h"

namespace {

constexpr int wheat = 10;

// Every type makes 2 loaves of 3 wheat in 60 seconds, and has one slot beside the running job.
struct Yard : ItemsTown {
    std::string calls;
    FilterValuesLocalData* values = Create<FilterValuesLocalData>();

    template <class T>
    T* Make() {
        EntityData* row = Row("bakery");
        row->IndividualBehaviour = ClassInfo::Of<T>();
        Content::Add(values);
        row->GetSettings<ComponentFilterSettings>()->FilterDataLocal = {values};
        auto* made = dynamic_cast<T*>(Build(row));
        Frames(5);
        REQUIRE(made->ViewObject);
        calls.clear();
        return made;
    }
    void Pass(int seconds) {
        Time::SetUnix(Time::UnixExact() + seconds);
        Clocks::time += seconds;
        player->Entities->ForceUpdate();
    }
    auto Note(const char* what) {
        return [this, what](auto*) { calls += what; };
    }
    std::string Take() { return std::exchange(calls, ""); }
};

}  // namespace

TEST_CASE_FIXTURE(Yard, "products are collected in order, and a full storage is no success") {
    EntityProducer::OnTryCollect.Add(player, [this](EntityProducer*) {
        calls += "try ";
        return false;
    });
    EntityProducer::OnTryCollect.Add(player, [](EntityProducer*) { return true; });
    EntityProducer::OnStart.Add(player, Note("start "));
    EntityProducer::OnReady.Add(player, Note("ready "));
    EntityProducer::OnCollect.Add(player, Note("collect "));
    EntityProducer::OnIdle.Add(player, Note("idle "));
    auto* mill = Make<EntityProducer>();
    Add(wheat, 9);
    CHECK(mill->StartJob());
    CHECK(mill->StartJob());
    // The queue is full: nothing is taken for what can't be made.
    CHECK_FALSE(mill->StartJob());
    CHECK(items->ItemCount(wheat) == 3);
    CHECK_FALSE(mill->TryCollect(nullptr));
    CHECK(Take() == "start ");
    Pass(60);
    CHECK(Take() == "ready start ");
    CHECK(mill->TryCollect(nullptr));
    CHECK(Take() == "try collect idle ");
    Pass(60);
    Take();
    items->AddItem(bread, 100, nullptr, StatisticTag::DEBUG, ProcessMethod::NoCheck);
    CHECK_FALSE(mill->TryCollect(nullptr));
    CHECK(Take() == "try ready ");
    CHECK_FALSE(mill->TryCollect(mill->GetDrop()[0]));
    CHECK(Take() == "try ready ");
    CHECK(mill->IsReady());
}

TEST_CASE_FIXTURE(Yard, "an obstacle costs a tool for each life, and goes with the last one") {
    values->SetValue("Lives", 2);
    values->SetValue("Required", const_cast<ItemData*>(ItemDatabase::instance()->Item(stone)));
    auto* rock = Make<EntityGarbage>();
    bool isAllowed = false;
    EntityCollectable::OnCollect.Add(player, [&](EntityCollectable*, bool) { return isAllowed; });
    EntityCollectable::OnCollect.Add(player, [](EntityCollectable*, bool) { return true; });
    EntityCollectable::OnCollected.Add(player, Note("collected "));
    EntityGarbage::OnRemoved.Add(player, Note("removed "));
    CHECK_FALSE(rock->Collect(false));
    Add(stone, 3);
    CHECK_FALSE(rock->Collect(false));
    CHECK(items->ItemCount(stone) == 3);
    isAllowed = true;
    CHECK(rock->Collect(false));
    CHECK(items->ItemCount(stone) == 2);
    CHECK(rock->Lives == 1);
    JsonObject saved = rock->Serialize();
    CHECK(JSONHelper::Get(saved, "lv", 0) == 1);
    CHECK(Take() == "collected ");
    CHECK(rock->Collect(true));
    CHECK(items->ItemCount(stone) == 2);
    CHECK(Take() == "collected removed ");
    CHECK(player->Entities->GetEntities().empty());
}

TEST_CASE_FIXTURE(Yard, "an animal makes its product again and again after one feeding") {
    values->SetValue("collect_count", 3);
    auto* sheep = Make<EntityMovingProducer>();
    CHECK(sheep->IsHungry());
    Add(wheat, 6);
    CHECK_FALSE(sheep->StartJob(ItemDatabase::instance()->Item(stone)));
    CHECK(sheep->StartJob(ItemDatabase::instance()->Item(wheat)));
    CHECK(items->ItemCount(wheat) == 3);
    CHECK(sheep->Charges() == 2);
    Pass(3);
    REQUIRE(sheep->IsReady());
    // What waits is never replaced, neither by a feeding nor after a restart.
    CHECK_FALSE(sheep->StartJob());
    sheep->Start();
    CHECK(sheep->GetDrop().size() == 1);
    CHECK_FALSE(sheep->OnTap(false));
    for (int left : {1, 0}) {
        CHECK(sheep->OnTap(true));
        CHECK(sheep->Charges() == left);
        Pass(60);
    }
    CHECK(JSONHelper::Get(sheep->Serialize(), "c", -1) == 0);
    CHECK(sheep->OnTap(true));
    CHECK(sheep->IsHungry());
    CHECK(items->ItemCount(bread) == 6);
}

TEST_CASE_FIXTURE(Yard, "a tree bears fruit as often as it has lives") {
    values->SetValue("Lives", 2);
    EntityPlant::OnCollect.Add(player, Note("picked "));
    auto* tree = Make<EntityPlant>();
    CHECK_FALSE(tree->OnTap(true));
    Pass(60);
    CHECK(tree->GotDrop());
    items->AddItem(bread, 100, nullptr, StatisticTag::DEBUG, ProcessMethod::NoCheck);
    CHECK(tree->OnTap(true));
    CHECK(Take() == "");
    items->RemoveItem(bread, 100, nullptr, StatisticTag::DEBUG);
    for (int harvest = 0; harvest < 2; ++harvest) {
        CHECK_FALSE(tree->Collect(true));
        CHECK(tree->OnTap(true));
        CHECK(tree->OnTap(true));
        CHECK(Take() == "picked picked ");
        Pass(60);
    }
    CHECK(tree->IsDead());
    CHECK(tree->Collect(false));
    CHECK(player->Entities->GetEntities().empty());
}
