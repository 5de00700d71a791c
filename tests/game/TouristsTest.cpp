#include <doctest/doctest.h>

#include <algorithm>
#include <map>

#include "game/Scripts/GUI/Windows/TouristZone/UIShopInTouristZoneInterface.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Scripts/Entities/Behaviours/Characters/EntityTourist.h"
#include "sdk/Scripts/Entities/Behaviours/Characters/EntityTradeZone.h"
#include "sdk/Scripts/Entities/Components/ComponentAnimator.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Networking/ServerDataTransfer.h"
#include "sdk/Scripts/Quests/Tasks.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/Units/TouristSpawner.h"
#include "sdk/Scripts/User/Players.h"
#include "sdk/Scripts/Zones/AreaManager.h"
#include "tests/game/TestTown.h"

namespace {

float DistanceOnGround(const Vector3& one, const Vector3& other) {
    return (Vector3(one.x, 0, one.z) - Vector3(other.x, 0, other.z)).Length();
}

// The snowy square is open, at six minutes past three in the afternoon.
class Resort : public TestTown {
public:
    Resort() {
        Player::Current()->SetLevel(9);
        Area* square = AreaManager::GetArea(5);
        square->Set(true, true);
        square->Apply(true);
        Frames(10);
    }
    void Pass(int seconds) { Frames(seconds * 4, 0.25f); }
    // While nobody looks.
    void Skip(int seconds) {
        Time::SetUnix(Time::UnixExact() + seconds);
        Pass(3);
    }
    std::vector<EntityTourist*> Tourists() {
        return Player::Active()->Entities->GetEntities<EntityTourist>();
    }
    void Look(const std::string& name) {
        GUIManager::CloseAllWindows(true);
        Frames(20);
        GameCamera::instance()->ShowInstant({29, 0, 29});
        Picture(name);
    }
    void Save() {
        Player::Current()->Save();
        Pass(8);
    }
    int Decorations() {
        return Items().ItemCount("gingerbread") + Items().ItemCount("glass_ball") +
               Items().ItemCount("tree_star");
    }
    void Serve(EntityTourist* tourist) {
        REQUIRE(tourist->CurrentQuest());
        int decorations = Decorations();
        for (const SharedTask& task : tourist->CurrentQuest()->tasks) {
            // The window shows no number.
            CHECK(task->itemCount == 1);
            Items().AddItem(task->Item(), nullptr, StatisticTag::NONE, ProcessMethod::NoCheck);
        }
        UIShopInTouristZoneInterface::Show(tourist);
        auto* window = GUIManager::GetWindow<UIShopInTouristZoneInterface>();
        REQUIRE(window->IsOpened());
        Frames(60);
        Picture("tourist_window");
        // From the cell to the tourist.
        Press({720, 580});
        Frames(2);
        for (float x : {660.0f, 560.0f, 400.0f}) {
            Move({x, 580});
            Frames(2);
        }
        Release({400, 580});
        Frames(5);
        CHECK_FALSE(window->IsOpened());
        CHECK(Decorations() == decorations + 1);
    }
    // Where he is gone in a puff.
    float DistanceFromExit(EntityTourist* tourist) {
        Vector3 place;
        for (int second = 0; second < 60 && tourist->ViewObject; ++second) {
            place = tourist->ViewObjectPosition();
            Pass(1);
        }
        CHECK_FALSE(tourist->ViewObject);
        return DistanceOnGround(place, Spawner().ExitPoint);
    }
    TouristSpawner& Spawner() { return *TouristSpawner::Instance; }
};

}  // namespace

TEST_CASE_FIXTURE(Resort, "A tourist asks, is served, celebrates and leaves, and is back two hours later") {
    Save();
    REQUIRE(Tourists().size() == 2);
    Ref<EntityTourist> tourist = Tourists()[0];
    Pass(2);
    Look("tourist_comes");
    // Also who is served on his way in goes out by the exit.
    Ref<EntityTourist> other = Tourists()[1];
    CHECK_FALSE(other->IsWaitingForQuest());
    Serve(other);
    CHECK(DistanceFromExit(other) < 2);
    Look("tourist_waits");
    CHECK(tourist->IsWaitingForQuest());
    TapAt(OnScreen(tourist->ViewObjectWorldPosition() + Vector3(0, 0.3f, 0)));
    CHECK(GUIManager::IsWindowOpened<UIShopInTouristZoneInterface>());
    GUIManager::CloseAllWindows(true);
    Serve(tourist);
    std::int64_t served = Clocks::time;
    Pass(2);
    Look("tourist_celebrates");
    CHECK(tourist->GetData<ComponentAnimatorData>()->animator()->StateName().starts_with("Joy"));
    CHECK(DistanceFromExit(tourist) < 2);
    JsonObject record = tourist->Serialize();
    CHECK(JSONHelper::Get(record, "r", 0) == 1);
    CHECK(std::abs(JSONHelper::Get<std::int64_t>(record, "nxt", 0) - served - 7200) <= 1);
    for (const char* key : {"qst", "itm", "trg"}) CHECK_FALSE(record.ContainsKey(key));

    std::uint16_t id = tourist->ID();
    auto find = [&] {
        return dynamic_cast<EntityTourist*>(Player::Current()->Entities->GetEntityByID(id).Get());
    };
    Restart(4000);
    REQUIRE(find());
    CHECK_FALSE(find()->ViewObject);
    Skip(int(served + 7195 - Clocks::time));
    CHECK_FALSE(find()->ViewObject);
    Pass(5);
    REQUIRE(find()->ViewObject);
    CHECK(find()->QuestsComplete == 0);
    CHECK(find()->CurrentQuest());
    CHECK(DistanceOnGround(find()->ViewObjectPosition(), Spawner().EnterPoint) < 4);
}

TEST_CASE_FIXTURE(Resort, "A tourist strolls about in his place, but not while the player talks to him") {
    Save();
    Pass(30);
    EntityTourist* tourist = Tourists()[0];
    auto isHis = [&](EntityTradeZone* zone) { return EntityTourist::GetTourist(zone) == tourist; };
    auto zones = Player::Current()->Entities->GetEntities<EntityTradeZone>();
    EntityTradeZone* zone = *std::ranges::find_if(zones, isHis);
    auto walk = [&](int seconds) {
        float way = 0;
        while (seconds-- > 0) {
            Vector3 before = tourist->ViewObjectPosition();
            Pass(1);
            way += DistanceOnGround(tourist->ViewObjectPosition(), before);
            CHECK(DistanceOnGround(tourist->ViewObjectPosition(), zone->ViewObjectPosition()) < 1.2f);
        }
        return way;
    };
    CHECK(walk(300) > 2);
    CHECK(tourist->IsWaitingForQuest());
    UIShopInTouristZoneInterface::Show(tourist);
    CHECK(walk(60) == 0);
}

TEST_CASE_FIXTURE(Resort, "Who may ask twice waits two minutes, and so does who finds no place") {
    Spawner().MaxTaskAsked = 2;
    Save();
    Ref third = dynamic_cast<EntityTourist*>(
        EntityBase::Create(EntityDatabase::instance()->Item("tourist"), Spawner().EnterPoint));
    Pass(2);
    CHECK_FALSE(third->CurrentQuest());
    Ref<EntityTourist> first = Tourists()[0];
    // On his way he can be served too. His place is free from then on.
    Serve(first);
    std::int64_t served = Clocks::time;
    auto wishes = [](EntityTourist* tourist) { return tourist->CurrentQuest() != nullptr; };
    std::int64_t firstAsks = 0, thirdAsks = 0;
    while (Clocks::time < served + 130) {
        Pass(1);
        if (!firstAsks && wishes(first)) firstAsks = Clocks::time - served;
        if (!thirdAsks && wishes(third)) thirdAsks = Clocks::time - served;
    }
    CHECK(first->ViewObject);
    CHECK(thirdAsks > 100);
    CHECK(thirdAsks <= 120);
    // Again there is no place for the first.
    CHECK(firstAsks == 0);
    Serve(third);
    Pass(125);
    CHECK(wishes(first));
}

TEST_CASE_FIXTURE(Resort, "Tourists leave when the town closes, and none comes before it opens again") {
    Save();
    REQUIRE(Tourists().size() == 2);
    Pass(30);
    auto setHour = [&](int hour) { Skip((hour * 3600 - int(Clocks::time % 86400) + 86400) % 86400 + 60); };
    // Also from a player who is about to serve them.
    UIShopInTouristZoneInterface::Show(Tourists()[0]);
    setHour(19);
    Save();
    for (EntityTourist* tourist : Tourists()) CHECK_FALSE(tourist->CurrentQuest());
    auto* window = GUIManager::GetWindow<UIShopInTouristZoneInterface>();
    window->OnRecieptEnter();
    CHECK_FALSE(window->IsOpened());
    Pass(60);
    CHECK(Tourists().empty());
    Player::Current()->SetLevel(10);
    Pass(8);
    CHECK(Tourists().empty());
    TouristSpawner::SpeedUp();
    Pass(8);
    CHECK(Tourists().size() == 2);
    Restart(0);
    Pass(8);
    CHECK(Tourists().size() == 2);
    Spawner().SetMobsEnabled(false);
    CHECK(Tourists().empty());
    Save();
    CHECK(Tourists().empty());
}

TEST_CASE_FIXTURE(Resort, "After a visit each tourist stands where he stood") {
    Save();
    Pass(40);
    auto places = [&] {
        std::map<std::uint16_t, EntityTourist*> found;
        for (EntityTradeZone* zone : Player::Active()->Entities->GetEntities<EntityTradeZone>()) {
            if (EntityTourist* tourist = EntityTourist::GetTourist(zone)) found[zone->ID()] = tourist;
        }
        return found;
    };
    auto ids = [&] {
        std::map<std::uint16_t, std::uint16_t> found;
        for (auto [zone, tourist] : places()) found[zone] = tourist->ID();
        return found;
    };
    auto before = ids();
    REQUIRE(before.size() == 2);
    auto orders = [] {
        auto isTheirs = [](const SharedQuest& order) { return order->OwnerID == 760; };
        return std::ranges::count_if(Player::Current()->Tasks->ActiveQuests, isTheirs);
    };
    Player::Current()->Save();
    ServerDataTransfer::SaveDataOnPref("42", Player::param(), "42");
    Players::LoadFriend("42");
    Pass(30);
    REQUIRE(Player::Active() != Player::Current());
    CHECK(ids() == before);
    Players::ReturnHome();
    Pass(30);
    CHECK(ids() == before);
    CHECK(orders() == 2);
    for (auto [zone, tourist] : places()) CHECK(tourist->IsWaitingForQuest());
}

TEST_CASE_FIXTURE(TestTown, "A new level at a friend's shows nothing of the own town there") {
    // The friend's square is closed.
    Player::Current()->Save();
    ServerDataTransfer::SaveDataOnPref("42", Player::param(), "42");
    AreaManager::GetArea(5)->Set(true, true);
    AreaManager::GetArea(5)->Apply(true);
    Players::LoadFriend("42");
    Frames(120);
    SetCitizens(true);
    auto isShown = [](EntityBase* entity) { return entity->ViewObject != nullptr; };
    Player::Current()->SetLevel(9);
    Frames(60, 0.25f);
    CHECK(Player::Current()->Entities->GetEntities<EntityBase>(isShown).empty());
    Players::ReturnHome();
    Frames(120, 0.25f);
    for (const char* name : {"tourist", "daily_chest"})
        CHECK(Player::Current()->Entities->GetEntity(name)->ViewObject);
}

TEST_CASE_FIXTURE(Resort, "No house can be built where visitors stand") {
    EntitiesController& town = *Player::Current()->Entities;
    auto house = town.GetEntity("house_1")->GetViewComponent<MapObject>();
    Frames(60);
    for (const EntityBase* place : town.GetEntities(EntityDatabase::instance()->Item("trade_zone")))
        CHECK_FALSE(Map::CheckFreeSpace(house, place->ViewObjectWorldPosition()));
}
