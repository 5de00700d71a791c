#include <doctest/doctest.h>

#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Examples/Database/Quests/QuestActionsOrder.h"
#include "sdk/Scripts/Entities/Behaviours/EntityBuilder.h"
#include "sdk/Scripts/Entities/Behaviours/Repairable.h"
#include "sdk/Scripts/Quests/Steps/QuestLogicBuild.h"
#include "sdk/Scripts/Quests/Steps/QuestLogicBuyArea.h"
#include "sdk/Scripts/Quests/Steps/QuestLogicCollect.h"
#include "sdk/Scripts/Quests/Steps/QuestLogicRepairEntity.h"
#include "sdk/Scripts/Quests/Steps/QuestLogicUseRecipe.h"
#include "sdk/Scripts/User/PlayerExperience.h"
#include "sdk/Scripts/Zones/Area.h"
#include "tests/game/TestTown.h"

namespace {

// Does what the story asks for, and looks whether the player's level allows it.
struct Story : TestTown {
    Story() : TestTown({1280, 720}, true) { SkipLessons(false); }

    EntitiesController& Town() { return *Player::Current()->Entities; }
    ZQQuestManager& Quests() { return *Player::Current()->Quests; }
    int Level() { return Player::Current()->level(); }

    void Rise(int level) {
        Give({Stack("experience", _PlayerExperience::ExpNeedToLevel(Player::Current(), level))});
        Frames(300);
        Read();
    }
    // All that is said to the player.
    void Read() {
        Frames(90);
        while (Tap("LevelUp/Take") || Tap("HowTo/Ok") || Tap("Tutorial/Panel/Next")) Frames(60);
        GUIManager::CloseAllWindows(true);
        Frames(30);
    }
    void Pay(const ItemCraftData& recipe) {
        CHECK(recipe.Level <= Level());
        for (const SharedItem& item : recipe.Components) CHECK(item->Data()->Level <= Level());
        Give(recipe.Components);
    }

    void Buy(Area& land) {
        CHECK(land.Level <= Level());
        CHECK(land.EnabledForOpen());
        land.Set(true, true);
    }
    void Repair(EntityBase* building) {
        Area* land = AreaManager::FindArea(building->ViewObjectWorldPosition());
        if (!land->Unlocked()) Buy(*land);
        auto& ruin = dynamic_cast<Repairable&>(*building);
        Pay(*ruin.RepairInfo);
        REQUIRE(ruin.TryRepair(false));
        ruin.Job->DoCurrentJob();
        Frames(60);
        ruin.CompleteRepairing();
        Frames(300);
    }
    void Build(const EntityData* row) {
        CHECK(row->CanBuy(Player::Current()) == EntityData::CanBuyResult::Success);
        EntityBuilder::OnGlobalBuilt(EntityBase::Create(row, {13, 0, 22}, 0, &Town()), true);
    }
    void Make(const ItemData* item) {
        Ref<EntityBase> maker = Town().GetEntity(EntityDatabase::instance()->GetProducer(item->id));
        REQUIRE(maker);
        Pay(*item->GetRecipe(maker));
        auto jobs = maker->GetData<ComponentJobQueueData>();
        REQUIRE(jobs->AddJob(item));
        jobs->DoCurrentJob();
        jobs->ClaimDropAll();
    }
    void Do(QuestLogic* step) {
        if (auto* repair = dynamic_cast<QuestLogicRepairEntity*>(step))
            return Repair(Town().GetEntity(repair->Target));
        if (auto* build = dynamic_cast<QuestLogicBuild*>(step)) return Build(build->Data);
        if (auto* land = dynamic_cast<QuestLogicBuyArea*>(step)) return Buy(*land->Target());
        if (auto* recipe = dynamic_cast<QuestLogicUseRecipe*>(step)) return Make(recipe->Item);
        if (auto* goods = dynamic_cast<QuestLogicCollect*>(step)) {
            CHECK(goods->Item->Data()->Level <= Level());
            return Give({Item::Make(goods->Item->Data(), 1)});
        }
        // Tests of their own do the others.
        step->Skip();
    }

    std::string Asked(const QuestData* quest) {
        std::string lines;
        if (QuestActionsOrder* order = Quests().GetActive(quest)) {
            for (const auto& line : order->Active()->GetObjectives())
                lines += line.Text + " " + std::to_string(line.Progress) + "\n";
        }
        return lines;
    }
    void Play(const QuestData* quest) {
        bool isRestarted = false;
        for (int turn = 0; turn < 60 && Quests().IsPlaying(quest); ++turn) {
            QuestActionsOrder* order = Quests().GetActive(quest);
            if (Quests().IsClaimable(order)) {
                int coins = Items().Coins()->Count;
                int paid = 0;
                for (const SharedItem& item : order->Active()->GetReward()) {
                    if (item->id() == Item::CoinID()) paid = item->Count;
                }
                CHECK(Quests().GetReward(order));
                CHECK_FALSE(Quests().GetReward(order));
                CHECK(Items().Coins()->Count == coins + paid);
            } else {
                auto& steps = order->Active()->logic;
                auto step = std::ranges::find_if(
                    steps, [](const auto& one) { return one->IsPlaying() && !one->IsComplete(); });
                if (step != steps.end()) Do(*step);
                std::string asked = Asked(quest);
                if (step != steps.end() && !std::exchange(isRestarted, true)) {
                    Restart(10);
                    CHECK(Asked(quest) == asked);
                }
            }
            Read();
        }
        CHECK(Quests().IsComplete(quest));
    }
};

}  // namespace

TEST_CASE_FIXTURE(Story,
                  "Each level brings a quest that can be done by then, survives a restart and pays once") {
    for (int level = 2; level <= 12; ++level) {
        CAPTURE(level);
        Rise(level);
        // With the town, each restart makes them anew.
        auto running = [this]() -> const auto& {
            return Quests().QuestsStory.GetCurrents();
        };
        // Or somebody comes along with one.
        CHECK((!running().empty() || Quests().QuestPending()));
        while (!running().empty()) {
            const QuestData* quest = running().front()->OwnerQuest;
            CAPTURE(quest->name);
            Play(quest);
            REQUIRE_FALSE(Quests().IsPlaying(quest));
        }
    }
}
