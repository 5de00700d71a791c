#include <doctest/doctest.h>

#include "engine/interface/Button.h"
#include "game/Scripts/GUI/Windows/Achievements/UIAchievementInterface.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Examples/Database/Quests/QuestDatabase.h"
#include "sdk/Scripts/Bubbles/Bubbles.h"
#include "sdk/Scripts/Bubbles/IconBubble.h"
#include "sdk/Scripts/Entities/Behaviours/EntityBuilder.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Networking/ServerDataTransfer.h"
#include "sdk/Scripts/Quests/AchievementManager.h"
#include "sdk/Scripts/Quests/Tasks.h"
#include "sdk/Scripts/Social/SocialManager.h"
#include "sdk/Scripts/Zones/AreaManager.h"
#include "tests/game/TestTown.h"

namespace {

class MuseumTown : public TestTown {
public:
    AchievementManager& Manager() { return *Player::Current()->Achievements; }
    Achievement& Find(AchievementType type) {
        for (Achievement& one : Manager().Achivements) {
            if (one.actionType == type) return one;
        }
        throw std::logic_error("no such achievement");
    }
    void Add(const char* item, int count) {
        Items().AddItem(Stack(item, count), nullptr, StatisticTag::NONE, ProcessMethod::NoCheck);
        Frames(30);
    }
};

}  // namespace

TEST_CASE("The museum stirs when a reward waits, and pays it once") {
    MuseumTown town;
    Achievement& harvest = town.Find(AchievementType::Collect);
    int ready = 0;
    town.Manager().OnAchievementReady.Add(&town.Manager(), [&] { ++ready; });
    town.Add("wheat", 32);
    CHECK(harvest.done());
    // Not before level 4.
    CHECK(ready == 0);
    GUIManager::OpenWindow<UIAchievementInterface>();
    CHECK_FALSE(GUIManager::GetWindow<UIAchievementInterface>()->IsOpened());

    town.Manager().iconPrefab = Content::Template("bubble_custom");
    town.Add("experience", 150 + 60 + 20);
    REQUIRE(Player::Current()->level() >= 4);
    CHECK(ready > 0);
    SceneObject* node = Bubbles::GetBubbleNode(town.Manager().AchievementBuilding()->GetObject());
    std::vector<IconBubble*> bubbles = Bubbles::GetBubbles<IconBubble>(node, true);
    REQUIRE(bubbles.size() == 1);
    CHECK(bubbles[0]->GetObject()->name.starts_with("bubble_custom"));
    auto shines = [node] {
        return std::ranges::count_if(node->Children(), [](const Ref<SceneObject>& child) {
            return child->name.starts_with(Bubbles::GetShine()->name);
        });
    };
    CHECK(shines() == 1);
    town.Frames(300);
    GUIManager::CloseAllWindows(true);
    town.Frames(60);
    GUIManager::OpenWindow<UIAchievementInterface>();
    town.Frames(60);
    town.Picture("achievements");
    // What waits comes first.
    auto* line = GUIManager::GetWindow<UIAchievementInterface>()->GetLine(&harvest, false);
    REQUIRE(line);
    const SceneObject* museum = town.Manager().AchievementBuilding()->GetObject()->FindChild("Model");
    while (museum->LocalScale() == Vector3::One()) town.Frames(1);
    int coins = town.Items().ItemCount(Item::CoinID());
    for (int i = 0; i < 2; ++i) line->takeRewardButton->onClick();
    CHECK(museum->LocalScale() == Vector3::One());
    CHECK(town.Items().ItemCount(Item::CoinID()) == coins + 50);
    CHECK(harvest.level == 1);
    CHECK(shines() == 0);
    // With the carrots that the new level gave.
    CHECK(harvest.progress == 32 + 3);
    CHECK_FALSE(harvest.done());

    town.Restart(10);
    CHECK(town.Find(AchievementType::Collect).level == 1);
    CHECK(town.Find(AchievementType::Collect).progress == 35);
}

TEST_CASE("The museum closes with each reward, and shows the next one first") {
    MuseumTown town;
    Player::Current()->SetLevel(7);
    Achievement& land = town.Find(AchievementType::BuyArea);
    Achievement& eggs = town.Find(AchievementType::CollectFrom);
    eggs.progress = eggs.maxProgress();
    auto* museum = GUIManager::GetWindow<UIAchievementInterface>();
    for (Achievement* taken : {&eggs, &land}) {
        REQUIRE(museum->Open());
        town.Frames(60);
        auto* line = museum->GetLine(taken, false);
        for (const auto& other : museum->GetObject()->GetComponentsInChildren<AchievementLine>())
            CHECK(other->GetObject()->LocalPosition().y <= line->GetObject()->LocalPosition().y);
        line->takeRewardButton->onClick();
        CHECK(taken->level == 1);
        CHECK_FALSE(museum->IsOpened());
        town.Frames(60);
        land.progress = land.maxProgress();
    }
}

TEST_CASE("The museum may stay closed until a quest begins") {
    MuseumTown town;
    Player::Current()->SetLevel(7);
    const QuestData* quest = QuestDatabase::instance()->Item("clear_paths");
    town.Manager().questRequired = quest;
    CHECK(town.Manager().IsUnlocked());
    QuestList& special = Player::Current()->Quests->QuestsSpecial;
    special.EraseProgress();
    GUIManager::OpenWindow<UIAchievementInterface>();
    CHECK_FALSE(GUIManager::GetWindow<UIAchievementInterface>()->IsOpened());
    REQUIRE(special.BeginPending(quest));
    GUIManager::OpenWindow<UIAchievementInterface>();
    CHECK(GUIManager::GetWindow<UIAchievementInterface>()->IsOpened());
}

TEST_CASE("Land that is open already isn't counted again at each start") {
    MuseumTown town;
    town.Add("coin", 5000);
    AreaManager::GetArea(1)->Set(true, true);
    CHECK(town.Find(AchievementType::BuyArea).progress == 1);
    for (int start = 0; start < 2; ++start) town.Restart(10);
    CHECK(town.Find(AchievementType::BuyArea).progress == 1);
}

TEST_CASE("After the last level an achievement is over") {
    MuseumTown town;
    Achievement& land = town.Find(AchievementType::BuyArea);
    land.progress = 5;
    for (int level = 0; level < 5; ++level) land.GetReward();
    CHECK(land.RewardDone);
    CHECK(land.level == 2);
    CHECK(town.Items().ItemCount(Item::GemId()) == 25 + 2 + 5);
    // Damaged records don't lead beyond the levels.
    town.Manager().Deserialize(JsonObject::FromJson(R"({"0_p": 7, "0_l": 90, "1_l": -4})"));
    CHECK(town.Manager().Achivements[0].level == 2);
    CHECK(town.Manager().Achivements[1].level == 0);
}

TEST_CASE(
    "An achievement counts what the player has done, and nothing that was refused or seen at a friend's") {
    MuseumTown town;
    EntitiesController& entities = *Player::Current()->Entities;
    enum class By { House, Product, Unit };
    auto collect = [&](const char* producer, const char* item, By way) {
        auto jobs = entities.GetEntity(producer)->GetData<ComponentJobQueueData>();
        jobs->AddJob(0, ItemDatabase::instance()->Item(item)->id, 2);
        jobs->DoCurrentJob();
        if (way == By::House) return jobs->ClaimDropAll();
        return jobs->ClaimDrop(jobs->GetDrop()[0], way == By::Unit);
    };
    auto order = [](QuestType type, bool isDone) {
        auto made = std::make_shared<QuestInfo>();
        made->type = type;
        Tasks& book = *Player::Current()->Tasks;
        book.AddQuest(made);
        isDone ? book.QuestComplete(made) : book.QuestReject(made);
    };
    town.Add("coin", 5000);
    order(QuestType::Board, true);
    order(QuestType::Citizen, false);
    order(QuestType::Citizen, true);
    CHECK(town.Find(AchievementType::Fulfill).progress == 1);
    CHECK(collect("bakery", "egg", By::House));
    int eggs = 0;
    for (auto [way, taken] : {std::pair{By::House, 2}, {By::Product, 2}, {By::Unit, 1}}) {
        CHECK(collect("hen", "egg", way));
        CHECK(town.Find(AchievementType::CollectFrom).progress == (eggs += taken));
    }
    SocialManager::OnFriendsLoaded(std::vector<SocialManager::SharedData>(3));
    SocialManager::OnFriendsLoaded({});
    CHECK(town.Find(AchievementType::Friend).progress == 3);

    auto putDown = [&](const char* name, const Vector3& place, bool isBought) {
        // Over the sea it stays in the hand.
        GameCamera::instance()->ShowInstant({0, 0, 0});
        town.Move({1, 1});
        town.Frames(1);
        Ref<EntityBuilder> site =
            EntityBuilder::CreateDraggable(EntityDatabase::instance()->Item(name), true);
        site->MapObject()->GetObject()->SetPosition(place);
        Map::instance()->OnObjectDragProgress();
        isBought ? Map::instance()->DragAccept() : Map::instance()->DragCancel();
        town.Frames(10);
        return site;
    };
    putDown("bench", {16, 0, 11.5f}, false);
    CHECK(town.Find(AchievementType::BuyEntity).progress == 0);
    int coins = town.Items().Coins()->Count;
    putDown("bench", {16, 0, 11.5f}, true);
    CHECK(town.Find(AchievementType::BuyEntity).progress == coins - town.Items().Coins()->Count);
    CHECK(town.Find(AchievementType::BuyEntity).progress > 0);
    Ref<EntityBuilder> house = putDown("house_1", {16, 0, 9}, true);
    house->BuildTimerComplete();
    CHECK(town.Find(AchievementType::Build).progress == 0);
    house->DoOnSelect();
    town.Frames(400);
    CHECK(town.Find(AchievementType::Build).progress == 1);

    auto all = [&] {
        std::vector<int> progress;
        for (const Achievement& one : town.Manager().Achivements) progress.push_back(one.progress);
        return progress;
    };
    std::vector<int> before = all();
    ServerDataTransfer::SaveDataOnPref("42", TextMap{{"lvl", "5"}, {"zn", R"({"o": [{"i": 1}, {"i": 2}]})"}},
                                       "42");
    Players::LoadFriend("42");
    town.Frames(120);
    REQUIRE(Player::Active() != Player::Current());
    CHECK(all() == before);
    Players::ReturnHome();
    town.Frames(120);
    CHECK(all() == before);
}
