#include <doctest/doctest.h>

#include <algorithm>
#include <map>

#include "game/Scripts/Drops/ToolsDropper.h"
#include "game/Tovrana/Quests/QuestLogicClearGarbage.h"
#include "game/Tovrana/Quests/QuestLogicGetDrop.h"
#include "game/Tovrana/Quests/QuestLogicIncreasePopulation.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Examples/Database/Quests/QuestActionsOrder.h"
#include "sdk/Examples/Database/Quests/QuestDatabase.h"
#include "sdk/Examples/Database/TaskDatabase.h"
#include "sdk/Scripts/Database/FilterValues.h"
#include "sdk/Scripts/Entities/Behaviours/EntityYard.h"
#include "sdk/Scripts/Entities/Behaviours/Repairable.h"
#include "sdk/Scripts/Entities/Components/ComponentJobQueueData.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Items/PlayerItemsStorage.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Quests/Steps/QuestLogicBuild.h"
#include "sdk/Scripts/Quests/Steps/QuestLogicBuildFence.h"
#include "sdk/Scripts/Quests/Steps/QuestLogicCollect.h"
#include "sdk/Scripts/Quests/Steps/QuestLogicExtendStorage.h"
#include "sdk/Scripts/Quests/Steps/QuestLogicRepairEntity.h"
#include "sdk/Scripts/Quests/Steps/QuestLogicUseRecipe.h"
#include "sdk/Scripts/User/PlayerExperience.h"
#include "sdk/Scripts/Zones/AreaManager.h"
#include "tests/game/TestTown.h"

namespace {

constexpr int never = 1000;

// From which level on each thing can be had by who only works for it: what luck or gems bring doesn't count.
class Means : public TestTown {
public:
    Means() {
        goods[ItemDatabase::instance()->Item("coin")] = 1;
        // Each round finds what the last one made possible.
        for (std::size_t known = 0, before = 1; known != before;) {
            before = known;
            for (const EntityData* row : Content::All<EntityData>()) Learn(row);
            known = 0;
            for (const auto& [row, level] : buildings) known += std::size_t(never - level);
            for (const auto& [item, level] : goods) known += std::size_t(never - level);
        }
    }

    int LevelOf(const ItemData* item) const { return Find(goods, item); }
    int LevelOf(const EntityData* row) const { return Find(buildings, row); }
    int LevelOf(const ItemList& items) const {
        int level = 1;
        for (const SharedItem& item : items) level = std::max(level, LevelOf(item->Data()));
        return level;
    }
    int LevelOf(const Area* land) const {
        if (!land || land->UnlockedByDefault) return 1;
        return land->Mode == Area::AreaMode::Blocker ? never
                                                     : std::max(int(land->Level), LevelOf(land->price));
    }
    // Who could still move in.
    static int RoomFor(const EntityData* house, int level) {
        const EntityBuildData* pack = house->GetPackLast(level, never, 0);
        bool isOnSale = pack && pack->level <= level;
        int houses = isOnSale ? pack->maxSelfCount - int(Standing(house).size()) : 0;
        return houses * FilterValues::GetValue<int>(house, "population");
    }
    // Obstacles are gone some day.
    static bool IsAlwaysDropped(const ItemData* item) {
        return std::ranges::any_of(ToolsDropper::GetDroppers(item), [](const EntityData* source) {
            return source->Category() != EntityCategory::Garbage;
        });
    }
    static std::vector<const EntityBase*> Standing(const EntityData* row) {
        std::vector<const EntityBase*> found;
        for (const EntityDefaultRecord& record : EntitiesController::Defaults()) {
            const EntityBase* entity = Player::Current()->Entities->GetEntityByID(record.ID);
            if (entity && record.Entity == row) found.push_back(entity);
        }
        return found;
    }
    static const ItemCraftData* Repair(const EntityBase* entity) {
        const auto* ruin = dynamic_cast<const Repairable*>(entity);
        return ruin ? ruin->RepairInfo.get() : nullptr;
    }

private:
    template <class Row>
    static int Find(const std::map<const Row*, int>& levels, const Row* row) {
        auto found = levels.find(row);
        return found == levels.end() ? never : found->second;
    }
    template <class Row>
    static void Note(std::map<const Row*, int>& levels, const Row* row, int level) {
        if (level < Find(levels, row)) levels[row] = level;
    }

    void Learn(const EntityData* row) {
        for (const EntityBuildData& pack : row->shopPacks)
            Note(buildings, row, std::max(pack.level, LevelOf(pack.FinalizePrice)));
        bool isRuin = false;
        for (const EntityBase* entity : Standing(row)) {
            int level = LevelOf(AreaManager::FindArea(entity->ViewObjectWorldPosition()));
            if (const ItemCraftData* repair = Repair(entity)) {
                isRuin = true;
                level = std::max({level, repair->Level, LevelOf(repair->Components)});
            }
            Note(buildings, row, level);
        }
        const auto* queue = row->GetSettings<ComponentJobQueueSettings>();
        if (!queue || LevelOf(row) == never) return;
        for (std::size_t i = isRuin; i < queue->RecipeList.size(); ++i) {
            const ItemCraftData& recipe = *queue->RecipeList[i];
            // The last seed is free.
            bool isSeed =
                recipe.Components.size() == 1 && recipe.Components[0]->Data() == recipe.Product->Data();
            int level = std::max(recipe.Level, isSeed ? 1 : LevelOf(recipe.Components));
            Note(goods, recipe.Product->Data(), std::max(level, LevelOf(row)));
        }
    }

    std::map<const ItemData*, int> goods;
    std::map<const EntityData*, int> buildings;
};

}  // namespace

TEST_CASE_FIXTURE(Means, "All that somebody asks for can be had at that level, without gems") {
    for (const EntityData* row : Content::All<EntityData>()) {
        CAPTURE(row->name);
        for (const EntityBuildData& pack : row->shopPacks) CHECK(LevelOf(pack.FinalizePrice) <= pack.level);
        for (const EntityBase* entity : Standing(row)) {
            const ItemCraftData* repair = Repair(entity);
            if (!repair) continue;
            CHECK(LevelOf(repair->Components) <= repair->Level);
            CHECK(LevelOf(AreaManager::FindArea(entity->ViewObjectWorldPosition())) <= repair->Level);
        }
        const auto* queue = row->GetSettings<ComponentJobQueueSettings>();
        if (!queue || LevelOf(row) == never) continue;
        for (const auto& recipe : queue->RecipeList) {
            CAPTURE(recipe->Product->Data()->name);
            CHECK(LevelOf(recipe->Components) <= std::max(recipe->Level, LevelOf(row)));
        }
    }
    for (const Ref<Area>& land : AreaManager::instance()->AllAreas()) {
        CAPTURE(land->GetObject()->name);
        CHECK(LevelOf(land->price) <= land->Level);
    }
    for (const TaskData* row : Content::All<TaskData>()) {
        CAPTURE(row->name);
        for (const SharedPremade& premade : row->PremadeQuests) {
            CHECK(premade->type == row->Category());
            for (const SharedTask& task : premade->tasks)
                CHECK(LevelOf(task->Item()->Data()) <= premade->levelNeeded);
        }
        // Those draw what they give, not what they ask for.
        bool isGiving = row->Category() == QuestType::None || row->Category() == QuestType::Roulette ||
                        row->Category() == QuestType::Test;
        if (isGiving || row->RequestList.CheckProduceable) continue;
        for (const WeightedItems& group : row->RequestList.SourceList) {
            for (const ItemData* item : group.GetItems()) CHECK(LevelOf(item) <= item->Level);
        }
    }
}

TEST_CASE_FIXTURE(Means, "What quests ask for can be had at their level, without gems") {
    auto check = [this](QuestLogic* step, int level) {
        if (auto* collect = dynamic_cast<const QuestLogicCollect*>(step)) {
            CHECK(LevelOf(collect->Item->Data()) <= level);
        } else if (auto* make = dynamic_cast<const QuestLogicUseRecipe*>(step)) {
            CHECK(LevelOf(make->Item) <= level);
        } else if (auto* repair = dynamic_cast<const QuestLogicRepairEntity*>(step)) {
            CHECK(LevelOf(repair->Target) <= level);
        } else if (auto* build = dynamic_cast<const QuestLogicBuild*>(step)) {
            if (build->Data) CHECK(LevelOf(build->Data) <= level);
        } else if (auto* fence = dynamic_cast<const QuestLogicBuildFence*>(step)) {
            CHECK(LevelOf(fence->Data) <= level);
        } else if (auto* storage = dynamic_cast<const QuestLogicExtendStorage*>(step)) {
            CHECK(LevelOf(storage->Target()->UpgradePrice()) <= level);
        } else if (dynamic_cast<const QuestLogicClearGarbage*>(step)) {
            for (const EntityData* obstacle :
                 EntityDatabase::instance()->GetByCategory(EntityCategory::Garbage)) {
                const auto* tool = FilterValues::GetValue<const ItemData*>(obstacle, "Required", nullptr);
                if (tool) CHECK(LevelOf(tool) <= level);
            }
        } else if (auto* find = dynamic_cast<const QuestLogicGetDrop*>(step)) {
            for (const auto& possible : find->PossibleItems) CHECK(IsAlwaysDropped(possible.Item));
        } else if (auto* people = dynamic_cast<QuestLogicIncreasePopulation*>(step)) {
            people->InitObjectives(true);
            int room = 0;
            for (const EntityData* house : EntityDatabase::instance()->GetByCategory(EntityCategory::House))
                room += RoomFor(house, level);
            CHECK(people->GetCost() <= room);
        }
    };
    for (const QuestData* quest : Content::All<QuestData>()) {
        CAPTURE(quest->name);
        for (const Ref<QuestActions>& stage : quest->Stages()) {
            for (const Ref<QuestLogic>& step : stage->logic) check(step.Get(), quest->Level);
        }
    }
}

TEST_CASE_FIXTURE(TestTown, "A level tells of each thing once, and whoever taps it reads what it is") {
    for (LanguageCode code : {LanguageCode::EN, LanguageCode::RU}) {
        Language::SwitchLanguage(code);
        for (int level = 2; level <= int(PlayerExperience::instance()->levels.size()); ++level) {
            EntityDatabase::NewsReport news = EntityDatabase::GetNews(level);
            std::vector<const DatabaseEntry*> brought(news.NewEntities.begin(), news.NewEntities.end());
            brought.insert(brought.end(), news.Unlocked.begin(), news.Unlocked.end());
            brought.insert(brought.end(), news.NewReceipes.begin(), news.NewReceipes.end());
            for (const DatabaseEntry* row : brought) {
                CAPTURE(row->name);
                CHECK(std::ranges::count(brought, row) == 1);
                for (const std::string& text : {row->name, row->name + "_info"})
                    CHECK(Language::Get(text).find("#!#") == std::string::npos);
            }
        }
    }
}
