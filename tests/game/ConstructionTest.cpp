#include <doctest/doctest.h>

#include "game/Tovrana/Population.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Scripts/Entities/Behaviours/EntityBuilder.h"
#include "sdk/Scripts/Entities/Components/NextProducer.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Map/ComponentMapObject.h"
#include "sdk/Scripts/Map/Map.h"
#include "tests/game/TestTown.h"

namespace {

const Vector3 ground(16, 0, 9);

struct SiteTown : TestTown {
    std::string events;

    SiteTown() {
        Frames(120);
        Items().AddItem(Stack("coin", 5000), nullptr, StatisticTag::DEBUG, ProcessMethod::NoCheck);
        auto note = [this](const char* what) {
            return [this, what](auto*, bool isDone) { events += std::string(what) + (isDone ? "+ " : "- "); };
        };
        confirmed = EntityBuilder::OnGlobalConfirm.Subscribe(note("confirmed"));
        built = EntityBuilder::OnGlobalBuilt.Subscribe(note("built"));
    }
    const EntityData* Row(const char* name) { return EntityDatabase::instance()->Item(name); }
    EntitiesController& Entities() { return *Player::Current()->Entities; }
    Ref<EntityBuilder> Drag(const char* name) {
        Press({640, 100});
        Frames(1);
        Ref<EntityBuilder> site = EntityBuilder::CreateDraggable(Row(name), true);
        site->OnConfirm.Add(Map::instance().Get(),
                            [this](bool isAccepted) { events += isAccepted ? "yes " : "no "; });
        site->OnBuilt.Add(Map::instance().Get(),
                          [this](bool isBuilt) { events += isBuilt ? "done " : "undone "; });
        site->MapObject()->GetObject()->SetPosition(ground);
        Map::instance()->OnObjectDragProgress();
        Release({640, 100});
        return site;
    }
    Ref<EntityBuilder> Finished(const char* name) {
        Ref<EntityBuilder> site = EntityBuilder::CreateStatic(Row(name), ground, true);
        Frames(10);
        return site;
    }
    void TapOn(EntityBuilder* site) { site->MapObject()->OnTap(); }
    std::string Events() { return std::exchange(events, ""); }

private:
    Subscription confirmed;
    Subscription built;
};

}  // namespace

TEST_CASE_FIXTURE(SiteTown, "Everybody hears in order how a building site does") {
    Ref<EntityBuilder> site = Drag("house_1");
    REQUIRE(Map::instance()->DragAccept());
    CHECK(Events() == "yes confirmed+ ");
    site->BuildTimerComplete();
    Frames(10);
    int experience = Items().Experience()->Count;
    TapOn(site);
    // An impatient second tap changes nothing.
    TapOn(site);
    Frames(80);
    Picture("tent_open");
    Frames(220);
    CHECK_FALSE(site);
    CHECK(Events() == "done built+ ");
    CHECK(Items().Experience()->Count == experience + Row("house_1")->GetPack()->expOnBuild);

    Drag("house_1");
    Map::instance()->DragCancel(true);
    CHECK(Events() == "no confirmed- ");
    Frames(10);
    Drag("bench");
    Map::instance()->DragCancel(true);
    CHECK(Events() == "no confirmed- undone built- ");
}

TEST_CASE_FIXTURE(SiteTown, "Who will live in a house that is being built needs room already") {
    const EntityData* row = Row("house_1");
    Population& people = *Player::Current()->Population;
    people.SetLimit(people.population() + 2 * Population::GetPopulationInfo(row).Value - 1);
    CHECK(row->CanBuy() == EntityData::CanBuyResult::Success);
    Finished("house_1");
    CHECK(row->CanBuy().Message == "FailPopulationLimit");
}

TEST_CASE_FIXTURE(SiteTown, "A tent that is being opened isn't carried away") {
    Player::Current()->SetLevel(Map::instance()->minDragLevel);
    Ref<EntityBuilder> site = Finished("house_1");
    GameCamera::instance()->ShowInstant(ground);
    Frames(30);
    auto tent = site->GetViewComponentInChildren<TentGenerator>();
    // It ends its hop first, which takes longer than a long press.
    while (tent->IsResting()) Frames(1);
    TapOn(site);
    Press(OnScreen(site->ViewObjectPosition()));
    bool isCarried = false;
    while (site) {
        Frames(1);
        isCarried |= Map::IsDragging();
    }
    CHECK_FALSE(isCarried);
}

TEST_CASE_FIXTURE(SiteTown, "Who quits while a paid tent opens doesn't pay again") {
    const_cast<EntityData*>(Row("sawmill"))->shopPacks[0].FinalizePrice = {Stack("log", 2)};
    Ref<EntityBuilder> site = Finished("sawmill");
    Frames(60);
    TapOn(site);
    Frames(30);
    Picture("site_price");
    REQUIRE(Tap("Dialog/Buttons/dialog_button_confirm"));
    Restart(10);
    Frames(60);
    site = Entities().GetEntity<EntityBuilder>();
    REQUIRE(site);
    CHECK(site->IsComplete());
    TapOn(site);
    Frames(300);
    CHECK_FALSE(site);
    CHECK(Entities().GetEntity(Row("sawmill")));
}

TEST_CASE_FIXTURE(SiteTown, "A house gives the experience that it was sold with, also after a restart") {
    const EntityData* row = Row("house_1");
    const EntityBuildData& pack = row->shopPacks.front();
    // It is the last one that the level allows.
    for (EntityBase* house : Entities().GetEntities(row)) house->Destroy(false, true);
    for (int i = 1; i < pack.maxSelfCount; ++i) EntityBase::Create(row, {float(30 + i), 0, 30});
    Finished("house_1");
    Restart(10);
    int experience = Items().Experience()->Count;
    TapOn(Entities().GetEntity<EntityBuilder>());
    Frames(300);
    CHECK(Items().Experience()->Count == experience + pack.expOnBuild);
}

TEST_CASE_FIXTURE(SiteTown, "Who hurries a building site is led to the next one, whatever is built there") {
    Ref<EntityBuilder> house = Finished("house_1");
    Ref<EntityBuilder> mill = EntityBuilder::CreateStatic(Row("mill"), {4, 0, 20}, true);
    for (EntityBuilder* site : {house.Get(), mill.Get()}) site->jobs->AddJob(100);
    Entities().GetEntity(Row("bakery"))->GetData<ComponentJobQueueData>()->AddJob(100);
    CHECK(_ComponentJobQueueDataHelper::GetNextByCategory(house, true, -1) == mill);
    CHECK(_ComponentJobQueueDataHelper::GetNextByCategory(mill, true, -1) == house);
}

TEST_CASE_FIXTURE(SiteTown, "A site without a tent is opened by the second tap") {
    // What was never for sale can be unpacked too.
    Ref<EntityBuilder> site = Finished("lighthouse");
    REQUIRE(site->Pack());
    DestroyNow(site->GetViewComponentInChildren<TentGenerator>());
    TapOn(site);
    CHECK(site);
    TapOn(site);
    CHECK_FALSE(site);
    CHECK(Entities().GetEntity(Row("lighthouse")));
}
