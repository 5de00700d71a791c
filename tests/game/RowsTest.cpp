#include <doctest/doctest.h>

#include "game/Scripts/GUI/Windows/Production/UIFeedBase.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Examples/Database/Quests/QuestDatabase.h"
#include "sdk/Examples/Database/TaskData.h"
#include "sdk/Scripts/Database/ComponentFilter.h"
#include "sdk/Scripts/Database/FilterClass.h"
#include "sdk/Scripts/Database/FilterDatabase.h"
#include "sdk/Scripts/Database/FilterQuest.h"
#include "sdk/Scripts/Entities/Behaviours/EntityBuilder.h"
#include "sdk/Scripts/Entities/Behaviours/EntityCrafter.h"
#include "sdk/Scripts/Entities/Components/ComponentJobQueueData.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/GroupLayoutPool.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Map/MapObject.h"
#include "tests/game/TestTown.h"

namespace {

// Rows of the town that say more than they do.
struct Rows : TestTown {
    template <class Row>
    Row& Write(const char* name, const char* fields) {
        Row& row = *Content::Find<Row>(name);
        CHECK(Content::ReadFields(row, fields, name));
        return row;
    }
};

}  // namespace

TEST_CASE_FIXTURE(Rows, "A building may cost gems") {
    const auto& bench = Write<EntityData>("bench", R"(
shopPacks
    -
        price 3
        itemType gem
)");
    int coins = Items().Coins()->Count, gems = Items().Gems()->Count;
    GameCamera::instance()->ShowInstant({0, 0, 0});
    Move({1, 1});
    Frames(1);
    Ref<EntityBuilder> site = EntityBuilder::CreateDraggable(&bench, true);
    site->MapObject()->GetObject()->SetPosition({10, 0, 19});
    Map::instance()->OnObjectDragProgress();
    Map::instance()->DragAccept();
    CHECK(Items().Gems()->Count == gems - 3);
    CHECK(Items().Coins()->Count == coins);
}

TEST_CASE_FIXTURE(Rows, "A crafter's products are taken one by one, each with a tap") {
    const auto& row = Write<EntityData>("mill", "IndividualBehaviour EntityCrafter");
    EntityBase* crafter = EntityBase::Create(&row, {10, 0, 19});
    crafter->ViewObjectCreate();
    auto jobs = crafter->GetData<ComponentJobQueueData>();
    for (int i = 0; i < 2; ++i) jobs->AddJob(Stack("flour", 1)->Data());
    while (jobs->GotJob()) jobs->DoCurrentJob();
    int flour = Items().ItemCount("flour");
    for (int taken : {1, 2}) {
        crafter->GetViewComponent<MapObject>()->OnTap();
        CHECK(Items().ItemCount("flour") == flour + taken);
    }
}

TEST_CASE_FIXTURE(Rows, "What a quest must bring first can't be made before it") {
    Player::Current()->SetLevel(9);
    const auto& bread = Write<ItemData>("bread", "QuestRequired clear_paths");
    EntityBase* bakery = Player::Current()->Entities->GetEntity("bakery");
    auto cells = [bakery] {
        REQUIRE(GUIManager::OpenEntityInterface(bakery));
        std::size_t shown = UIFeedBase::CurrentFeedWindow->RecieptItems->ActiveElements().size();
        GUIManager::CloseAllWindows(true);
        return shown;
    };
    CHECK(bread.CanBeProduced(Player::Current()));
    std::size_t before = cells();
    for (QuestList* list : Player::Current()->Quests->AllQuests()) list->EraseProgress();
    CHECK_FALSE(bread.CanBeProduced(Player::Current()));
    CHECK(cells() == before - 1);
}

TEST_CASE_FIXTURE(Rows, "A row may name a class, rows of a table, and an order whose field is wanted") {
    Content::Read(R"(
FilterSerializedGlobalData order_field
    FieldName id

EntityData guild
    id 9999
    category House
    prefab bench
    settings
        - ComponentFilterSettings
            CurrentFilters
                -
                    Filter FilterByBehaviour
                -
                    Filter FilterQuest
                    Global order_field
                -
                    Filter FilterDatabase
                    Global FilterDatabaseGlobalData
                        Database items
            FilterDataLocal
                - FilterClassLocalData
                    Type EntityCrafter
                - FilterDatabaseLocalData
                    entries bread
                - FilterQuestLocalData
                    Globals order_field
                    Target mermaid_wishes
)",
                  "guild");
    auto* settings = Content::Find<EntityData>("guild")->GetSettings<ComponentFilterSettings>();
    CHECK(settings->GetValue<FilterClassLocalData>()->Type.Type() == &ClassInfo::Of<EntityCrafter>());
    CHECK(settings->GetValue<FilterDatabaseLocalData>()->Entry() == Stack("bread", 1)->Data());
    CHECK(settings->GetValue<FilterQuestLocalData>()->Value().AsInteger() ==
          Content::Find<TaskData>("mermaid_wishes")->id);
}
