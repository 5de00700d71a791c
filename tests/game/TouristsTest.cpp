#include <doctest/doctest.h>

#include "game/Scripts/GUI/Windows/TouristZone/UIShopInTouristZoneInterface.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Scripts/Entities/Behaviours/Characters/EntityTourist.h"
#include "sdk/Scripts/Entities/Behaviours/Characters/EntityTradeZone.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Networking/ServerDataTransfer.h"
#include "sdk/Scripts/Quests/Tasks.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/Units/TouristSpawner.h"
#include "sdk/Scripts/User/Players.h"
#include "sdk/Scripts/Zones/AreaManager.h"
#include "tests/game/TestTown.h"

namespace {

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
    void Save() {
        Player::Current()->Save();
        Pass(8);
    }
    void Serve(EntityTourist* tourist) {
        REQUIRE(tourist->CurrentQuest());
        for (const SharedTask& task : tourist->CurrentQuest()->tasks)
            Items().AddItem(task->Item(), nullptr, StatisticTag::NONE, ProcessMethod::NoCheck);
        UIShopInTouristZoneInterface::Show(tourist);
        auto* window = GUIManager::GetWindow<UIShopInTouristZoneInterface>();
        REQUIRE(window->IsOpened());
        Frames(60);
        Picture("tourist_window");
        window->OnRecieptEnter();
        CHECK_FALSE(window->IsOpened());
    }
    TouristSpawner& Spawner() { return *TouristSpawner::Instance; }
};

float DistanceOnGround(const Vector3& one, const Vector3& other) {
    return (Vector3(one.x, 0, one.z) - Vector3(other.x, 0, other.z)).Length();
}

}  // namespace

TEST_CASE_FIXTURE(Resort, "A tourist asks, is served, celebrates and leaves, and is back two hours later") {
    Save();
    REQUIRE(Tourists().size() == 2);
    Ref<EntityTourist> tourist = Tourists()[0];
    Pass(2);
    Picture("tourist_comes");
    Pass(30);
    Picture("tourist_waits");
    CHECK(tourist->IsWaitingForQuest());
    Serve(tourist);
    std::int64_t served = Clocks::time;
    Pass(2);
    Picture("tourist_celebrates");
    CHECK(tourist->ViewObject);
    Vector3 last;
    for (int second = 0; second < 60 && tourist->ViewObject; ++second) {
        last = tourist->ViewObjectPosition();
        Pass(1);
    }
    CHECK_FALSE(tourist->ViewObject);
    CHECK(DistanceOnGround(last, Spawner().ExitPoint) < 2);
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
    CHECK(errors == "");
}
