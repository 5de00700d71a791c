#include <doctest/doctest.h>

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "game/Scripts/GUI/Windows/Production/UIFactory.h"
#include "game/Scripts/GUI/Windows/Progress/UIDailyBonus.h"
#include "game/Scripts/HouseFence/HouseFenceBuilder.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Examples/Database/Quests/QuestDatabase.h"
#include "sdk/Scripts/ClickerManager/ItemObject.h"
#include "sdk/Scripts/Entities/Behaviours/Board/EntityBoard.h"
#include "sdk/Scripts/Entities/Behaviours/EntityBuilder.h"
#include "sdk/Scripts/Entities/Behaviours/EntityYard.h"
#include "sdk/Scripts/Entities/Behaviours/Stations/EntityCamelcadeStation.h"
#include "sdk/Scripts/Entities/Behaviours/Stations/EntityPort.h"
#include "sdk/Scripts/Entities/Components/ComponentJobQueueData.h"
#include "sdk/Scripts/Map/ComponentMapObject.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Networking/ServerDataTransfer.h"
#include "sdk/Scripts/Quests/AchievementManager.h"
#include "sdk/Scripts/Quests/QuestReward.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "tests/game/TestTown.h"

namespace {

// In `damaged` lies a copy of the content for typos.
struct DamagedContent : TestTown {
    const std::string damaged = folder + "/content";

    DamagedContent() {
        std::filesystem::copy("content", damaged, std::filesystem::copy_options::recursive);
        Frames(120);
    }
    void Mistype(const std::string& file, const std::string& right, const std::string& wrong) {
        std::stringstream text;
        text << std::ifstream(damaged + "/" + file).rdbuf();
        std::string content = text.str();
        std::size_t found = content.find(right);
        REQUIRE(found != std::string::npos);
        std::ofstream(damaged + "/" + file) << content.replace(found, right.size(), wrong);
    }
    void Return(const std::string& content) {
        Restart(10, content);
        Frames(200);
    }
    template <class T>
    T& Find() {
        return *Player::Current()->Entities->GetEntity<T>();
    }
    bool IsComplete(const char* quest) {
        const QuestData* row = QuestDatabase::instance()->Item(quest);
        return row && Player::Current()->Quests->IsComplete(row);
    }
};

// A town with one of each thing that names a row. The damaged content lacks them all.
struct MissingRowsTown : DamagedContent {
    std::uint16_t house = 0;

    MissingRowsTown() {
        Mistype("database/items.town", "ItemData flour", "ItemDta flour");
        Mistype("database/items.town", "ItemData bread", "ItemDta bread");
        Mistype("database/entities.town", "EntityData house_1\n    id", "EntityData house_1\n\tid");
        Mistype("database/entities.town", "EntityData well", "EntityDta well");
        Mistype("database/trade.town", "EntityData notice_board", "EntityDta notice_board");
        Mistype("database/fences.town", "EntityData fence_white", "EntityDta fence_white");
        Mistype("database/quests.town", "QuestData old_cottage", "QuestDta old_cottage");
        Mistype("templates/areas.town", "index 1\n", "index 91\n");
        Mistype("templates/achievements.town", "            -\n                name ach_company",
                "        Achievements\n            -\n                name ach_company");

        AreaManager::GetArea(1)->Set(true, true);
        Player::Current()->Achievements->Achivements[company].progress = 3;
        Give({Stack("flour", 300)});
        house = Build("house_1", place);
        Build("house_1", {29, 0, 18});
        // Not finished yet.
        EntityBuilder::CreateStatic(Row("house_1"), {29, 0, 15}, false);
        Fences().AddFence(Row("fence_wood"), house);
        Fences().AddFence(Row("fence_white"), 25);
        Town().AddEntityInStorage(Town().GetEntity("well"));
        Bakery().AddJob(0, ItemDatabase::instance()->Item("bread")->id, 2);
        Frames(60);
        ItemObject::Create(Stack("bread", 1), {5, 0, 14});
    }

    const Vector3 place{26, 0, 18};
    static constexpr std::size_t company = 8;
    EntitiesController& Town() { return *Player::Current()->Entities; }
    HouseFenceBuilder& Fences() { return *HouseFenceBuilder::Instance(); }
    const EntityData* Row(const char* name) { return EntityDatabase::instance()->Item(name); }
    ComponentJobQueueData& Bakery() { return *Town().GetEntity("bakery")->GetData<ComponentJobQueueData>(); }
    std::uint16_t Build(const char* name, const Vector3& position) {
        EntityBase* built = EntityBase::Create(Row(name), position, 0, &Town());
        built->ViewObjectCreate();
        Frames(30);
        return built->ID();
    }
    // A friend who has other things.
    void Visit() {
        TextMap theirs = Player::param();
        theirs["it"] = theirs["zn"] = theirs["cdt"] = "{}";
        ServerDataTransfer::SaveDataOnPref("42", theirs, "42");
        Players::LoadFriend("42");
        Frames(100);
        REQUIRE(Player::Active() != Player::Current());
        Player::Current()->Save();
        Players::ReturnHome();
        Frames(100);
    }
    std::string Belongings() {
        std::ostringstream text;
        text << Items().ItemCount("flour") << " flour, " << Bakery().GetDrop().size() << " bread baked, "
             << ItemObject::Items.size() << " on the ground, " << Town().GetEntities(Row("house_1")).size()
             << " houses, " << Town().GetEntitiesInStorage().size() << " stored, fences"
             << (Fences().FenceExists(house) ? " of wood" : "")
             << (Fences().FenceExists(25) ? " and white" : "") << ", meadow "
             << (AreaManager::GetArea(1) && AreaManager::GetArea(1)->Unlocked()) << ", quest "
             << IsComplete("old_cottage") << ", company ";
        const auto& achievements = Player::Current()->Achievements->Achivements;
        text << (achievements.size() > company ? achievements[company].progress : 0);
        return text.str();
    }
};

}  // namespace

TEST_CASE_FIXTURE(MissingRowsTown, "What a town holds of missing rows is there again when they are back") {
    const std::string whole = Belongings();
    CHECK(whole ==
          "302 flour, 1 bread baked, 1 on the ground, 6 houses, 1 stored, fences of wood and white, "
          "meadow 1, quest 1, company 3");
    // Each record that is kept is told.
    ExpectError("");
    for (int session = 0; session < 2; ++session) {
        Return(damaged);
        if (session > 0) Visit();
        CHECK(Belongings() ==
              "0 flour, 0 bread baked, 0 on the ground, 0 houses, 0 stored, fences, meadow 0, "
              "quest 0, company 0");
    }
    Return("content");
    CHECK(Belongings() == whole);
}

TEST_CASE_FIXTURE(MissingRowsTown,
                  "Where something else stands by then, one of the two is found in the storage") {
    ExpectError("");
    Return(damaged);
    CHECK(Build("bench", place) != house);
    // The board can't be stored or moved, so the lamp makes way.
    Build("street_lamp", {15.5f, 0, 12.5f});
    Fences().AddFence(Row("fence_wood"), 25);
    Return("content");
    CHECK(Town().GetEntities(Row("house_1")).size() == 5);
    std::string stored;
    for (const EntityData* row : Town().GetEntitiesInStorage()) stored += row->name + " ";
    CHECK(stored == "well fence_white street_lamp house_1 fence_wood ");
    CHECK(Town().GetEntity("bench"));
    CHECK(Town().GetEntity("notice_board"));
}

TEST_CASE_FIXTURE(MissingRowsTown, "What can't be stored returns to the nearest free place") {
    const Vector3 ground{26.5f, 0, 14.5f};
    std::uint16_t mill = Build("mill", ground);
    Mistype("database/entities.town", "EntityData mill", "EntityDta mill");
    Mistype("database/nature.town", "EntityData old_tree", "EntityDta old_tree");
    ExpectError("");
    Return(damaged);
    std::uint16_t dairy = Build("dairy", ground);
    const Vector3 tree{30.5f, 0, 21.5f};
    std::uint16_t overTree = Build("dairy", tree);
    // Also when the player quits before all views stand.
    Restart(10, "content", 20);
    Return("content");
    CHECK(Town().GetEntityByID(dairy)->ViewObjectPosition() == ground);
    MapObject* returned = Town().GetEntityByID(mill)->GetData<ComponentMapObjectData>()->mapObject;
    Vector3 position = returned->GetObject()->Position(), way = position - ground;
    // Each covers three cells by three.
    CHECK(std::max(std::abs(way.x), std::abs(way.z)) >= 3);
    CHECK(Map::CheckFreeSpace(returned, position));
    // Scenery stays where it was.
    CHECK(Town().GetEntityByID(overTree)->ViewObjectPosition() != tree);
}

TEST_CASE_FIXTURE(MissingRowsTown, "One that was built there and then was away, too, makes room as well") {
    ExpectError("");
    Return(damaged);
    Build("bench", place);
    Mistype("database/entities.town", "EntityData bench", "EntityDta bench");
    Return(damaged);
    Return("content");
    CHECK(Town().GetEntities(Row("house_1")).size() == 6);
    CHECK(Town().GetEntitiesInStorage(Row("bench")->id).size() == 1);
}

TEST_CASE_FIXTURE(DamagedContent, "Each yard has its own animals again when their row is back") {
    auto coops = [] { return Player::Current()->Entities->GetEntities<EntityYard>(); };
    EntityBase::Create(coops()[0]->EntityData(), {29.5f, 0, 17.5f});
    Frames(30);
    Mistype("database/yards.town", "EntityData hen", "EntityDta hen");
    ExpectError("");
    Return(damaged);
    Return("content");
    REQUIRE(coops().size() == 2);
    for (EntityYard* coop : coops()) CHECK(coop->Units.size() == 2);
}

TEST_CASE_FIXTURE(DamagedContent, "What is paid in goods whose row is missing comes with the row") {
    int flour = ItemDatabase::instance()->Item("flour")->id, before = Items().ItemCount(flour);
    Mistype("database/items.town", "ItemData flour", "ItemDta flour");
    ExpectError("");
    Return(damaged);
    QuestReward(flour, 3).Give(nullptr, DisplayType::Normal);
    CHECK(Items().CanAddItems({Item::Make(flour, 1000)}));
    Give({Item::Make(flour, 4)});
    Return("content");
    CHECK(Items().ItemCount(flour) == before + 7);
}

TEST_CASE_FIXTURE(DamagedContent, "What a sold workshop has made comes with its row, too") {
    auto bakery = [] { return Player::Current()->Entities->GetEntity("bakery"); };
    int bread = ItemDatabase::instance()->Item("bread")->id, before = Items().ItemCount(bread);
    for (int seconds : {0, 1000}) bakery()->GetData<ComponentJobQueueData>()->AddJob(seconds, bread, 2);
    Frames(60);
    Mistype("database/items.town", "ItemData bread", "ItemDta bread");
    ExpectError("");
    Return(damaged);
    Player::Current()->Entities->SaleEntity(bakery(), Item::Coins(1));
    Return("content");
    CHECK(Items().ItemCount(bread) == before + 4);
}

TEST_CASE_FIXTURE(DamagedContent, "Pay that is collected while its row is missing comes with the row") {
    Player::Current()->SetLevel(9);
    Frames(60);
    auto order = std::make_shared<QuestInfo>();
    order->tasks = {std::make_shared<QuestTask>(Stack("wheat", 1))};
    order->rewards = {std::make_shared<QuestReward>(Stack("coin", 1)),
                      std::make_shared<QuestReward>(Stack("flour", 5))};
    for (auto* building : Player::Current()->Entities->GetEntities<EntityRepairable>())
        building->SetIsRepaired(true);
    for (auto* station : Player::Current()->Entities->GetEntities<EntityStation>()) {
        station->requests = {std::make_shared<StationRequest>(order)};
        station->requests[0]->IsComplete = true;
    }
    Find<EntityBoard>().Tasks = {order};
    int before = Items().ItemCount("flour");

    Mistype("database/items.town", "ItemData flour", "ItemDta flour");
    ExpectError("");
    Return(damaged);
    CHECK(Find<EntityPort>().TakeRewards());
    CHECK(Find<EntityCamelcadeStation>().TakeRewards());
    Give({Stack("wheat", 1)});
    Find<EntityBoard>().TryCompleteQuest(Find<EntityBoard>().Tasks[0]);
    Frames(200, 0.25f);
    CHECK(Find<EntityBoard>().TakeRewards());
    Return("content");
    CHECK(Find<EntityBoard>().Rewards.size() == 1);
    Frames(200, 0.25f);
    CHECK(Find<EntityBoard>().TakeRewards());
    CHECK(Items().ItemCount("flour") == before + 15);
}

TEST_CASE_FIXTURE(DamagedContent, "A quest waits as long as what it asks for is missing") {
    Player::Current()->SetLevel(9);
    SkipQuests();
    const std::vector<std::string> names = {"green_hill", "wood_and_stone"};
    auto isRunning = [](const std::string& name) {
        return Player::Current()->Quests->GetActive(QuestDatabase::instance()->Item(name)) != nullptr;
    };
    for (QuestList* list : Player::Current()->Quests->AllQuests()) {
        list->EraseProgress();
        for (const QuestData* quest : list->AuthoredQuests()) {
            bool isPlayed = Extensions::Contains(names, quest->name);
            if (!isPlayed || !list->BeginPending(quest)) list->ForceCompleteQuest(quest);
        }
    }
    for (const std::string& name : names) REQUIRE(isRunning(name));
    Mistype("templates/areas.town", "index 2\n", "index 92\n");
    for (std::string find : {"log", "stone"})
        Mistype("database/items.town", "ItemData " + find + "\n", "ItemDta " + find + "\n");
    ExpectError("");
    Return(damaged);
    for (const std::string& name : names) CHECK_FALSE(IsComplete(name.c_str()));
    Return("content");
    for (const std::string& name : names) CHECK(isRunning(name));
}

TEST_CASE_FIXTURE(DamagedContent,
                  "A town whose content has no table of quests or levels begins, and says so") {
    Mistype("database/others.town", "QuestDatabase quests", "");
    ExpectError("There is no QuestDatabase");
    ExpectError("The content has no QuestDatabase");
    Mistype("database/balance.town", "component PlayerExperience", "component PlayerExperienc");
    ExpectError("There is no class \"PlayerExperienc\"");
    ExpectError("\"Balance\" has no PlayerExperience");
    ExpectError("The content has no PlayerExperience");
    Return(damaged);
    CHECK(Player::Current()->Loaded());
    Give({Stack("experience", 500)});
    Return("content");
    CHECK(IsComplete("old_cottage"));
}

TEST_CASE_FIXTURE(DamagedContent,
                  "A window that lacks a part doesn't open, and the town goes on without it") {
    Mistype("templates/window.town", "template close_button", "template clos_button");
    ExpectError("Reference to Button is none");
    ExpectError("");
    Return(damaged);
    CHECK(Player::Current()->Loaded());
    CHECK_THROWS_AS(GUIManager::OpenWindow<UIDailyBonus>(), NullReference);
    CHECK_FALSE(GUIManager::AnyWindowsOpened(false, false));
}

TEST_CASE_FIXTURE(DamagedContent, "What names a missing row is left out, and the game can be played") {
    // Achievements count it, too.
    Mistype("database/items.town", "ItemData wheat", "ItemDta wheat");
    Mistype("database/items.town", "ItemData bread", "ItemDta bread");
    Mistype("database/museum.town", "EntityData museum", "EntityDta museum");
    ExpectError("");
    Return(damaged);
    Player::Current()->SetLevel(9);
    Give({Stack("corn", 1)});
    GUIManager::OpenEntityInterface(Player::Current()->Entities->GetEntity("bakery"));
    CHECK(GUIManager::IsWindowOpened<UIFactory>());
    for (const DatabaseEntry* entry : QuestDatabase::instance()->Entries()) {
        const auto& quest = static_cast<const QuestData&>(*entry);
        if (!quest.order) continue;
        for (const Ref<QuestActions>& stage : quest.Stages()) stage->GetObjectives();
    }
}
